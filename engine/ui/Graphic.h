#pragma once

#include "engine/ui/Rect.h"

namespace engine {

// Something to see; one an object.
class Graphic : public Behaviour {
public:
    Color color = {1, 1, 1, 1};
    // Whether pointers hit it.
    bool hittable = true;
    // Refuses hits at some points of the area, which are given in its own coordinates.
    std::function<bool(glm::vec2 point)> hitFilter;
    // Of its scale, what doesn't count for hits: something that gives way under a finger is still pressed.
    glm::vec2 hitScale = {1, 1};
    // How far beyond its edges pointers still hit it.
    float hitMargin = 0;

    Rect& rect() const { return rect_ ? *rect_ : object().Need<Rect>(); }
    // In the area's own coordinates: from its upper left corner, y downwards.
    virtual void Draw(DrawList& list, glm::vec2 area) = 0;
    // What its contents would like, when `width` is there; nothing when it takes any size.
    virtual std::optional<glm::vec2> Preferred(float width) { return std::nullopt; }
    bool IsHit(glm::vec2 screenPoint) const;
    // The point of the screen, within the area that is hit, that is nearest to this one.
    glm::vec2 NearestHit(glm::vec2 screenPoint) const;

    // Multiplies the colour, moving there over the time; controls tint what shows their state.
    virtual void CrossFade(Color tint, float seconds);
    Color Shown() const { return color * Tint(); }
    Color Tint() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    glm::vec2 Pivot() const;

    Rect* rect_ = nullptr;
    Color fromTint_ = {1, 1, 1, 1};
    Color toTint_ = {1, 1, 1, 1};
    double fadeBegin_ = 0;
    float fadeSeconds_ = 0;
};

// A piece of a picture. `border` (left, top, right, bottom, in pixels) keeps its size when the rest
// stretches. The outline is for those who need the shape: closed polygons, in pixels from the piece's middle,
// y upwards.
struct Sprite {
    using Outline = std::vector<std::vector<glm::vec2>>;

    std::shared_ptr<const Picture> picture;
    Box part = {{0, 0}, {1, 1}};
    glm::vec4 border = {0, 0, 0, 0};
    std::shared_ptr<const Outline> outline;

    explicit operator bool() const { return picture != nullptr; }
    glm::vec2 Size() const { return picture ? glm::vec2(picture->Size()) * part.size : glm::vec2(0); }
};

// How a picture of another shape than its area is drawn: distorted, whole, or without what is beyond the
// edges.
enum class PictureFit : uint8_t { Stretch, Whole, Cover };

enum class FillKind : uint8_t { Full, FromLeft, FromRight, FromBottom, FromTop, Clockwise };

// A picture, or without one a plain box with the look of `style`.
class Image final : public Graphic {
public:
    Sprite sprite;
    PictureFit fit = PictureFit::Stretch;
    // With `Cover`: the middle part of the picture that fills the area, as a share of it. What lies around it
    // only shows where the area has another shape.
    glm::vec2 core = {1, 1};
    FillKind fill = FillKind::Full;
    float fillAmount = 1;

    // Without a picture; the colour is multiplied with the graphic's.
    float radius = 0;
    float border = 0;
    std::optional<Color> bottomColor;
    Color shadow = {0, 0, 0, 0};
    float shadowBlur = 24;

    void Draw(DrawList& list, glm::vec2 area) override;
    void SetNativeSize();

private:
    void DrawSliced(DrawList& list, glm::vec2 area);
};

// Shapes of one's own.
class MeshGraphic : public Graphic {
public:
    std::shared_ptr<const Picture> picture;
    std::vector<DrawVertex> vertices;
    std::vector<uint16_t> indices;

    void Draw(DrawList& list, glm::vec2 area) override;
};

}
