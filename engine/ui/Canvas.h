#pragma once

#include "engine/ui/Rect.h"

namespace engine {

// The size for which screens are designed. Canvases are scaled to fit the real screen.
inline constexpr glm::vec2 designSize = {1920, 1080};

// Shows the interface objects that are children of its object. Canvases are drawn in ascending sorting order,
// equal ones in the order in which they were enabled.
class Canvas final : public Behaviour {
public:
    int sortingOrder = 0;

    // Whether the canvas has no parent canvas. Root canvases fill the screen.
    bool IsRoot() const;
    // Whether the canvas has its own place in the drawing order. A nested canvas with the sorting order 0 is
    // drawn as a part of its parent canvas.
    bool HasOwnPlace() const;
    float Scale() const;
    glm::vec2 LogicalSize() const;

    static const std::vector<Canvas*>& InOrder();

private:
    friend class Rect;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemove() override;
    void UpdateRoot();
    int64_t enableOrder_ = 0;
};

// Fades its object with all children, or disables all their controls.
class CanvasGroup final : public Behaviour {
public:
    float alpha = 1;
    bool interactable = true;
    // Whether pointers can hit the graphics of the object and its children.
    bool blocksPointers = true;
    // Disables the controls for a time without changing their look.
    bool held = false;
    // If set, CanvasGroups on parent objects can't disable the controls of this group.
    bool ignoresParentGroups = false;

private:
    void OnEnable() override;
    void OnDisable() override;
};

// Clips its children at the edges of its area. Pointers can't hit the children outside that area either.
class Mask final : public Behaviour {
    void OnEnable() override;
    void OnDisable() override;
};

// Whether the player can use an object's controls, according to the CanvasGroups on the object and its
// parents. `Held` and `Off` both disable the controls, but only `Off` makes them look disabled.
enum class Interactivity : uint8_t { Usable, Held, Off };
Interactivity InteractivityOf(const SceneObject& object);

// Returns the graphics under a point of the screen (in pixels from the upper left corner), the topmost first.
std::vector<Graphic*> HitsAt(glm::vec2 point);

// A graphic near a position on the screen. `point` is the graphic's nearest point to that position, and
// `distance` the distance between the two in pixels.
struct NearHit {
    Graphic* graphic;
    glm::vec2 point;
    float distance;
};
// Returns the graphics within `reach` pixels of `point`, the nearest first. Leaves out the graphic at `point`
// and all graphics behind that graphic.
std::vector<NearHit> HitsAround(glm::vec2 point, float reach);

}
