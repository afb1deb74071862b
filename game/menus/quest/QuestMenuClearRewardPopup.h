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
    // Where a new rank is celebrated.
    Ref<SceneObject> rankUpParent;
};

// What the first clear of a quest of the story has brought, a new rank of the player included.
class QuestMenuClearRewardPopup final
    : public WindowBase<QuestMenuClearRewardPopupInitData, PopupTransition> {
public:
    using InitData = QuestMenuClearRewardPopupInitData;
    static constexpr const char* CONTROLLER_NAME = "QuestMenuClearRewardPopup";

    Ref<Label> _titleLabel, _bodyLabel;
    Ref<CustomButton> _backgroundButton, _button;
    // Those without an item are hidden.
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
