#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

namespace engine {

// The base class of buttons, sliders and other controls. Shows its state by tinting a graphic.
class Control : public Behaviour,
                public PointerEnterHandler,
                public PointerExitHandler,
                public PointerDownHandler,
                public PointerUpHandler,
                public SelectHandler,
                public DeselectHandler {
public:
    enum class State : uint8_t { Normal, Highlighted, Pressed, Selected, Disabled };

    bool interactable = true;
    // The graphic that is tinted. By default the object's own graphic.
    Ref<Graphic> target;
    // The text on the control; may be null. It is pale while `interactable` is false, but not while a
    // CanvasGroup disables the whole page.
    Ref<Graphic> caption;
    std::array<Color, 5> tints = {Color(1), Color(0.94f, 0.97f, 1, 1), Color(0.78f, 0.82f, 0.9f, 1),
                                  Color(0.94f, 0.97f, 1, 1), Color(0.6f, 0.6f, 0.6f, 0.6f)};
    float fadeSeconds = 0.1f;

    bool IsUsable() const { return interactable && InteractivityOf(object()) == Interactivity::Usable; }
    // Called when the player presses a direction on the keyboard or gamepad. Returns true if the control uses
    // the direction itself, as a slider does, and false if the focus should move.
    virtual bool MoveInside(glm::vec2 direction) { return false; }

    void OnPointerEnter(const PointerEvent&) override { inside_ = true; }
    void OnPointerExit(const PointerEvent&) override { inside_ = false; }
    void OnPointerDown(const PointerEvent&) override { pressed_ = true; }
    void OnPointerUp(const PointerEvent&) override { pressed_ = false; }
    void OnSelect() override {}
    void OnDeselect() override {}

protected:
    void OnFrame() override;
    void OnDisable() override { inside_ = pressed_ = false; }
    virtual void ShowTint(Color tint, float seconds);

private:
    void ShowCaption();

    // No value until the first frame.
    std::optional<Color> shownTint_;
    bool isPale_ = false;
    bool inside_ = false;
    bool pressed_ = false;
};

class Button : public Control, public PointerClickHandler, public SubmitHandler {
public:
    Event<> clicked;

    void OnPointerClick(const PointerEvent&) override { OnSubmit(); }
    void OnSubmit() override {
        if (IsUsable()) clicked.Raise();
    }
};

class ToggleGroup;

class Toggle : public Button {
public:
    Event<bool> changed;
    // Shown while the toggle is on.
    Ref<SceneObject> mark;
    Ref<ToggleGroup> group;

    bool IsOn() const { return on_; }
    void SetOn(bool on, bool notify = true);
    void OnSubmit() override;

protected:
    void OnEnable() override { SetOn(on_, false); }

private:
    bool on_ = false;
};

// A group of toggles of which at most one is on.
class ToggleGroup final : public Behaviour {
public:
    bool allowNone = false;

private:
    friend class Toggle;
    Ref<Toggle> activeToggle_;
};

class Slider final : public Control, public DragHandler {
public:
    float lowest = 0;
    float highest = 1;
    bool wholeNumbers = false;
    // How far an arrow key moves the slider, as a fraction of its range. With `wholeNumbers`, an arrow key
    // changes the value by `step` itself, and by at least 1.
    float step = 0.1f;
    // The filled bar, which is stretched, and the handle, which is moved, to show the value.
    Ref<Rect> fill;
    Ref<Rect> handle;
    Event<float> changed;

    float Value() const { return value_; }
    void SetValue(float value, bool notify = true);
    bool MoveInside(glm::vec2 direction) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

protected:
    void OnEnable() override { SetValue(value_, false); }

private:
    void Follow(glm::vec2 point);
    float value_ = 0;
};

// Scrolls its content within its own area. The content is anchored at the area's upper left corner, and the
// object should have a Mask.
class ScrollView final : public Behaviour,
                         public PossibleDragHandler,
                         public BeginDragHandler,
                         public DragHandler,
                         public EndDragHandler,
                         public ScrollHandler {
public:
    Ref<Rect> content;
    bool horizontal = false;
    bool vertical = true;
    // How quickly the content slows down after a flick, and whether it can be moved beyond its ends.
    float slowing = 4;
    bool elastic = true;
    Event<> scrolled;

    // How far the content has been scrolled from its start.
    glm::vec2 Offset() const { return offset_; }
    void SetOffset(glm::vec2 offset);
    glm::vec2 MaxOffset() const;
    void Stop() { speed_ = {0, 0}; }
    // Whether the content is still moving visibly after a flick.
    bool IsMoving() const { return glm::length(speed_) > movingAbove; }
    // Scrolls just far enough to show this part of the content.
    void KeepInView(const Box& part);
    // Scrolls by `by` without ending drags or flicks. Looping lists use this for invisible jumps by a
    // whole round of their items.
    void Shift(glm::vec2 by) { SetOffset(offset_ + by); }

    // Stop the moving list as soon as a finger touches it.
    void OnPossibleDrag(const PointerEvent&) override { Stop(); }
    void OnBeginDrag(const PointerEvent&) override { dragging_ = true; }
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    // The speed above which the content counts as moving, in units per second. A press on moving content only
    // stops the content, and doesn't reach the content's buttons.
    static constexpr float movingAbove = 60;

    glm::vec2 MovedBy(const PointerEvent& event) const;

    glm::vec2 offset_ = {0, 0};
    glm::vec2 speed_ = {0, 0};
    bool dragging_ = false;
};

}
