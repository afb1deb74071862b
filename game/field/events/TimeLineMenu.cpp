/*
 * Lets the player control a running cutscene: jump to the next line, pause, skip to the end, read
 * the log, set the volume or hide the menu. The mode isn't stored in one place. It follows from
 * the sequence's pause flag, from whether `pause_object` exists and is active, and from whether
 * `window_task` is still running. Nearly every button handler checks these first, and each change
 * of mode installs a new set of keys. `Begin` must run first, to set up the tap area and the first
 * keys.
 */
#include "game/field/events/TimeLineMenu.h"

#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/tracks/DemoClips.h"
#include "game/core/SoundManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/DemoControls.h"
#include "game/ui/SoundOptionPopup.h"
#include "game/world/SolvaneSpringManager.h"

namespace solvane {

static void PlayChoose() { SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose); }

TimeLineMenu::TimeLineMenu(Ref<SequencePlayer> director) : playable_director(std::move(director)) {
    SolvaneActionsAssessor::instance()->GetActions().ADV.SetCallbacks({this, this});
}

Task<> TimeLineMenu::Begin() {
    // Set the keys before loading the tap area, so that they work even if it can't be loaded.
    SetController();
    const auto layer =
        co_await SystemUtility::InstantiateAssetObject<DemoController>("DemoController", nullptr);
    if (!layer) co_return;
    // `OnDestroyed` has already run and didn't know this layer yet, so remove it here.
    if (IsDestroyed()) co_return SceneObject::Remove(&layer->object());
    demo_controller_object = &layer->object();
    layer->AddClickEvent({this, &TimeLineMenu::TapAreaAction});
    layer->AddClickEventMenu({this, &TimeLineMenu::PushPauseButton});
}

void TimeLineMenu::OnDestroyed() {
    RemoveController();
    for (const auto& made : {demo_controller_object, pause_object})
        SceneObject::Remove(made.Get());
}

void TimeLineMenu::OnSkip(const ActionContext& context) {
    // This has an effect only while the pause menu is open, because `PushSkipButton` checks that.
    if (context.Performed()) PushSkipButton();
}

void TimeLineMenu::OnPause(const ActionContext& context) {
    if (context.Performed()) PushPauseButton();
}

// The clips of one type, sorted by their start. With `has_character`, only those from characters' tracks.
template <class Clip>
static std::vector<Clip*> ClipsOf(const SequencePlayer& sequence, bool has_character = false) {
    std::vector<Clip*> found;
    for (const auto& track : sequence.Tracks()) {
        const auto body = track->target.As<SceneObject>();
        if (has_character && !(body && body->Get<SolvaneSpringManager>())) continue;
        for (const auto& each : track->Clips())
            if (auto* clip = dynamic_cast<Clip*>(each.Get())) found.push_back(clip);
    }
    // Clips are collected track by track, but `NextLine` and `LogCreate` stop at the first clip
    // that is late enough, so they need ascending starts. Clips with equal starts keep the order
    // of their tracks.
    std::ranges::stable_sort(found, {}, &SequenceClip::start);
    return found;
}

// Skipping to the next line or to the end

float TimeLineMenu::Ending() const {
    constexpr float ending = 0.5f;
    // Skipping leaves the last half second to play, so the sequence still ends by itself. A scene
    // of 60 seconds is skipped to 59.5.
    return playable_director->Duration() - ending;
}

void TimeLineMenu::GoTo(float time) const {
    // Only ever move forward. At 59.8 seconds of 60, a skip to 59.5 does nothing.
    if (playable_director->Elapsed() < time) playable_director->SkipTo(time);
}

float TimeLineMenu::NextLine() const {
    // In seconds. A line that begins within this time counts as the current one.
    constexpr float blink = 0.05f;
    // At 11.97 seconds, `now` is 12.02, so a line that starts at 12.00 is passed over and the tap
    // leads to the one after it. Otherwise the tap would seem to do nothing.
    const float now = playable_director->Elapsed() + blink;
    for (const DemoMessageWindow_Clip* line : ClipsOf<DemoMessageWindow_Clip>(*playable_director))
        if (line->start > now) return line->start;
    return Ending();
}

