#pragma once

#include "game/battle/ui/BattleResultPopup.h"
#include "game/net/api/EventBattleAPI.h"

namespace solvane {

// What a battle of an event brought: its rank, the enemies beaten there, points and rewards.
class EventQuestResultPopup final : public BattleResultPopupBase {
public:
    static constexpr const char* address = "EventQuestResultPopup";
    struct InitData {
        int battleQuestId = 0;
        int defeat = 0;
        ClientAPI::ResponseEventBattleEndBattle result;
    };

    // The rank stands beside its title.
    Ref<QuestRewardTitleCellView> _evaluationCellView;
    Ref<Image> _rank;
    // In its place when nobody was beaten.
    Ref<SceneObject> _noRank;
    // The lowest first.
    std::vector<Sprite> _evaluationRankIcons;
    Ref<QuestResultTextCellView> _knockDownCellView, _pointCellView;
    Ref<QuestRewardTitleCellView> _rewardTitleView;
    std::string _itemRareIconCueName;

    void Initialize(const InitData& data);
    // Whether the group that it was drawn from seldom brings it.
    static bool IsRare(const ClientAPI::InsItemData& item, int reward_group_id);

private:
    void SetupContents(const InitData& data);
    void CreateIconData(const InitData& data);
};

}
