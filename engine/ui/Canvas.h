#pragma once

#include "engine/ui/Rect.h"

namespace engine {

// The size that screens are designed for; they are scaled to fit.
inline constexpr glm::vec2 designSize = {1920, 1080};

// Shows the interface objects below it. Canvases are drawn in ascending sorting order, equal ones in the
// order in which they were enabled.
class Canvas final : public Behaviour {
public:
    int sortingOrder = 0;

    // Roots fill the screen. A canvas below another is drawn with it, unless it has an order of its own.
    bool IsRoot() const;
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
    int64_t enabledAs_ = 0;
};

// Fades everything below, or takes it out of the player's reach.
class CanvasGroup final : public Behaviour {
public:
    float alpha = 1;
    bool interactable = true;
    // Whether pointers hit what is below at all.
    bool blocksPointers = true;
    // What is below does nothing for now, but looks as before.
    bool held = false;
    // Groups above don't decide whether what is below can be used.
    bool apart = false;

private:
    void OnEnable() override;
    void OnDisable() override;
};

// Cuts off what its children show, and their hits, at the edges of its area.
class Mask final : public Behaviour {
    void OnEnable() override;
    void OnDisable() override;
};

// Whether every group above lets the player use the object.
enum class Usability : uint8_t { Usable, Held, Off };
Usability UsabilityOf(const SceneObject& object);

// The graphics under a point of the screen (pixels from the upper left corner), the topmost first.
std::vector<Graphic*> HitsAt(glm::vec2 point);

// A graphic beside a point of the screen, and the nearest point where it may be hit.
struct NearHit {
    Graphic* graphic;
    glm::vec2 point;
    float distance;
};
// The graphics within `reach` pixels of the point, the nearest first, without those that lie below the
// graphic under the point.
std::vector<NearHit> HitsAround(glm::vec2 point, float reach);

}
