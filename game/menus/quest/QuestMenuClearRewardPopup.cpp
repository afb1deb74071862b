/*
 * Fills a popup with the items of a reward and then starts the celebration of a new rank.
 * Initialize sets the icons and texts, and keeps the experience gain and the parent object that
 * CelebrateRank needs after FinishOpen. Both buttons close the popup.
 */
#include "game/menus/quest/QuestMenuClearRewardPopup.h"

#include "engine/ui/Label.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

void QuestMenuClearRewardPopup::OnCreate() {
    for (const auto& button : {_button, _backgroundButton})
        button->AddClickEvent({this, &QuestMenuClearRewardPopup::ClickToClose});
}

void QuestMenuClearRewardPopup::Initialize(const InitData& data) {
    _playerExp = data.playerExp;
    _rankUpParent = data.rankUpParent;
    auto items = data.firstReward.addItemList;
    // Tutorial flags are dropped from the copy before the icons are filled, so they leave no gap
    // between the icons.
    std::erase_if(items, [](const auto& item) { return item.itemType == int(ItemType::TutorialFlag); });
    // With 5 icons and 3 items, icons 0 to 2 are filled and icons 3 and 4 are hidden.
    for (size_t i = 0; i < _itemIcons.size(); ++i) {
        const bool is_there = i < items.size();
        _itemIcons[i]->object().SetActive(is_there);
        if (is_there)
            _itemIcons[i]->SetData(items[i].itemId, ItemType(items[i].itemType), items[i].itemNum, false);
    }
    const auto texts = LocalizeManager::instance();
    _titleLabel->text = texts->GetLocalizedString("MainStoryMenu", "QUEST_CLEAR_POPUP_TITLE");
    _bodyLabel->text = texts->GetLocalizedString("MainStoryMenu", "QUEST_CLEAR_POPUP_BODY");
    InitializeButton(_button, {._tableName = "Menu", ._key = "OK", ._size = {0, 0}});
    InitializeButton(_backgroundButton, {._size = {0, 0}, ._cueName = "se_sys_menu_close"});
}

void QuestMenuClearRewardPopup::FinishOpen() {
    PopupTransition::FinishOpen();
    IgnoreHastyPresses();
    CelebrateRank().Forget();
}

Task<> QuestMenuClearRewardPopup::CelebrateRank() {
    // The lock is a local of the coroutine, so it lasts until the celebration has finished.
    const auto lock = LockWindow();
    co_await PlayerRankUp::Celebrate(_playerExp, _rankUpParent);
}

void QuestMenuClearRewardPopup::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::EventMarathonPopup, CONTROLLER_NAME);
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _button, &_button->object());
    _controllerData->SetFinished();
}

}
