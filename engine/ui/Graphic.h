#pragma once

#include "engine/ui/Rect.h"

namespace engine {

// The base class of everything visible in the interface. An object has at most one graphic.
class Graphic : public Behaviour {
public:
    Color color = {1, 1, 1, 1};
    bool hittable = true;
    // Returns false for points at which pointers shouldn't hit the graphic. `point` is measured from the
    // upper left corner of the graphic's Rect.
    std::function<bool(glm::vec2 point)> hitFilter;
    // The current scale of a button's press animation. Hit tests ignore this scale, so that a button that
    // shrinks under a finger can still be hit at its edges.
    glm::vec2 pressScale = {1, 1};
    // The distance beyond the graphic's edges at which pointers still hit it.
    float hitMargin = 0;

    Rect& rect() const { return rect_ ? *rect_ : object().GetRequired<Rect>(); }
    // Draws the graphic into an area of the size `area`. The origin is the area's upper left corner, and y
    // points downwards.
    virtual void Draw(DrawList& list, glm::vec2 area) = 0;
    // Returns the size that the contents need within `width`, or no value if the graphic fits any size.
    virtual std::optional<glm::vec2> Preferred(float width) { return std::nullopt; }
    bool IsHit(glm::vec2 screenPoint) const;
    // Returns the point within the graphic's area that is nearest to `screenPoint`, in pixels of the screen.
    glm::vec2 NearestHit(glm::vec2 screenPoint) const;

    // Multiplies the colour by a tint, with a transition. Controls use this to show their state.
    virtual void CrossFade(Color tint, float seconds);
    Color TintedColor() const { return color * Tint(); }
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

// A section of a picture. `border` (left, top, right, bottom, in pixels) keeps its size when the rest is
// stretched. `outline` may be null. It holds the visible shape as closed polygons, in pixels from the
// section's centre, y upwards.
struct Sprite {
    using Outline = std::vector<std::vector<glm::vec2>>;

    std::shared_ptr<const Picture> picture;
    Box part = {{0, 0}, {1, 1}};
    glm::vec4 border = {0, 0, 0, 0};
    std::shared_ptr<const Outline> outline;

    explicit operator bool() const { return picture != nullptr; }
    glm::vec2 Size() const { return picture ? glm::vec2(picture->Size()) * part.size : glm::vec2(0); }
};

// How a picture is drawn if its area has another aspect ratio: distorted, as a whole within the area, or
// filling the area and cropped at its edges.
enum class PictureFit : uint8_t { Stretch, Whole, Cover };

enum class FillKind : uint8_t { Full, FromLeft, FromRight, FromBottom, FromTop, Clockwise };

// Draws a sprite or, if there is none, a plain box.
class Image final : public Graphic {
public:
    Sprite sprite;
    PictureFit fit = PictureFit::Stretch;
    // For `Cover`: the size of the picture's important middle part, as a fraction of the whole picture. The
    // picture is drawn as large as possible without cropping this part, but always fills the area.
    glm::vec2 core = {1, 1};
    FillKind fill = FillKind::Full;
    float fillAmount = 1;

    // The look of the box that is drawn if `sprite` is empty. Sprites also get the shadow, and sprites
    // without Sprite::border also get `radius`.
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

class MeshGraphic : public Graphic {
public:
    std::shared_ptr<const Picture> picture;
    std::vector<DrawVertex> vertices;
    std::vector<uint16_t> indices;

    void Draw(DrawList& list, glm::vec2 area) override;
};

}
