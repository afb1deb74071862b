#pragma once

#include "game/net/api/CommonRecords.h"
#include "game/ui/WindowBase.h"

namespace engine {
class Label;
}

namespace solvane {

class ItemIcon;

struct QuestMenuClearRewardPopupInitData : WindowInitDataBase {
    ClientAPI::IoItemResult firstReward;
    ExpGain playerExp;
    // Parent of the window that celebrates a new rank.
    Ref<SceneObject> rankUpParent;
};

// Shows the rewards for the first clear of a story quest, and then celebrates if the player has reached a new
// rank.
class QuestMenuClearRewardPopup final
    : public WindowBase<QuestMenuClearRewardPopupInitData, PopupTransition> {
public:
    using InitData = QuestMenuClearRewardPopupInitData;
    static constexpr const char* CONTROLLER_NAME = "QuestMenuClearRewardPopup";

    Ref<Label> _titleLabel, _bodyLabel;
    Ref<CustomButton> _backgroundButton, _button;
    // Icons without an item are hidden.
    std::vector<Ref<ItemIcon>> _itemIcons;

    void Initialize(const InitData& data) override;

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void OnController() override;

private:
    Task<> CelebrateRank();

    ExpGain _playerExp;
    Ref<SceneObject> _rankUpParent;
};

}
