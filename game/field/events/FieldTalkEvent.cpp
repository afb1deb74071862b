/*
 * Runs a talk as one coroutine: Run places the camera, loads the touch panel and hides buttons,
 * and then the subclass shows its lines in Talk. The panel's callbacks only set `goes_on` and
 * `is_skipped`, and the waiting coroutine polls these flags. Exit gives the camera and the buttons
 * back, while the voices last until the event is destroyed.
 */
#include "game/field/events/FieldTalkEvent.h"

#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/TipsType.h"

namespace solvane {

void FieldTalkEvent::SetTalk(Ref<SeamlessCameraController> in_camera, Callback<> in_on_exit) {
    _cameraController = std::move(in_camera);
    _onExitEvent = std::move(in_on_exit);
}

Task<MainStateEvent> FieldTalkEvent::Run() {
    // `Run` begins while the event is being created, but the creator sets the lines only afterwards. So wait
    // a frame.
    co_await NextFrame();
    // If the speaker has gone within this frame, stop before the camera or the HUD has been
    // changed.
    if (IsOver()) co_return MainStateEvent::None;
    if (_cameraController) _cameraController->Positioning();
    const auto panel = co_await SystemUtility::InstantiateAssetObject<SeamlessFieldMessageTouchPanel>(
        "SeamlessFieldMessageTouchPanel", PlayerUI::instance()->SafeAreaObject);
    // The event may be destroyed while the panel loads. `_touchPanel` isn't set yet, so `Exit`
    // couldn't have removed the panel, and it has to be done here.
    if (IsDestroyed()) {
        if (panel) SceneObject::Remove(&panel->object());
        co_return MainStateEvent::None;
    }
    _touchPanel = panel;
    const Callback<> lead_on(this, [this] { goes_on = true; });
    _touchPanel->AddEvent(lead_on, {this, [this] { is_skipped = true; }});
    _touchPanel->SetController(controller.name, controller.input, lead_on);
    SetButtonsActive(false);
    co_await Talk();
    co_return MainStateEvent::None;
}

Task<bool> FieldTalkEvent::WaitForPlayer() {
    // Forget a press made before this wait, or it would skip the line that the player is now to
    // read.
    goes_on = false;
    co_await Until([this] { return goes_on || IsOver(); });
    co_return !IsOver();
}

void FieldTalkEvent::Exit() {
    TaskEvent::Exit();
    if (_cameraController) _cameraController->ResetPosition();
    // Without a panel the talk never got as far as hiding the buttons, so there is nothing to show
    // again.
    if (_touchPanel) {
        SceneObject::Remove(&_touchPanel->object());
        SetButtonsActive(true);
    }
    _onExitEvent();
}

// Voices

void FieldTalkEvent::LoadVoice(const std::string& in_addressable_name) {
    if (in_addressable_name.empty()) return;
    SoundManager::instance()->LoadCRI(in_addressable_name);
    // One entry for each load, so a voice bank loaded twice is also unloaded twice.
    voices.push_back(in_addressable_name);
}

void FieldTalkEvent::PlayVoice(const std::string& in_addressable_name, const std::string& in_cue_name) {
    if (!in_addressable_name.empty())
        SoundManager::instance()->PlayCRI(in_cue_name, in_addressable_name, false);
}

// Unloads the voices here rather than in `Exit`, which isn't called when the whole field is removed.
void FieldTalkEvent::OnDestroyed() {
    // The sound manager may be gone before the event.
    const auto sound = SoundManager::instance();
    for (const std::string& voice : std::exchange(voices, {}))
        if (sound) sound->UnloadCRI(voice);
}

// Buttons of the HUD

void FieldTalkEvent::SetButtonsActive(bool in_active) {
    const auto hud = PlayerUI::instance();
    if (!hud) return;
    const auto data = GameDataAccessor::instance();
    // Until the tutorial has ended, the party button stays hidden even after the talk, and the HP
    // bar returns only if `is_trigger_tutorial_battle` isn't set.
    const bool knows_all = data->IsEndTutorial(TipsType::TutorialEnd);
    hud->SetPartyButtonActive(in_active && knows_all);
    hud->SetFieldMenusActive(in_active);
    if (in_active)
        hud->visibility->ResetUiFadeCount();
    else
        hud->visibility->UiFadeStart();
    hud->SetHpBarActive(in_active && (knows_all || !data->temp->is_trigger_tutorial_battle));
}

}
