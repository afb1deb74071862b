#pragma once

#include "engine/core/Object.h"

namespace engine {
class Canvas;
}

namespace solvane {

class Joystick;
class UISimpleAnimationPlayer;

// Loads, shows and hides the HUD. The newest request wins, even while an older one is still being animated.
class HudVisibility final : public Object {
public:
    enum class State { Start, Load, InAnimation, OutAnimation, Wait, UnLoad };

    // Set by the object's template in content/. These animation players move and fade the parts of the HUD,
    // all at the same time.
    std::vector<Ref<UISimpleAnimationPlayer>> animation_list;
    // In free mode, the HUD fades out after this number of frames without input.
    int freemode_ui_fade_frame = 120;
    // If true, the HUD stays visible even without input.
    bool is_dont_fade_ui = false;

    void Load() {
        if (state == State::Start) Enter(State::Load);
    }
    void UnLoad();
    void Show(bool in_show) { is_wanted = in_show; }
    bool IsLoaded() const { return state != State::Start; }
    // Whether the HUD has loaded and no animation is running.
    bool IsWaiting() const { return state == State::Wait; }
    void Play(std::string_view in_state_name);
    void Update(Canvas& canvas, const Ref<Joystick>& move, const Ref<Joystick>& camera);

    // Shows the HUD again after UiFadeStart has hidden it, or after it has faded because the player did
    // nothing.
    void ResetUiFadeCount() {
        freemode_ui_fade_frame_count = -1;
        is_hide_requested = false;
    }
    // Hides the HUD until ResetUiFadeCount is called.
    void UiFadeStart() { is_hide_requested = true; }
    // Fades the HUD out or in. Call this in every frame in free mode.
    void UpdateFade();

private:
    void Enter(State in_state);
    bool IsPlaying() const;
    Task<> LoadAtlas();

    State state = State::Start;
    Task<> loading_task;
    bool is_wanted = true, is_shown = false;
    // Set by UiFadeStart, and cleared by ResetUiFadeCount. UpdateFade then hides or shows the HUD.
    bool is_hide_requested = false;
    // Whether the HUD is hidden now because of `is_hide_requested`.
    bool is_ui_out = false;
    // Whether the HUD has faded because there was no input. The buttons of a faded HUD can still be pressed.
    bool is_faded = false;
    int freemode_ui_fade_frame_count = 0;
};

}
