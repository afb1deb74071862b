/*
 * Turns pointer, keyboard and gamepad input into the states of controls and the position of
 * scrolled content. The pointer handlers of Control set flags, from which OnFrame derives one
 * state per frame and hands its tint to the graphic, which does the fading. Toggle and Slider
 * change their values through SetOn and SetValue, which update the visible parts before they raise
 * `changed`. ScrollView moves its content through SetOffset: drags call it directly, and
 * afterwards OnFrame goes on with the speed that OnEndDrag left behind.
 */
#include "engine/ui/Controls.h"

#include "engine/core/Time.h"

namespace engine {

// OnFrame calls this before it stores the first `shownTint_`, so a control that starts out not
// interactable gets its pale caption without a fade.
void Control::ShowCaption() {
    if (!caption || std::exchange(isPale_, !interactable) == !interactable) return;
    caption->CrossFade(Color(1, 1, 1, isPale_ ? 0.4f : 1), shownTint_ ? fadeSeconds : 0);
}

void Control::OnFrame() {
    ShowCaption();
    const bool isOff = !interactable || InteractivityOf(object()) == Interactivity::Off;
    // The order of the cases is their priority: a selected control looks pressed while it is held
    // down. `Held` isn't `Off`, so it leaves the look alone.
    const State state = isOff                               ? State::Disabled
                        : pressed_                          ? State::Pressed
                        : Selection::Current() == &object() ? State::Selected
                        : inside_                           ? State::Highlighted
                                                            : State::Normal;
    const Color tint = tints[size_t(state)];
    if (shownTint_ == tint) return;
    ShowTint(tint, shownTint_ ? fadeSeconds : 0);
    shownTint_ = tint;
}

void Control::ShowTint(Color tint, float seconds) {
    if (!target) target = object().Get<Graphic>();
    if (target) target->CrossFade(tint, seconds);
}

void Toggle::SetOn(bool on, bool notify) {
    if (group) {
        // With `notify`, the active toggle of a group can't be switched off unless `allowNone` is
        // set. Calls without `notify` can still do it.
        if (!on && group->activeToggle_ == this && !group->allowNone && notify) return;
        Ref<Toggle> before = group->activeToggle_;
        if (on) {
            // Must come before the previous toggle is switched off. Otherwise the nested call
            // would still find that toggle active and could return at the check above.
            group->activeToggle_ = this;
            if (before && !(before == this)) before->SetOn(false, true);
        } else if (before == this)
            group->activeToggle_ = nullptr;
    }
    bool different = on != on_;
    on_ = on;
    // Runs even if the value is unchanged, because OnEnable relies on it to make the mark match
    // `on_`.
    if (mark) mark->SetActive(on);
    if (different && notify) changed.Raise(on);
}

void Toggle::OnSubmit() {
    if (!IsUsable()) return;
    SetOn(!on_);
    clicked.Raise();
}

void Slider::SetValue(float value, bool notify) {
    // Limits are applied after rounding, so they win over `wholeNumbers`. The inner std::max keeps
    // the bounds valid if `highest` is below `lowest`; the value is then `lowest`.
    value = std::clamp(wholeNumbers ? std::round(value) : value, lowest, std::max(lowest, highest));
    bool different = value != value_;
    value_ = value;
    float part = highest > lowest ? (value - lowest) / (highest - lowest) : 0;
    if (fill) fill->anchorMax.x = part;
    // Moving both anchors together shifts the handle without stretching it.
    if (handle) handle->anchorMin.x = handle->anchorMax.x = part;
    if (different && notify) changed.Raise(value);
}

void Slider::Follow(glm::vec2 point) {
    if (!IsUsable()) return;
    Rect& rect = object().GetRequired<Rect>();
    float part = rect.FromScreen(point).x / std::max(rect.ActualSize().x, 1.0f);
    SetValue(lowest + std::clamp(part, 0.0f, 1.0f) * (highest - lowest));
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    Follow(event.position);
}

void Slider::OnDrag(const PointerEvent& event) { Follow(event.position); }

bool Slider::MoveInside(glm::vec2 direction) {
    if (std::abs(direction.x) < 0.5f) return false;
    const float before = value_;
    SetValue(value_ +
             std::copysign(wholeNumbers ? std::max(step, 1.0f) : step * (highest - lowest), direction.x));
    // At the end of the slider the value doesn't change, and the focus moves instead.
    return value_ != before;
}

glm::vec2 ScrollView::MaxOffset() const {
    if (!content) return {0, 0};
    glm::vec2 rest = content->ActualSize() - object().GetRequired<Rect>().ActualSize();
    // Content of 300 x 1000 in a view of 300 x 400 gives (0, 600) when scrolling vertically.
    // Content smaller than the view gives 0, not a negative offset.
    return glm::max(rest * glm::vec2(horizontal, vertical), glm::vec2(0));
}

void ScrollView::SetOffset(glm::vec2 offset) {
    // Doesn't clamp, because elastic content may go beyond its ends. Callers that need the limits
    // apply them first.
    if (offset == offset_ || !content) return;
    offset_ = offset;
    content->position = {-offset.x, offset.y};
    scrolled.Raise();
}

// With a view 400 high, a part from 500 to 600 raises an offset of 0 to 200 and lowers one of 550
// to 500. Offsets between 200 and 500 already show the part and stay.
void ScrollView::KeepInView(const Box& part) {
    const glm::vec2 view = object().GetRequired<Rect>().ActualSize();
    // If the part is larger than the view, show its beginning.
    SetOffset(glm::clamp(glm::min(glm::max(offset_, part.min + part.size - view), part.min), glm::vec2(0),
                         MaxOffset()));
}

glm::vec2 ScrollView::MovedBy(const PointerEvent& event) const {
    Rect& rect = object().GetRequired<Rect>();
    // Converting both ends of the movement turns screen pixels into units of the Rect. The sign is
    // reversed because the offset grows as the content moves left or up.
    const glm::vec2 moved = rect.FromScreen(event.position) - rect.FromScreen(event.position - event.delta);
    return -moved * glm::vec2(horizontal, vertical);
}

void ScrollView::OnDrag(const PointerEvent& event) {
    glm::vec2 to = offset_ + MovedBy(event);
    glm::vec2 inside = glm::clamp(to, glm::vec2(0), MaxOffset());
    // Beyond its ends, the content follows the pointer only half as fast.
    SetOffset(elastic ? offset_ + (to - offset_) *
                                      glm::mix(glm::vec2(1), glm::vec2(0.5f), glm::notEqual(to, inside))
                      : inside);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    dragging_ = false;
    speed_ = MovedBy(event) / PointerEvent::endSeconds;
}

void ScrollView::OnScroll(const PointerEvent& event) {
    // The wheel scrolls sideways only if `vertical` is off.
    glm::vec2 by = vertical ? glm::vec2(0, -event.scroll) : glm::vec2(-event.scroll, 0);
    SetOffset(glm::clamp(offset_ + by * 100.0f, glm::vec2(0), MaxOffset()));
}

void ScrollView::OnDisable() {
    dragging_ = false;
    Stop();
}

void ScrollView::OnFrame() {
    if (dragging_) return;
    float seconds = Time::UnscaledDelta();
    glm::vec2 inside = glm::clamp(offset_, glm::vec2(0), MaxOffset());
    glm::vec2 to = offset_;
    for (int axis = 0; axis < 2; ++axis) {
        if (offset_[axis] != inside[axis]) {
            speed_[axis] = 0;
            // Covers a fifth of the way back per frame at 60 frames per second. The cap of 1
            // prevents overshooting after a long frame.
            to[axis] += (inside[axis] - offset_[axis]) * std::min(12 * seconds, 1.0f);
            if (std::abs(to[axis] - inside[axis]) < 0.5f) to[axis] = inside[axis];
        } else {
            // A flick covers about its speed divided by `slowing`, which must not be 0: 2000 units
            // per second and 4 give 500 units.
            const float before = speed_[axis];
            speed_[axis] *= std::exp(-slowing * seconds);
            // Integrate the decreasing speed, so that the distance doesn't depend on the frame rate.
            to[axis] += (before - speed_[axis]) / slowing;
            if (std::abs(speed_[axis]) < 5) speed_[axis] = 0;
        }
    }
    SetOffset(elastic ? to : glm::clamp(to, glm::vec2(0), MaxOffset()));
}

}
