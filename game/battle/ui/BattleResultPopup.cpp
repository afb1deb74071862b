/*
 * Shows the results of a battle and controls when the player may leave them. Initialize collects
 * the challenges and the reward rows, and must run before the pop-up has opened, because the
 * reveal uses them. FinishOpen starts Reveal, which waits until PlayParts has shown the parts in
 * turn and celebrated a new rank. Only then does `is_shown` become true, which replaces the skip
 * button with the close button and lets the pop-up close. The player can't move from Open until
 * OnDisable.
 */
#include "game/battle/ui/BattleResultPopup.h"

#include "game/battle/ui/BattleChallengeCells.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/SoundManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/ControllerData.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SkillTexts.h"

namespace solvane {

// The title starts with its animation still to be played, as do the reward rows below.
std::shared_ptr<QuestRewardTitleCellData> ResultTitle(std::string text) {
    auto title = std::make_shared<QuestRewardTitleCellData>();
    title->titleText = std::move(text);
    title->endAnimation = false;
    return title;
}

void QuestResultTextCellView::Show(std::string title, std::string text) {
    SetData(ResultTitle(std::move(title)));
    _label->text = std::move(text);
}

// Opening, revealing and closing

void BattleResultPopupBase::OnCreate() {
    _skipButton->AddClickEvent({this, &BattleResultPopupBase::OnClickSkip});
    // The background can be tapped during the reveal too, so both buttons go through
    // CloseWhenShown, which ignores taps until everything is shown.
    for (const auto& button : {_closeButton, _backgroundButton})
        button->AddClickEvent({this, &BattleResultPopupBase::CloseWhenShown});
}

void BattleResultPopupBase::Open() {
    if (const auto hud = PlayerUI::instance()) hud->IsPlayerMove = false;
    SoundManager::instance()->PlayCRI(_resultCueName, _acb, false);
    // `is_shown` is still false here, so the pop-up opens with the skip button and without the
    // close button.
    ShowButtons();
    PopupTransition::Open();
}

void BattleResultPopupBase::FinishOpen() {
    PopupTransition::FinishOpen();
    IgnoreHastyPresses();
    Reveal().Forget();
}

Task<> BattleResultPopupBase::PlayParts() {
    for (const auto& part : _resultAnimations) {
        if (is_skipped || IsDestroyed()) break;
        TaskSource<> shown;
        // The callback holds its own copy of `shown`, so a part may still report its end after a
        // skip has made the loop move on.
        part->PlayAnimation([shown] { shown.SetResult(); });
        co_await Until([this, shown] { return is_skipped || IsDestroyed() || shown.task().IsDone(); });
    }
    if (IsDestroyed()) co_return;
    // From here on there is nothing left to skip. The close button stays hidden as well until the
    // celebration has ended, because `is_shown` is set only after this task.
    _skipButton->object().SetActive(false);
    co_await PlayerRankUp::Celebrate(_playerExp, object().Parent());
}

Task<> BattleResultPopupBase::Reveal() {
    const Task<> shown = PlayParts();
    // Don't await the task itself, as its error would end this function. If a part can't be shown, the player
    // must still be able to close the pop-up.
    co_await Until([shown] { return shown.IsDone(); });
    if (IsDestroyed()) co_return;
    // Set this first: ShowButtons and OnController both choose the button by `is_shown`.
    is_shown = true;
    // The close button appears where the skip button was, so a late tap meant to skip could
    // otherwise close the pop-up at once.
    IgnoreHastyPresses();
    ShowButtons();
    BindController();
}

void BattleResultPopupBase::OnClickSkip() {
    // Only the first press counts. It skips every part, including those that haven't started,
    // because PlayParts leaves its loop and won't play them.
    if (std::exchange(is_skipped, true)) return;
    for (const auto& part : _resultAnimations)
        part->SkipAnimation();
}

void BattleResultPopupBase::CloseWhenShown() {
    if (is_shown) ClickToClose();
}

void BattleResultPopupBase::ShowButtons() {
    _skipButton->object().SetActive(!is_shown);
    _closeButton->object().SetActive(is_shown);
}

void BattleResultPopupBase::OnController() {
    const auto& button = is_shown ? _closeButton : _skipButton;
    _controllerData = ControllerData::New(KeyGuideType::None, "BattleResultPopup");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, button, &button->object());
    // The list can be scrolled with the controller only after the reveal, which scrolls the list
    // itself.
    if (is_shown) _controllerData->SetScrollArea(_scrollView->object().Get<ScrollView>());
    _controllerData->SetFinished();
}

