#pragma once

#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Canvas;
class CanvasGroup;
class Graphic;
class LayoutElement;
class LayoutGroup;
class Mask;

// Where an interface object lies within its parent, in units of the canvas; y grows upwards. The anchors are
// fractions of the parent's area: when they coincide, `size` is the size and `position` places the pivot
// relative to them; when they are apart, the area between them grows by `size`. The object's Transform
// follows; its rotation and scale are free.
class Rect final : public Behaviour {
public:
    glm::vec2 anchorMin = {0.5f, 0.5f};
    glm::vec2 anchorMax = {0.5f, 0.5f};
    glm::vec2 pivot = {0.5f, 0.5f};
    glm::vec2 position = {0, 0};
    glm::vec2 size = {100, 100};

    glm::vec2 Area() const;
    // Chooses `size` so that the area becomes this.
    void SetArea(glm::vec2 area);
    // Covers the parent up to these distances from its left, top, right and bottom edge.
    Rect& Fill(float left = 0, float top = 0, float right = 0, float bottom = 0);
    Rect& At(glm::vec2 anchor, glm::vec2 pivot, glm::vec2 position);
    // Places a box that is measured from the parent's upper left corner, y downwards. Layout groups do so.
    void Place(const Box& box);

    // Brings layouts and transforms below up to date; canvases do so once a frame.
    void Arrange();
    // From this area's own coordinates (from its upper left corner, y downwards) to the screen's pixels, y
    // downwards.
    glm::mat3x2 ToScreen() const;
    // A point of the screen (pixels from the upper left corner) in this area's own coordinates.
    glm::vec2 FromScreen(glm::vec2 point) const;
    Canvas* canvas() const;

    static Rect* Of(const SceneObject& object);

private:
    friend class Canvas;
    friend class CanvasGroup;
    friend class CanvasWalk;
    friend class Graphic;
    friend class LayoutElement;
    friend class LayoutGroup;
    friend class Mask;
    friend std::optional<glm::vec2> ContentSize(Rect& rect, float width);
    friend glm::vec2 PreferredSize(Rect& rect, float width);

    void UpdateTransform();
    // The size apart from what a layout group made of it; 0 where it covers its parent.
    glm::vec2 OwnSize() const;

    glm::vec2 placed_ = {-1, -1};
    glm::vec2 sizeBefore_ = {0, 0};
    Canvas* ownCanvas_ = nullptr;
    // The object's other parts, while they are enabled.
    CanvasGroup* canvasGroup_ = nullptr;
    Graphic* graphic_ = nullptr;
    LayoutElement* element_ = nullptr;
    LayoutGroup* layout_ = nullptr;
    Mask* mask_ = nullptr;
};

}
