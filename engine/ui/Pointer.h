#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// A finger or the mouse, as the input service sees it in this frame. Places are pixels from the upper left
// corner.
struct Pointer {
    // The id of the mouse; all others are fingers.
    static constexpr int mouse = -1;

    int id = 0;
    glm::vec2 position = {0, 0};
    bool pressed = false;
    float scroll = 0;
};

struct PointerEvent {
    // The time that `delta` stands for when a drag ends.
    static constexpr float endSeconds = 1.0f / 30;

    int id;
    glm::vec2 position;
    // The distance since the last frame. When a drag ends: what the pointer covers in `endSeconds` at the
    // speed that it had.
    glm::vec2 delta;
    // Where the pointer went down.
    glm::vec2 pressPosition;
    float scroll = 0;
};

// A behaviour that derives from one of these hears of it. An event goes to the nearest object, from the one
// that was hit upwards, that has a handler for it.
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
// The pointer went down where a drag may begin.
struct MayDragHandler {
    virtual void OnMayDrag(const PointerEvent& event) = 0;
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

// Turns pointers into events; the input service calls it once a frame with every pointer there is.
void HandlePointers(std::span<const Pointer> pointers);

// The control that the keyboard or gamepad works on.
class Selection {
public:
    static SceneObject* Current();
    static void Select(SceneObject* object);
    // To the nearest control in that direction (y upwards).
    static void Move(glm::vec2 direction);
    static void Submit();
};

}
