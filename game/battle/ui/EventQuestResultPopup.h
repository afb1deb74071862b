#pragma once

#include "game/battle/ui/BattleResultPopup.h"
#include "game/net/api/EventBattleAPI.h"

namespace solvane {

// The results of an event quest's battle: rank, number of beaten enemies, points and rewards.
class EventQuestResultPopup final : public BattleResultPopupBase {
public:
    static constexpr const char* address = "EventQuestResultPopup";
    struct InitData {
        int battleQuestId = 0;
        int defeat = 0;
        ClientAPI::ResponseEventBattleEndBattle result;
    };

    // The caption above the rank's icon.
    Ref<QuestRewardTitleCellView> _evaluationCellView;
    Ref<Image> _rank;
    // Shown instead of the rank's icon if the player has no rank.
    Ref<SceneObject> _noRank;
    // The icons of all ranks, with the lowest rank first.
    std::vector<Sprite> _evaluationRankIcons;
    Ref<QuestResultTextCellView> _knockDownCellView, _pointCellView;
    Ref<QuestRewardTitleCellView> _rewardTitleView;
    std::string _itemRareIconCueName;

    void Initialize(const InitData& data);
    // Whether the master data of the reward group mark this reward as rare.
    static bool IsRare(const ClientAPI::InsItemData& item, int reward_group_id);

private:
    void SetupContents(const InitData& data);
    void CreateIconData(const InitData& data);
};

}