void TimeLineMenu::TapAreaAction() {
    if (!playable_director || !playable_director->IsPlaying()) return;
    // During a pause, a tap works like the pause button: it closes the open menu or brings back
    // the hidden one.
    if (playable_director->IsPaused()) return PushPauseButton();
    SoundManager::instance()->PlayCRI("se_scn_dialogue", "Sound/scn", false);
    // If a line is still being typed, a tap only completes its text. The voice continues.
    for (DemoMessageWindow_Clip* line : ClipsOf<DemoMessageWindow_Clip>(*playable_director))
        if (line->IsTyping()) return line->Complete();
    GoTo(NextLine());
}

// Pausing

bool TimeLineMenu::IsMenuOpen() const {
    // While a window such as the log lies over the menu, the menu doesn't count as open, so its
    // buttons do nothing.
    const bool has_window = window_task && !window_task.IsDone();
    return !has_window && playable_director && playable_director->IsPaused() && pause_object &&
           pause_object->ActiveSelf();
}

// Pauses a running scene, resumes from the open menu, or shows the menu again after fullscreen. In
// the remaining cases, when the menu is still loading or a window covers it, the press is ignored.
void TimeLineMenu::PushPauseButton() {
    if (!playable_director || !playable_director->IsPlaying()) return;
    if (!playable_director->IsPaused())
        Pause().Forget();
    else if (IsMenuOpen())
        Resume();
    else if (pause_object && !pause_object->ActiveSelf())
        SetFullScreen(false);
}

Task<> TimeLineMenu::Pause() {
    // Pause before loading the menu. A second press during the loading then finds the scene paused
    // and can't create a second menu.
    playable_director->Pause(true);
    const auto menu = co_await SystemUtility::InstantiateAssetObject<DemoPaused>("DemoPaused", nullptr);
    if (IsDestroyed()) co_return SceneObject::Remove(menu ? &menu->object() : nullptr);
    // Without the menu the player couldn't resume the scene, so resume the scene now.
    if (!menu) co_return playable_director->Pause(false);
    pause_object = &menu->object();
    menu->AddClickEventResume({this, &TimeLineMenu::PushPauseButton});
    menu->AddClickEvent({this, &TimeLineMenu::PushSkipButton});
    menu->AddClickEventLog({this, &TimeLineMenu::PushLogButton});
    menu->AddClickEventOption({this, &TimeLineMenu::PushOptionButton});
    menu->AddClickEventFullScreen({this, &TimeLineMenu::PushFullScreenButton});
    // This binds keys to the menu's buttons, so `pause_object` must be set by now.
    SetControllerPause();
}

void TimeLineMenu::Resume() {
    SceneObject::Remove(std::exchange(pause_object, nullptr).Get());
    PlayChoose();
    SetController();
    playable_director->Pause(false);
}

void TimeLineMenu::PushSkipButton() {
    if (IsMenuOpen()) window_task = AskToSkip();
}

Task<> TimeLineMenu::AskToSkip() {
    const bool is_wanted = co_await AdventureSkipController::AskToSkip();
    if (IsDestroyed() || !is_wanted) co_return;
    // Call `Resume` directly. `PushPauseButton` would ignore the request, because `window_task` is
    // this task and is still running.
    Resume();
    GoTo(Ending());
}

Task<> TimeLineMenu::PauseToSkip() {
    if (!playable_director || !playable_director->IsPlaying() || playable_director->IsPaused()) co_return;
    co_await Pause();
    // If the menu couldn't be loaded, `Pause` has resumed the scene, and this call does nothing.
    PushSkipButton();
}

void TimeLineMenu::PushFullScreenButton() {
    if (IsMenuOpen()) SetFullScreen(true);
}

void TimeLineMenu::SetFullScreen(bool in_full) {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose2);
    // Keep the object that was found when hiding, so that the same one is shown again later.
    if (in_full) message_object = playable_director->object().Find("SubTitle");
    if (message_object) message_object->SetActive(!in_full);
    if (demo_controller_object)
        demo_controller_object->GetRequired<DemoController>()._menu->object().SetActive(!in_full);
    // The menu is only made inactive, not removed. `PushPauseButton` recognizes fullscreen by
    // this.
    pause_object->SetActive(!in_full);
    if (in_full) return SetControllerFullScreen();
    SetControllerPause();
    // Put the gamepad's cursor back on the fullscreen button, with which the player has hidden this menu.
    pause_object->GetRequired<PageCursor>().MoveTo(pause_object->GetRequired<DemoPaused>()._fullscreen);
}

// Windows

void TimeLineMenu::PushLogButton() {
    if (IsMenuOpen()) window_task = ReadLog();
}

void TimeLineMenu::PushOptionButton() {
    if (IsMenuOpen()) window_task = SetVolume();
}

