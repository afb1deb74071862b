#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// A finger or the mouse in this frame. Positions are in pixels from the screen's upper left corner.
struct Pointer {
    // The id of the mouse. All other ids belong to fingers.
    static constexpr int mouse = -1;

    int id = 0;
    glm::vec2 position = {0, 0};
    bool pressed = false;
    float scroll = 0;
};

struct PointerEvent {
    // In OnEndDrag, `delta` is the pointer's speed multiplied by this number of seconds.
    static constexpr float endSeconds = 1.0f / 30;

    int id;
    glm::vec2 position;
    // The pointer's movement since the last frame. In OnEndDrag, `delta` is the pointer's speed multiplied by
    // `endSeconds` instead.
    glm::vec2 delta;
    glm::vec2 pressPosition;
    float scroll = 0;
};

// Behaviours derive from these interfaces to receive events. An event is sent to the object that was hit or,
// if it has no handler for the event, to its nearest parent that has one. OnPointerEnter and OnPointerExit
// are sent to the object that was hit and to all its parents.
struct PointerEnterHandler {
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
};
struct PointerExitHandler {
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};
struct PointerDownHandler {
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};
struct PointerUpHandler {
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct PointerClickHandler {
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};
// Called when the pointer goes down at a position where a drag may begin.
struct PossibleDragHandler {
    virtual void OnPossibleDrag(const PointerEvent& event) = 0;
};
struct BeginDragHandler {
    virtual void OnBeginDrag(const PointerEvent& event) = 0;
};
struct DragHandler {
    virtual void OnDrag(const PointerEvent& event) = 0;
};
struct EndDragHandler {
    virtual void OnEndDrag(const PointerEvent& event) = 0;
};
struct ScrollHandler {
    virtual void OnScroll(const PointerEvent& event) = 0;
};
struct SelectHandler {
    virtual void OnSelect() = 0;
};
struct DeselectHandler {
    virtual void OnDeselect() = 0;
};
struct SubmitHandler {
    virtual void OnSubmit() = 0;
};

// Sends the events of all pointers. The input service calls this once a frame.
void HandlePointers(std::span<const Pointer> pointers);

// The focus: the control that the keyboard and the gamepad act on.
class Selection {
public:
    static SceneObject* Current();
    static void Select(SceneObject* object);
    // Moves the focus to the nearest control in a direction (y upwards).
    static void Move(glm::vec2 direction);
    static void Submit();
};

}
