#include "game/input/Joystick.h"

#include "engine/core/Time.h"
#include "engine/render/GraphicsDevice.h"

namespace solvane {

void Joystick::OnStart() {
    if (!object().GetRequired<Rect>().canvas()) log::Error("The Joystick is not placed inside a canvas");
    background->pivot = {0.5f, 0.5f};
    handle->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0});
}

// The position of a point on the screen relative to the stick's centre, as a multiple of the background's
// radius. y points upwards.
glm::vec2 Joystick::FromMiddle(glm::vec2 point) const {
    glm::vec2 radius = background->ActualSize() / 2.0f;
    return (background->FromScreen(point) - radius) / radius * glm::vec2(1, -1);
}

void Joystick::OnDrag(const PointerEvent& event) {
    input = FromMiddle(event.position) * input_scale;
    if (axisOptions == AxisOptions::Horizontal) input.y = 0;
    if (axisOptions == AxisOptions::Vertical) input.x = 0;
    float magnitude = glm::length(input);
    HandleInput(magnitude, magnitude > 1e-5f ? input / magnitude : glm::vec2(0));
    handle->position = input * background->ActualSize() / 2.0f * std::abs(handleRange);
}

void Joystick::HandleInput(float magnitude, glm::vec2 normalised) {
    if (magnitude <= std::abs(deadZone))
        input = {0, 0};
    else if (magnitude > 1)
        input = normalised;
}

void Joystick::OnPointerUp(const PointerEvent&) {
    input = {0, 0};
    handle->position = {0, 0};
}

float Joystick::SnapFloat(float value, AxisOptions axis) const {
    if (value == 0) return 0;
    if (axisOptions == AxisOptions::Both) {
        // The angle from straight up, 0 to 180 degrees.
        float angle = glm::degrees(std::atan2(std::abs(input.x), input.y));
        if (axis == AxisOptions::Horizontal && (angle < 22.5f || angle > 157.5f)) return 0;
        if (axis == AxisOptions::Vertical && angle > 67.5f && angle < 112.5f) return 0;
    }
    return value > 0 ? 1 : -1;
}

glm::vec2 Joystick::GetVector(const PointerEvent& event) const {
    return glm::clamp(FromMiddle(event.position), glm::vec2(-1), glm::vec2(1));
}

void Joystick::FlickInitialize(const FlickAvoidData::Data* data) {
    if (!data) return;
    always_flick_check = data->always_flick_check;
    if (flick) flick->Initialize(*data);
}

glm::vec2 Joystick::ScreenPointToAnchoredPosition(glm::vec2 point) const {
    Rect& base = object().GetRequired<Rect>();
    glm::vec2 local = base.FromScreen(point), area = base.ActualSize();
    return glm::vec2(local.x, area.y - local.y) - background->anchorMax * area;
}

void FloatingJoystick::OnStart() {
    Joystick::OnStart();
    background->object().SetActive(false);
}

// A finger that rests on the screen slips a little. It must move farther than this to take the stick, and a
// finger that has the stick must move twice as far to keep it.
static float LongestSlip() { return float(GraphicsDevice::Size().y) / 40; }

bool FloatingJoystick::IsPushed() {
    return is_held && !is_regained && glm::length(ways[finger]) > 2 * LongestSlip();
}

void FloatingJoystick::OnPointerDown(const PointerEvent& event) {
    // A new finger can have the id of one that was lifted while the stick was disabled.
    ways.erase(event.id);
    if (IsPushed()) return;
    // The finger may have moved already, if it went down while the stick was hidden.
    ways[event.id] = event.position - event.pressPosition;
    if (!is_held || is_regained) Take(event);
}

void FloatingJoystick::Take(const PointerEvent& event) {
    finger = event.id;
    is_regained = false;
    const glm::vec2 way = glm::length(ways[finger]) > LongestSlip() ? ways[finger] : glm::vec2(0);
    background->position = ScreenPointToAnchoredPosition(event.position - way);
    background->object().SetActive(true);
    object().GetRequired<Rect>().Arrange();
    Joystick::OnPointerDown(event);
    // Do this after OnPointerDown, which calls OnDrag and so adds the event's movement.
    for (auto& [id, moved] : ways)
        moved = {0, 0};
    ways[finger] = way;
    if (ChecksFlicks()) flick->CheckStart(OnCanvas(event.position));
}

