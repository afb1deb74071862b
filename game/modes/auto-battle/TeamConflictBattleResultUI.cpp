/*
 * Shows the outcome of a battle and lets the caller wait until the player has left it. Show is the
 * main path: it stores the data, prepares the report, fills the widgets, waits for the figure and
 * opens the window. The music and the counting of points then run side by side without being
 * awaited. Show itself ends through when_closed, which is completed by the finish-close event or
 * fails if the window is removed.
 */
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"

#include "engine/audio/CueSheet.h"
#include "engine/ui/Build.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/menus/styles/VersusFigure.h"
#include "game/modes/auto-battle/TeamConflictBattleReportUI.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

static std::string Shown(int value) { return LocalizeManager::instance()->ToStringInteger(value); }

void TeamConflictBattleResultUI::OnCreate() {
    next_button->AddClickEvent({this, [this] {
                                    if (!IsOpening()) Close();
                                }});
    report_button->AddClickEvent({this, &TeamConflictBattleResultUI::Report});
    AddFinishOpenEvent({this, [this] { IgnoreHastyPresses(); }});
    AddFinishCloseEvent({this, [this] { when_closed.SetResult(); }});
}

// The returned task lasts until the window has closed, while in_opened is called as soon as Open
// returns. The other steps read the stored data, so it is set before anything else.
Task<> TeamConflictBattleResultUI::Show(TeamConflictBattleResulWindowtData in_data, Callback<> in_opened) {
    // Seconds to wait for the character's model. If it can't be loaded, the result opens without it.
    constexpr double patience = 10;
    data = std::move(in_data);
    report = co_await SystemUtility::InstantiateAssetObject<TeamConflictBattleReportUI>(
        TeamConflictBattleReportUI::address, pop_up_canvas);
    // The report may be null after loading; the button is then hidden, and Report checks the
    // pointer too.
    if (report) report->Initialize({{}, data.result, data.left_report_data, data.right_report_data});
    report_button->object().SetActive(bool(report));
    Fill();
    figure->Show(data.style_id, data.costumes);
    // The limit is measured in unscaled time, so a changed time scale can't lengthen or shorten
    // it.
    co_await Until([this, end = Time::UnscaledNow() + patience] {
        return figure->IsReady() || Time::UnscaledNow() > end;
    });
    MenuLightController::instance()->SetMenuSceneLightEnabled(true);
    // The battle is over, so the back key must not return to it.
    AndroidBackKeyManager::instance()->RemoveAll();
    backdrop->SetActive(true);
    Open();
    in_opened();
    // Result 1 takes the first entry and result 3 the third; at() throws if there is no entry for
    // the result.
    PlayMusic(bgm_data.at(size_t(data.result - 1))).Forget();
    figure->Conclude(data.result);
    Count().Forget();
    co_await when_closed.task();
}

void TeamConflictBattleResultUI::Fill() {
    for (size_t i = 0; i < result_icon_list.size(); ++i)
        result_icon_list[i]->SetActive(int(i) == data.result - 1);
    reason_text->text = data.reason;
    // A negative number carries its own minus sign, so only the plus is added here. No change
    // counts as good and reads "(+0)".
    const char* sign = data.add_point >= 0 ? "+" : "";
    add_point_text->text = fmt::format("({}{})", sign, Shown(data.add_point));
    add_point_text->color = data.add_point < 0 ? theme.danger : theme.good;
    if (rank_text) rank_text->text = data.grade_name;
    if (rank_image) {
        rank_image->sprite = data.grade_icon;
        rank_image->object().SetActive(bool(data.grade_icon));
    }
    if (bonus_object) bonus_object->SetActive(data.has_bonus);
    for (size_t i = 0; i < reward_icon_list.size(); ++i) {
        const bool is_used = i < data.reward_list.size();
        reward_icon_list[i]->object().SetActive(is_used);
        // Leaving here for unused slots keeps the next line from reading past the end of the
        // rewards. Rewards beyond the last slot are not shown.
        if (!is_used) continue;
        const ClientAPI::InsItemData& reward = data.reward_list[i];
        reward_icon_list[i]->SetData(reward.itemId, ItemType(reward.itemType), reward.itemNum, false);
    }
    no_reward->SetActive(data.reward_list.empty());
}

Task<> TeamConflictBattleResultUI::Count() {
    // If increment_score_time is 0 or less, the loop is skipped, so there is no division by zero
    // and the total appears at once.
    for (float time = 0; time < increment_score_time; time += Time::Delta()) {
        const float left = 1 - time / increment_score_time;
        // The stored point value is already the final one, so the count works backwards from it.
        // With 1200 points after a gain of 200, it starts at 1000 and shows 1100 at half time.
        // After a loss it counts down.
        point_text->text = Shown(data.point - int(std::lround(left * float(data.add_point))));
        co_await NextFrame();
    }
    // The last frame of the loop usually falls short of the end, so the exact total is written
    // here.
    point_text->text = Shown(data.point);
}

Task<> TeamConflictBattleResultUI::PlayMusic(BGMData music) {
    // Nobody awaits this task, so the window can be removed while it is suspended. The reference
    // is therefore tested after the waits, before the window is used again.
    const Ref<TeamConflictBattleResultUI> window = this;
    const auto sheet = co_await LoadAsset<CueSheet>(music.jingle_cue_sheet_address).WhenLoaded();
    co_await sheet->Load();
    if (!window) co_return;
    jingle_player.SetCue(sheet, music.jingle_cue_name);
    jingle_player.Start();
    using Status = SoundPlayer::Status;
    // Preparing counts as busy, or the wait could end before the jingle is heard. A removed window
    // reads as Stopped, which ends the wait.
    co_await Until([window] {
        const Status now = window ? window->jingle_player.GetStatus() : Status::Stopped;
        return now != Status::Preparing && now != Status::Playing;
    });
    // If the player has closed the result window, don't replace the next scene's music.
    if (!window || IsClosing()) co_return;
    SoundManager::instance()->PlayStreamCRI(music.cue_name, music.cue_sheet_address, true, true,
                                            music.fade_time);
}

void TeamConflictBattleResultUI::Report() {
    // The report opens only over a result window that is neither opening nor closing, and not a
    // second time while it is already shown.
    if (report && !IsOpening() && !IsClosing() && !report->IsActive()) report->Open();
}

void TeamConflictBattleResultUI::OnRemove() {
    // Wakes a caller that is still waiting in Show; it receives Cancelled instead of waiting
    // forever.
    when_closed.SetError(std::make_exception_ptr(Cancelled()));
    WindowBase::OnRemove();
}

void TeamConflictBattleResultUI::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::TeamConflictBattleResult, "TeamConflictResult");
    _controllerData->SetUICommonButton(Type::Decide, next_button);
    _controllerData->SetUICommonButton(Type::West, report_button);
    _controllerData->SetFinished();
}

}