Task<> TimeLineMenu::ReadLog() {
    PlayChoose();
    const auto log =
        co_await CreatePopup<AdventureLogController>("Adventure/Log", pause_object, WindowInitDataBase());
    log->_soundsAfterNotice = true;
    for (LogItemInfo& line : LogCreate())
        log->AddLog(std::move(line.name), std::move(line.message), std::move(line.assetClip),
                    !AdventureDownloadVoice::IsDownloaded());
    // Wait until the log is closed, so that `window_task` keeps blocking the menu's buttons until
    // then.
    co_await log->Ask();
}

Task<> TimeLineMenu::SetVolume() {
    PlayChoose();
    CommonWindowInitData data;
    data._titleText = "サウンド設定";
    const auto popup = co_await CreatePopup<SoundOptionPopup>("Adventure/SoundPopup", pause_object, data);
    popup->HiddenBackGround();
    co_await popup->Ask();
}

// Walks through lines and voices side by side, both sorted by start, and gives each voice to at
// most one line. Take lines at 1 to 4 and 5 to 8 seconds, one voice at 5.2, and a pause at 10. The
// voice starts after the first line has ended, so that line gets none, and the second line gets
// it.
std::vector<TimeLineMenu::LogItemInfo> TimeLineMenu::LogCreate() const {
    const float now = playable_director->Elapsed();
    // Only the voices of characters belong to lines. Other sounds would shift the pairing.
    const auto voices = ClipsOf<DemoSound_Clip>(*playable_director, true);
    auto voice = voices.begin();
    std::vector<LogItemInfo> items;
    for (const DemoMessageWindow_Clip* line : ClipsOf<DemoMessageWindow_Clip>(*playable_director)) {
        // Lines that the player hasn't reached yet stay out of the log.
        if (line->start >= now) break;
        LogItemInfo& item = items.emplace_back();
        item.message = AdventureMessageText(line->Message()).ToRead();
        item.name = line->Name();
        // A voice that begins after the line has ended belongs to another line.
        if (voice != voices.end() && (*voice)->start < std::min(now, line->EndTime()))
            item.assetClip = (*voice++)->sound;
    }
    return items;
}

// Gamepad and keyboard

ControllerData& TimeLineMenu::NewController(KeyGuideType guide, const char* name) {
    // Only one set of keys is active at a time, so the old one goes first. The callers add their
    // actions and then call SetFinished.
    RemoveController();
    controller = ControllerData::New(guide, name);
    // Enable the story's keys as well as those of menus.
    controller->AddOnControllerEvent(
        [] { SolvaneActionsAssessor::instance()->AddActionMap(SolvaneActionsAssessor::ActionMapID::ADV); });
    return *controller;
}

void TimeLineMenu::SetController() {
    ControllerData& data = NewController(KeyGuideType::ADV, "Demo");
    data.SetUICommonAction(ControllerData::UICommonType::Decide, {this, &TimeLineMenu::TapAreaAction});
    data.SetUICommonAction(ControllerData::UICommonType::North, {this, &TimeLineMenu::PushPauseButton});
    data.SetUICommonAction(ControllerData::UICommonType::Sort, {this, [this] { PauseToSkip().Forget(); }});
    data.SetFinished();
}

void TimeLineMenu::SetControllerPause() {
    ControllerData& data = NewController(KeyGuideType::Demo, "DemoPause");
    data.SetUICommonAction(ControllerData::UICommonType::North, {this, &TimeLineMenu::PushPauseButton});
    data.SetUICommonButton(ControllerData::UICommonType::Decide,
                           pause_object->GetRequired<DemoPaused>()._resume);
    pause_object->GetOrAdd<PageCursor>().BindInputs(data);
    data.SetFinished();
}

void TimeLineMenu::SetControllerFullScreen() {
    ControllerData& data = NewController(KeyGuideType::None, "DemoFllScreen");
    // Both keys do the same as a tap.
    for (const auto input : {ControllerData::UICommonType::Cancel, ControllerData::UICommonType::Decide})
        data.SetUICommonAction(input, {this, &TimeLineMenu::PushPauseButton});
    data.SetFinished();
}

void TimeLineMenu::RemoveController() {
    const auto input = SolvaneActionsAssessor::instance();
    // `controller` is cleared in the same step, so a repeated call does nothing. The input
    // singleton may already be gone when `OnDestroyed` calls this.
    if (const auto old = std::exchange(controller, nullptr); old && input) input->RemoveControllerData(old);
}

}