void FloatingJoystick::TakeByMoving(const PointerEvent& event) {
    const auto way = ways.find(event.id);
    if (way == ways.end() || IsPushed()) return;
    way->second += event.delta;
    if (glm::length(way->second) <= LongestSlip()) return;
    const bool was_free = !is_held;
    Take(event);
    is_regained = was_free;
}

void FloatingJoystick::OnDrag(const PointerEvent& event) {
    if (!Follows(event)) return TakeByMoving(event);
    ways[finger] += event.delta;
    // Show the stick again, because it may have been disabled since the finger went down.
    is_held = true;
    background->object().SetActive(true);
    Joystick::OnDrag(event);
    if (!WaitsForFlick()) Tell(Direction());
}

void FloatingJoystick::Tell(glm::vec2 direction) const {
    HorizontalAction(direction.x);
    VerticalAction(direction.y);
}

void FloatingJoystick::OnPointerUp(const PointerEvent& event) {
    ways.erase(event.id);
    if (!is_held || !Follows(event)) return;
    // Do this before LetGo hides the background, because GetVector measures positions relative to the
    // background.
    if (ChecksFlicks() && flick->CheckEnd(OnCanvas(event.position), true).first)
        FlickAction(GetVector(event));
    LetGo();
}

void FloatingJoystick::LetGo() {
    is_held = false;
    background->object().SetActive(false);
    Joystick::OnPointerUp({});
    Tell({0, 0});
}

// While the touch may still become a flick, the stick must not move the character. So this function reports 0
// when that time begins, and the stick's direction when that time ends. OnDrag can't do this alone, because a
// resting thumb causes no drag events.
void SVJoystick::OnFrame() {
    constexpr float middle = 0.05f;
    const bool was_waiting = std::exchange(is_waiting, WaitsForFlick());
    // Report nothing while the stick is at its centre: a 0 would stop a character that the player moves with
    // keys or a gamepad.
    if (is_waiting != was_waiting && glm::length(Direction()) > middle)
        Tell(is_waiting ? glm::vec2(0) : Direction());
}

// The camera turns only by the finger's further movement, so begin at the finger's present position.
void SVCameraFloatingJoystick::OnPointerDown(const PointerEvent& event) {
    PointerEvent begin = event;
    begin.pressPosition = event.position;
    FloatingJoystick::OnPointerDown(begin);
}

void SVCameraFloatingJoystick::OnDrag(const PointerEvent& event) {
    if (!Follows(event)) return FloatingJoystick::OnDrag(event);
    // The axes set the speed at which the camera turns, so divide the finger's movement by the time since the
    // last drag event. After a rest this time would be too long, so limit it to 1/30 second, or to the length
    // of the last frame if the frame took longer.
    constexpr float usual = 1.0f / 30;
    const double now = Time::UnscaledNow();
    const auto seconds = float(now - std::exchange(last_drag_time, now));
    input_scale = usual / std::clamp(seconds, 1e-3f, std::max(usual, Time::UnscaledDelta()));
    FloatingJoystick::OnDrag(event);
    background->position = ScreenPointToAnchoredPosition(event.position);
    object().GetRequired<Rect>().Arrange();
    current_rest_time = rest_wait_time;
}

void SVCameraFloatingJoystick::OnPointerUp(const PointerEvent& event) {
    FloatingJoystick::OnPointerUp(event);
    if (Follows(event)) current_rest_time.reset();
}

void SVCameraFloatingJoystick::OnFrame() {
    if (!current_rest_time) return;
    *current_rest_time -= Time::Delta();
    if (*current_rest_time > 0) return;
    current_rest_time.reset();
    Tell({0, 0});
}

}
