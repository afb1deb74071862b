#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "game/input/Flick.h"

namespace solvane {

enum class AxisOptions : int { Both, Horizontal, Vertical };

// A stick on the screen: its handle follows the finger, and both axes go from -1 to 1, y upwards.
class Joystick : public Behaviour, public PointerDownHandler, public DragHandler, public PointerUpHandler {
public:
    Callback<float> HorizontalAction, VerticalAction;
    Callback<glm::vec2> FlickAction;

    // How far the handle goes, in radii of the background.
    float handleRange = 1;
    // Up to here the finger counts as resting.
    float deadZone = 0;
    AxisOptions axisOptions = AxisOptions::Both;
    // Whether an axis only has the values -1, 0 and 1.
    bool snapX = false, snapY = false;
    Ref<Rect> background, handle;
    // May be missing.
    Ref<Flick> flick;

    float Horizontal() const { return snapX ? SnapFloat(input.x, AxisOptions::Horizontal) : input.x; }
    float Vertical() const { return snapY ? SnapFloat(input.y, AxisOptions::Vertical) : input.y; }
    glm::vec2 Direction() const { return {Horizontal(), Vertical()}; }
    // Where the pointer is from the middle, at most one radius along each axis.
    glm::vec2 GetVector(const PointerEvent& event) const;
    void FlickInitialize(const FlickAvoidData::Data* data);
    void SetFlickCheck(bool check, bool always) {
        is_flick_check = check;
        always_flick_check = always;
    }
    void EndFlickCheck() { is_flick_check = false; }

    void OnPointerDown(const PointerEvent& event) override { OnDrag(event); }
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnStart() override;
    virtual void HandleInput(float magnitude, glm::vec2 normalised);
    bool ChecksFlicks() const { return flick && (always_flick_check || is_flick_check); }
    // Where to place the background for it to be under that point of the screen.
    glm::vec2 ScreenPointToAnchoredPosition(glm::vec2 point) const;

    // Multiplies the finger's distance from the middle, before that is limited to 1.
    float input_scale = 1;
    bool is_flick_check = false;
    // Also reports the axes while there is time for a flick.
    bool always_flick_check = false;

private:
    glm::vec2 FromMiddle(glm::vec2 point) const;
    float SnapFloat(float value, AxisOptions axis) const;

    glm::vec2 input = {0, 0};
};

// Shows itself where the finger goes down, and tells its listeners. While a finger holds the stick, other
// touches on its area do nothing.
class FloatingJoystick : public Joystick {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnStart() override;
    // A stick that is off doesn't hear the finger go.
    void OnDisable() override { LetGo(); }
    // It tells nothing while the finger may still flick.
    virtual bool MayFlick() const { return !always_flick_check && ChecksFlicks() && flick->IsCheck(); }
    void Tell(glm::vec2 direction) const;
    bool Follows(const PointerEvent& event) const { return finger == event.id; }

private:
    void LetGo();
    // In units of the canvas.
    glm::vec2 OnCanvas(glm::vec2 point) const { return object().Need<Rect>().FromScreen(point); }

    // The finger that pressed the stick last. After the stick was off, that finger can go on with a drag.
    int finger = 0;
    bool is_held = false;
};

// Walks. Whoever guards would turn his back to the enemy with a swipe that is to be a dodge.
class SVJoystick final : public FloatingJoystick {
protected:
    bool MayFlick() const override { return is_flick_check && flick && flick->IsCheck(); }
    void OnFrame() override;

private:
    bool is_silent = false;
};

// Goes along with the finger, so that it tells how the finger moves. It rests when the finger does.
class SVCameraFloatingJoystick final : public FloatingJoystick {
public:
    float rest_wait_time = 0.05f;

    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    // None while it rests.
    std::optional<float> current_rest_time;
    // When the finger was last seen to move.
    double last_drag_time = 0;
};

}
