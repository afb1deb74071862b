#pragma once

#include "engine/core/Object.h"

namespace engine {
class Canvas;
}

namespace solvane {

class Joystick;
class UISimpleAnimationPlayer;

// Whether the display is there: it loads, comes in and goes out. What was asked for last counts, also while
// something else is still under way.
class HudVisibility final : public Object {
public:
    enum class State { Start, Load, InAnimation, OutAnimation, Wait, UnLoad };

    // Set by the template: its parts, which move together.
    std::vector<Ref<UISimpleAnimationPlayer>> animation_list;
    // Idle frames after which it goes out in the free field.
    int freemode_ui_fade_frame = 120;
    // It stays, whatever the player does.
    bool is_dont_fade_ui = false;

    void Load() {
        if (state == State::Start) Enter(State::Load);
    }
    void UnLoad();
    void Show(bool in_show) { is_wanted = in_show; }
    bool IsLoaded() const { return state != State::Start; }
    // Neither moving nor loading.
    bool IsWaiting() const { return state == State::Wait; }
    void Play(std::string_view in_state_name);
    void Update(Canvas& canvas, const Ref<Joystick>& move, const Ref<Joystick>& camera);

    // The player did something, or is to see the field alone.
    void ResetUiFadeCount() {
        freemode_ui_fade_frame_count = -1;
        is_put_away = false;
    }
    void UiFadeStart() { is_put_away = true; }
    void FadeWhenIdle();

private:
    void Enter(State in_state);
    bool IsPlaying() const;
    Task<> LoadAtlas();

    State state = State::Start;
    Task<> loading_task;
    bool is_wanted = true, is_shown = false;
    // Somebody wants it out, until the player does something.
    bool is_put_away = false;
    // Out by itself; or only faded, so that its buttons can still be pressed.
    bool is_ui_out = false, is_faded = false;
    int freemode_ui_fade_frame_count = 0;
};

}
