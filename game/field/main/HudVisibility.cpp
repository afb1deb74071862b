/*
 * Runs the HUD through loading, moving in or out, and waiting, as a state machine that Update
 * advances. Show only records a wish, which Update compares with `is_shown` to start the matching
 * animation. UpdateFade works on top of this while the HUD is shown and waiting, and plays its own
 * animations without changing the state.
 */
#include "game/field/main/HudVisibility.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/core/UIManager.h"
#include "game/input/Joystick.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

static constexpr auto hud_atlas = SpriteAtlasNameEnum::CommonSpriteAtlas;

Task<> HudVisibility::LoadAtlas() {
    if (auto ui = UIManager::instance()) co_await ui->LoadSpriteAtlas(hud_atlas);
}

void HudVisibility::UnLoad() {
    if (state == State::UnLoad) return;
    // IsLoaded is already true while the atlas is loading, so this also runs then. Before Load
    // there is nothing to give back.
    if (auto ui = UIManager::instance(); ui && IsLoaded()) ui->UnLoadSpriteAtlas(hud_atlas);
    Enter(State::UnLoad);
}

void HudVisibility::Play(std::string_view in_state_name) {
    // Each animation undoes what an earlier animation has hidden or faded, so reset both flags.
    is_ui_out = is_faded = false;
    for (const auto& part : animation_list)
        part->Play(in_state_name);
}

bool HudVisibility::IsPlaying() const {
    return std::ranges::any_of(animation_list, [](const auto& part) { return part->isPlaying(); });
}

void HudVisibility::Enter(State in_state) {
    state = in_state;
    if (state == State::Load) loading_task = LoadAtlas();
    if (state != State::InAnimation && state != State::OutAnimation) return;
    // Set when the animation starts, not when it ends, so that Update can turn a running animation
    // around as soon as `is_wanted` changes.
    is_shown = state == State::InAnimation;
    Play(is_shown ? "In" : "Out");
}

void HudVisibility::Update(Canvas& canvas, const Ref<Joystick>& move, const Ref<Joystick>& camera) {
    if (state == State::Start || state == State::UnLoad) return;
    if (state == State::Load) {
        // Loading also ends if it fails. The HUD is then shown without its pictures.
        if (!loading_task.IsDone()) return;
        canvas.SetEnabled(true);
        Enter(is_wanted ? State::InAnimation : State::OutAnimation);
    } else if (is_wanted != is_shown) {
        Enter(is_wanted ? State::InAnimation : State::OutAnimation);
    } else if (state != State::Wait && !IsPlaying()) {
        Enter(State::Wait);
    }
    if (move && is_shown) move->object().SetActive(true);
    if (camera) camera->object().SetActive(is_shown);
}

// Whether the player presses something, or uses a window or menu, which has an action map of its own.
static bool IsBusy() {
    const auto input = SolvaneActionsAssessor::instance();
    return Input::IsAnyPressed() ||
           (input && input->GetCurrentActionMapID() != SolvaneActionsAssessor::ActionMapID::Main);
}

void HudVisibility::UpdateFade() {
    if (!IsWaiting() || !is_shown || is_dont_fade_ui) return;
    if (is_hide_requested) {
        if (!is_ui_out) Play("Out");
        // Set this after Play, which clears both flags. It keeps "Out" from restarting in every
        // frame.
        is_ui_out = true;
        return;
    }
    if (IsBusy()) ResetUiFadeCount();
    // A reset sets the count to -1, so it becomes 0 here and the HUD returns. With a limit of 120,
    // the 121st call in a row without input plays "Rest".
    if (++freemode_ui_fade_frame_count <= 0) {
        if (is_ui_out || is_faded) Play(is_ui_out ? "In" : "Wake");
    } else if (freemode_ui_fade_frame_count > freemode_ui_fade_frame && !is_faded) {
        Play("Rest");
        is_faded = true;
    }
}

}