void BattleResultPopupBase::OnDisable() {
    PopupTransition::OnDisable();
    // Undoes the lock from Open. The HUD may already be gone when the pop-up is disabled.
    if (const auto hud = PlayerUI::instance()) hud->IsPlayerMove = true;
}

// Rewards

void BattleResultPopupBase::AddReward(const ClientAPI::InsItemData& item, bool first, int challenge,
                                      const std::string& cue, bool rare) {
    // `challenge` is the index of the challenge that earned the reward, counted from 0, or -1 if
    // the reward belongs to no challenge.
    auto row = std::make_shared<MainBattleResultHRewardCellViewCellData>();
    row->data = std::make_shared<QuestRewardIcon::Data>(item, first, challenge, rare);
    row->data->endAnimation = false;
    row->data->acb = _acb;
    row->data->cueName = cue;
    _datas.push_back(std::move(row));
}

void BattleResultPopupBase::AddRewards(const ClientAPI::IoItemResult& reward, bool first) {
    for (const ClientAPI::InsItemData& item : reward.addItemList)
        if (ItemType(item.itemType) != ItemType::TutorialFlag) AddReward(item, first, -1, _itemIconCueName);
}

// Call this once per pop-up, as the rows are appended to `_datas`. The scroll view gets its own
// list, but shares the row objects with this one.
void BattleResultPopup::Initialize(const InitData& data) {
    _playerExp = data.playerExp;
    SetupContents(data);
    CreateIconData(data);
    _scrollView->Initialize(_datas);
}

void BattleResultPopup::SetupContents(const InitData& data) {
    const auto master = MasterDataAccessor::instance();
    auto challenges = std::make_shared<QuestResultBattleChallengeCellData>();
    challenges->titleText = SystemUtility::GetMenuName("BATTLE_CHALLENGE_CONDITION");
    if (const auto quest = master->GetMainQuestMaster(data.questId))
        for (auto row : master->GetBattleChallengeGroupMasterDatas(quest->battleChallengeGropupId)) {
            auto& challenge = challenges->battleChallengeDatas.emplace_back();
            const size_t index = challenges->battleChallengeDatas.size() - 1;
            // The list of statuses may be shorter than the list of challenges. With two statuses
            // and three challenges, the third has index 2 and keeps its default status.
            if (index < data.battleChallengeList.size())
                challenge.status = BattleChallengeStatus(data.battleChallengeList[index]);
            challenge.text = SystemUtility::GetBattleChallengeText(row);
        }
    _battleChallengeView->SetData(challenges);
    _rewardTitleView->SetData(ResultTitle(SystemUtility::GetMenuName("CLEAR_REWARD")));
}

// The order of the calls is the order of the rows, and so the order in which the rewards are
// revealed.
void BattleResultPopup::CreateIconData(const InitData& data) {
    AddRewards(data.firstReward, true);
    // `challengeIndex` counts from 1, so challenge 1 becomes index 0. These rewards have their own
    // sound, so they call AddReward directly.
    for (const auto& challenge : data.battleChallengeRewardList)
        for (const ClientAPI::InsItemData& item : challenge.reward.addItemList)
            AddReward(item, false, challenge.challengeIndex - 1, _battleChallengeItemIconCueName);
    AddRewards(data.questReward, false);
}

}
