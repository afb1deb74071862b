/*
 * Show merges the rewards, creates the pop-up and waits until it is gone. Initialize turns both
 * reward lists into rows of icons, which are revealed once the opening has finished. The end of
 * that animation and the skip button both lead to OnEndScrollAnimation, which hands the controller
 * over from the skip button to the closing button. Open stops the player's movement and OnDisable
 * allows it again.
 */
#include "game/battle/ui/QuestResultPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/master/ItemRows.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/ControllerData.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

Task<> QuestResultPopup::Show(InitData in_rewards) {
    if (in_rewards.first_reward.addItemList.empty() && in_rewards.reward.addItemList.empty()) co_return;
    for (auto* reward : {&in_rewards.first_reward, &in_rewards.reward}) {
        // Clear the instance ids, so that equal pieces of equipment are merged into one reward.
        for (ClientAPI::InsItemData& item : reward->addItemList)
            item.itemInsId = 0;
        reward->addItemList = MergeRewards(reward->addItemList);
    }
    // Initialize reads the title from this table, so the table must be loaded before the pop-up is
    // created.
    co_await LocalizeManager::instance()->LoadStringTableAsync("QuestRewardType");
    const auto popup = co_await CreatePopup<QuestResultPopup>("DailyQuestResultPopup",
                                                              PlayerUI::instance()->resultParent, in_rewards);
    popup->Open();
    co_await Until([popup] { return !popup; });
}

void QuestResultPopup::OnCreate() {
    _skipButton->AddClickEvent({this, &QuestResultPopup::OnClickSkip});
    for (const auto& button : {_button, _backgroundButton})
        button->AddClickEvent({this, &QuestResultPopup::ClickToClose});
}

void QuestResultPopup::Initialize(const InitData& data) {
    _titleLabel->text = LocalizeManager::instance()->GetLocalizedString("QuestRewardType", "QUEST_RESULT");
    InitializeButton(_button, {._tableName = "Menu", ._key = "OK", ._size = {0, 0}});
    auto title = std::make_shared<QuestRewardTitleCellData>();
    title->titleText = SystemUtility::GetMenuName("CLEAR_REWARD");
    title->endAnimation = false;
    // The title row comes first. It also guarantees that the list is never empty, which AddRewards
    // needs for its call of back().
    ResultScrollViewBase::Rows rows = {title};
    AddRewards(rows, data.first_reward, true);
    AddRewards(rows, data.reward, false);
    _scrollView->Initialize(std::move(rows));
}

// Appends icons to the last row until that row is full, even across calls. With 4 icons per row, 6
// first rewards fill one row and put 2 in the next. 3 normal rewards then complete that second row
// and start a third with 1 icon.
void QuestResultPopup::AddRewards(ResultScrollViewBase::Rows& rows, const ClientAPI::IoItemResult& reward,
                                  bool first) const {
    using Row = MainBattleResultRewardCellViewCellData;
    for (const ClientAPI::InsItemData& item : reward.addItemList) {
        // The server sends tutorial flags as rewards, but they aren't shown.
        if (ItemType(item.itemType) == ItemType::TutorialFlag) continue;
        // The cast gives null for a row of another type, such as the title, so the first icon
        // starts a new row.
        auto row = std::dynamic_pointer_cast<Row>(rows.back());
        if (!row || row->datas.size() == _scrollView->_iconCount)
            rows.push_back(row = std::make_shared<Row>());
        auto icon = std::make_shared<QuestRewardIcon::Data>(item, first);
        icon->endAnimation = false;
        icon->acb = _acb;
        icon->cueName = _itemIconCueName;
        row->datas.push_back(std::move(icon));
    }
}

void QuestResultPopup::Open() {
    if (const auto hud = PlayerUI::instance()) hud->IsPlayerMove = false;
    SoundManager::instance()->PlayCRI(_resultCueName, _acb, false);
    _skipButton->object().SetActive(true);
    PopupTransition::Open();
}

void QuestResultPopup::FinishOpen() {
    PopupTransition::FinishOpen();
    IgnoreHastyPresses();
    _scrollView->PlayAnimation({this, &QuestResultPopup::OnEndScrollAnimation});
}

void QuestResultPopup::OnClickSkip() {
    IgnoreHastyPresses();
    _scrollView->SkipAnimation();
    // Called here directly, so the switch to the closing button doesn't depend on the scroll view
    // reporting its end. A second call would only repeat the same settings.
    OnEndScrollAnimation();
}

void QuestResultPopup::OnEndScrollAnimation() {
    // Must come before the controller is bound, because OnController picks its button by whether
    // the skip button is active.
    _skipButton->object().SetActive(false);
    // The animation can end while the pop-up is closing, and then the controller must not be bound
    // again.
    if (IsActive() && !IsClosing()) BindController();
}

void QuestResultPopup::OnController() {
    const auto& button = _skipButton->IsActive() ? _skipButton : _button;
    _controllerData = ControllerData::New(KeyGuideType::None, CONTROLLER_NAME);
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, button, &button->object());
    _controllerData->SetScrollArea(_scrollView->object().Get<ScrollView>());
    _controllerData->SetFinished();
}

void QuestResultPopup::OnDisable() {
    PopupTransition::OnDisable();
    // Undoes what Open did. It is tied to disabling and not to a button, so movement also returns
    // if the pop-up goes away in another way.
    if (const auto hud = PlayerUI::instance()) hud->IsPlayerMove = true;
}

}
