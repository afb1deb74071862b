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

// The place of an interface object within its parent, in units of the canvas; y grows upwards. The anchors
// are fractions of the parent's area. If they coincide, `size` is the object's size, and `position` is that
// of the pivot relative to the anchors. If they differ, the object covers the area between them, enlarged by
// `size`. Rect moves the object's Transform; rotation and scale can be set there.
class Rect final : public Behaviour {
public:
    glm::vec2 anchorMin = {0.5f, 0.5f};
    glm::vec2 anchorMax = {0.5f, 0.5f};
    glm::vec2 pivot = {0.5f, 0.5f};
    glm::vec2 position = {0, 0};
    glm::vec2 size = {100, 100};

    glm::vec2 ActualSize() const;
    // Changes `size` so that the object gets this width and height.
    void SetActualSize(glm::vec2 wanted);
    // Makes the object cover its parent, except for margins of these widths.
    Rect& Fill(float left = 0, float top = 0, float right = 0, float bottom = 0);
    Rect& AnchorAt(glm::vec2 anchor, glm::vec2 pivot, glm::vec2 position);
    // For layout groups: places the object in a box that is measured from the parent's upper left corner, y
    // downwards.
    void Place(const Box& box);

    // Updates transforms and layouts of the object and its active children. Canvases call this in every
    // frame.
    void Arrange();
    // Maps this area's own coordinates (from its upper left corner, y downwards) to pixels from the screen's
    // upper left corner.
    glm::mat3x2 ToScreen() const;
    // Converts a point of the screen (pixels from the upper left corner) to this area's own coordinates.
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
    // The size that the object had before a layout group changed it. 0 in directions in which it is stretched
    // with its parent.
    glm::vec2 OwnSize() const;

    glm::vec2 placedSize_ = {-1, -1};
    glm::vec2 sizeBeforePlace_ = {0, 0};
    Canvas* ownCanvas_ = nullptr;
    // Other components of the object. Null while they are disabled.
    CanvasGroup* canvasGroup_ = nullptr;
    Graphic* graphic_ = nullptr;
    LayoutElement* element_ = nullptr;
    LayoutGroup* layout_ = nullptr;
    Mask* mask_ = nullptr;
};

}
