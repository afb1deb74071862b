/*
 * Lists the rewards of skipped fights, with a block for each fight and a last one for the total.
 * `Initialize` fills the list before the window opens, `Open` shows the rows, and `FinishOpen`
 * scrolls to the total and starts the celebration of a new rank. `_playerExp` is kept from
 * `Initialize` because the celebration needs it only after the opening.
 */
#include "game/menus/daily/SkipResultPopup.h"

#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/menus/daily/DailyQuestRewardList.h"

namespace solvane {

void SkipResultPopup::Initialize(const SkipResultPopupInitData& data) {
    _playerExp = data.playerExp;
    CommonWindowInitData window;
    window._titleTableName = "Menu";
    window._titleKey = "SKIP_RESULT_POPUP_TITLE";
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    window._controller_button1 = ControllerData::UICommonType::Decide;
    window._key_guide_type = data.key_guide_type;
    Initialize(window);
    const auto heading = [](const char* key, TextArguments arguments = {}) {
        return LocalizeManager::instance()->GetLocalizedString("Menu", key, std::move(arguments));
    };
    // Gathers the items and rare ids of all fights in one record, so that `AddRewards` can build
    // the total like any single fight.
    SkippedFight all;
    for (int number = 0; const SkippedFight& fight : data.fights) {
        // `number` is raised before it is used, so the headings count from 1.
        AddRewards(heading("SKIP_RESULT_TITLE", {++number}), fight);
        std::ranges::copy(fight.items, std::back_inserter(all.items));
        all.rareIds.insert(fight.rareIds.begin(), fight.rareIds.end());
    }
    AddRewards(heading("SKIP_RESULT_TOTAL_TITLE"), all);
}

void SkipResultPopup::AddRewards(std::string title, const SkippedFight& fight) {
    _resultList->AddTitle(std::move(title));
    DailyQuestRewardList::Rewards icons;
    for (const ClientAPI::InsItemData& item : MergeRewards(fight.items))
        icons.push_back(
            std::make_shared<QuestRewardIcon::Data>(item, false, -1, fight.rareIds.contains(item.itemId)));
    // A fight without items keeps its heading but gets no row of icons.
    if (!icons.empty()) _resultList->AddRewards(icons);
}

void SkipResultPopup::Open() {
    SoundManager::instance()->PlayCRI("se_sys_stt_kyouka_resault", "Sound/status", false);
    CommonWindow::Open();
    _resultList->Show();
}

void SkipResultPopup::FinishOpen() {
    // `Initialize` adds the total last, so the last heading is the one above the total.
    _resultList->ShowLastTitle();
    CommonWindow::FinishOpen();
    // The task isn't awaited, so the opening finishes while the celebration still runs.
    CelebrateRank().Forget();
}

// The lock lasts until this coroutine ends, and so covers the whole celebration. The window may be
// destroyed during the wait, which is why that is checked before the window is used again.
Task<> SkipResultPopup::CelebrateRank() {
    const auto lock = LockWindow();
    const Task<> celebrated = PlayerRankUp::Celebrate(_playerExp, object().Parent());
    // Wait until the new rank has been celebrated, or the celebration has failed.
    co_await Until([celebrated] { return celebrated.IsDone(); });
    // The player sees the rewards only from now on. Ignore presses that were meant to skip the animation of
    // the new rank, as they would close this window.
    if (!IsDestroyed()) IgnoreHastyPresses();
}

void SkipResultPopup::SetupController(ControllerData& data) {
    data.SetScrollArea(_resultList->object().Get<ScrollView>());
}

}
