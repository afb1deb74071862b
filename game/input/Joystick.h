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

    // How far the handle can move from the centre, as a multiple of the background's radius.
    float handleRange = 1;
    // A fraction of the background's radius. If the finger is nearer to the centre than this, the axes are 0.
    float deadZone = 0;
    AxisOptions axisOptions = AxisOptions::Both;
    // Whether an axis only has the values -1, 0 and 1.
    bool snapX = false, snapY = false;
    Ref<Rect> background, handle;
    // Null if the stick doesn't recognise flicks.
    Ref<Flick> flick;

    float Horizontal() const { return snapX ? SnapFloat(input.x, AxisOptions::Horizontal) : input.x; }
    float Vertical() const { return snapY ? SnapFloat(input.y, AxisOptions::Vertical) : input.y; }
    glm::vec2 Direction() const { return {Horizontal(), Vertical()}; }
    // The pointer's position relative to the centre, as a fraction of the background's radius, at most 1
    // along each axis.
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
    // Returns the value for `background->position` that puts the background's centre at `point` on the
    // screen.
    glm::vec2 ScreenPointToAnchoredPosition(glm::vec2 point) const;

    // Multiplies the finger's distance from the middle, before the distance is limited to 1.
    float input_scale = 1;
    // True while the character guards. The stick then recognises flicks.
    bool is_flick_check = false;
    // Whether the stick recognises flicks even if the character doesn't guard.
    bool always_flick_check = false;

private:
    glm::vec2 FromMiddle(glm::vec2 point) const;
    float SnapFloat(float value, AxisOptions axis) const;

    glm::vec2 input = {0, 0};
};

// A stick that appears where the finger goes down, and reports its axes to the callbacks. While a finger
// pushes the stick, other touches on its area do nothing. A finger that only rests there, such as one that
// holds the phone, loses the stick to the first finger that moves. When that finger has been lifted, the
// resting one gets the stick back by moving, until another finger goes down.
class FloatingJoystick : public Joystick {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnStart() override;
    // Release the stick now, because a disabled stick isn't told when the finger is lifted.
    void OnDisable() override { LetGo(); }
    // Whether the stick reports no direction yet, because the touch may still become a flick. A stick with
    // `always_flick_check` doesn't wait, except for SVJoystick, which overrides this function.
    virtual bool WaitsForFlick() const { return !always_flick_check && ChecksFlicks() && flick->IsCheck(); }
    void Tell(glm::vec2 direction) const;
    bool Follows(const PointerEvent& event) const { return finger == event.id; }

private:
    void Take(const PointerEvent& event);
    // Gives the stick to a finger that moves, unless another finger pushes the stick.
    void TakeByMoving(const PointerEvent& event);
    bool IsPushed();
    void LetGo();
    // Converts a point of the screen to units of the canvas.
    glm::vec2 OnCanvas(glm::vec2 point) const { return object().GetRequired<Rect>().FromScreen(point); }

    // The finger that pressed the stick last. Kept when the stick is disabled, so that this finger can
    // continue its drag afterwards.
    int finger = 0;
    bool is_held = false;
    // Whether that finger took the stick by moving while no finger had it. This may be a slip of the hand
    // that holds the phone, so the next finger that goes down gets the stick.
    bool is_regained = false;
    // How far the fingers on the stick's area have moved since the stick was last taken, in pixels. Without
    // the fingers that went down while another one pushed the stick, as these never get it.
    std::map<int, glm::vec2> ways;
};

// The stick that moves the character. While the character guards, a flick is a dodge, so the stick reports no
// direction until the touch can no longer become a flick. Otherwise a character who dodges backwards would
// turn round first.
class SVJoystick final : public FloatingJoystick {
protected:
    bool WaitsForFlick() const override { return is_flick_check && flick && flick->IsCheck(); }
    void OnFrame() override;

private:
    // The result of WaitsForFlick in the previous frame.
    bool is_waiting = false;
};

// The stick that turns the camera. The centre of the stick moves to the finger after each drag event, so the
// axes tell how fast the finger moves.
class SVCameraFloatingJoystick final : public FloatingJoystick {
public:
    float rest_wait_time = 0.05f;

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    // Seconds until the finger counts as resting; empty while it rests.
    std::optional<float> current_rest_time;
    double last_drag_time = 0;
};

}
