/*
 * Implements the transitions and hit tests that graphics share, and the drawing of images and
 * meshes. Enabling a graphic registers it with the Rect on its object, whose size and screen
 * transform the hit tests use, so they need a graphic that has been enabled. Transitions need no
 * update per frame: CrossFade stores the start and the goal, and Tint computes the current value
 * whenever drawing asks for it. Image::Draw first fits the picture, then cuts it to the filled
 * part, and finally adds a box, a sliced sprite, a picture or a fan to the draw list.
 */
#include "engine/ui/Graphic.h"

#include "engine/core/Time.h"

#include <glm/trigonometric.hpp>

namespace engine {

void Graphic::OnEnable() {
    rect_ = Rect::Of(object());
    if (!rect_) throw Error("{} needs a Rect on the same object", DebugName());
    rect_->graphic_ = this;
}

void Graphic::OnDisable() {
    // Another graphic may have registered with the Rect in the meantime, and its entry must stay.
    if (rect_ && rect_->graphic_ == this) rect_->graphic_ = nullptr;
}

glm::vec2 Graphic::Pivot() const {
    // Rect::pivot counts y upwards, but points within the graphic count it downwards: for a size
    // of 200 x 100, the pivot (0.5, 1) becomes (100, 0).
    return rect_->ActualSize() * glm::vec2(rect_->pivot.x, 1 - rect_->pivot.y);
}

bool Graphic::IsHit(glm::vec2 screenPoint) const {
    // Undoes the press animation around the pivot. At a scale of 0.9, a finger 99 units beside the
    // pivot of the unscaled button is measured as 110, and 110 * 0.9 is 99 again.
    const glm::vec2 point = Pivot() + (rect_->FromScreen(screenPoint) - Pivot()) * pressScale;
    return Box{glm::vec2(-hitMargin), rect_->ActualSize() + 2 * hitMargin}.Contains(point) &&
           (!hitFilter || hitFilter(point));
}

glm::vec2 Graphic::NearestHit(glm::vec2 screenPoint) const {
    // Keep the point a little inside the graphic: points on the right and lower edges don't count as hits.
    const glm::vec2 edge = glm::min(glm::vec2(1), rect_->ActualSize() / 2.0f);
    const glm::vec2 point = Pivot() + (rect_->FromScreen(screenPoint) - Pivot()) * pressScale;
    // `edge` is at most half of the size, so the lower bound can't exceed the upper one even for
    // tiny graphics. The next line applies the press scale again, the reverse of the step above.
    const glm::vec2 nearest = glm::clamp(point, edge, rect_->ActualSize() - edge);
    return rect_->ToScreen() * glm::vec3(Pivot() + (nearest - Pivot()) / pressScale, 1);
}

void Graphic::CrossFade(Color tint, float seconds) {
    // Starts from the tint visible now, so a transition that interrupts another doesn't jump. This
    // must be read before the other fields change, because Tint() depends on them.
    fromTint_ = Tint();
    toTint_ = tint;
    fadeBegin_ = Time::UnscaledNow();
    fadeSeconds_ = seconds;
}

Color Graphic::Tint() const {
    // Without a duration the fade counts as finished, which also avoids a division by zero.
    float done = fadeSeconds_ > 0 ? float(Time::UnscaledNow() - fadeBegin_) / fadeSeconds_ : 1;
    return glm::mix(fromTint_, toTint_, std::clamp(done, 0.0f, 1.0f));
}

void Image::SetNativeSize() {
    if (sprite) rect().SetActualSize(sprite.Size());
}

void Image::DrawSliced(DrawList& list, glm::vec2 area) {
    const Color shown = TintedColor();
    glm::vec2 size = sprite.Size();
    const glm::vec4& b = sprite.border;
    // Shrinks the borders if they don't fit: two borders of 20 in a width of 30 are drawn 15 wide
    // each, with nothing between them. The picture coordinates below keep the full borders.
    float shrink = std::min({1.0f, area.x / std::max(b.x + b.z, 1.0f), area.y / std::max(b.y + b.w, 1.0f)});
    float xs[] = {0, b.x * shrink, area.x - b.z * shrink, area.x};
    float ys[] = {0, b.y * shrink, area.y - b.w * shrink, area.y};
    float us[] = {0, b.x / size.x, 1 - b.z / size.x, 1};
    float vs[] = {0, b.y / size.y, 1 - b.w / size.y, 1};
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x) {
            glm::vec2 low(us[x], vs[y]), high(us[x + 1], vs[y + 1]);
            list.AddPicture({{xs[x], ys[y]}, {xs[x + 1] - xs[x], ys[y + 1] - ys[y]}}, sprite.picture, shown,
                            {sprite.part.min + low * sprite.part.size, (high - low) * sprite.part.size});
        }
}

// Draws a gauge that fills clockwise, as a fan of triangles around the middle. With a border it is a ring.
static void AddFan(DrawList& list, const Image& image, const Box& box, const Box& seen, Color shown) {
    // The inner edge of the ring as a fraction of the outer one: a border of 10 in a box of 100 x
    // 100 gives 0.8. With 0, the inner points all meet in the middle.
    float hollow =
        !image.sprite && image.border > 0 ? 1 - 2 * image.border / std::min(box.size.x, box.size.y) : 0;
    std::vector<DrawVertex> fan;
    std::vector<uint16_t> indices;
    constexpr int steps = 64;
    int last = int(std::ceil(image.fillAmount * steps));
    for (int i = 0; i <= last; ++i) {
        // The last step ends exactly at the fill amount: 0.3 needs 20 steps, and the last one
        // stops at 19.2. Angle 0 points up.
        float angle = std::min(float(i) / steps, image.fillAmount) * 6.2831853f;
        glm::vec2 direction(std::sin(angle), -std::cos(angle));
        // Make the gauge round if the box has rounded corners. Otherwise the gauge fills the whole box, up to
        // its corners.
        float reach = image.radius > 0 ? 1 : 1 / std::max(std::abs(direction.x), std::abs(direction.y));
        glm::vec2 at = direction * reach * 0.5f;
        for (glm::vec2 end : {at * hollow, at})
            fan.push_back({box.Center() + end * box.size, seen.min + (end + 0.5f) * seen.size, shown});
        // Each step adds an inner and an outer point. Two triangles join them to the next pair, so
        // the last pair starts none.
        auto first = uint16_t(2 * i);
        if (i < last)
            for (int corner : {0, 1, 3, 0, 3, 2})
                indices.push_back(uint16_t(first + corner));
    }
    list.AddTriangles(fan, indices, image.sprite.picture);
}

// The filled part of a bar, as fractions of its size.
static Box FilledPart(FillKind fill, float amount) {
    switch (fill) {
    case FillKind::FromLeft:
        return {{0, 0}, {amount, 1}};
    case FillKind::FromRight:
        return {{1 - amount, 0}, {amount, 1}};
    case FillKind::FromTop:
        return {{0, 0}, {1, amount}};
    case FillKind::FromBottom:
        return {{0, 1 - amount}, {1, amount}};
    default:
        return {{0, 0}, {1, 1}};
    }
}

void Image::Draw(DrawList& list, glm::vec2 area) {
    Box box{{0, 0}, area};
    Color shown = TintedColor();
    if (shadow.a > 0)
        list.AddBox({box.min + glm::vec2(0, shadowBlur / 4), box.size},
                    {.color = Faded(shadow, shown.a), .radius = radius, .blur = shadowBlur});
    Box seen = sprite.part;
    if (fit != PictureFit::Stretch && sprite) {
        glm::vec2 scale = area / sprite.Size();
        if (fit == PictureFit::Whole) {
            glm::vec2 size = sprite.Size() * std::min(scale.x, scale.y);
            box = {(area - size) / 2.0f, size};
        } else {
            // For a picture of 200 x 100 in an area of 100 x 100, `scale` is (0.5, 1). With the
            // whole picture as `core`, the divisor is 1 and the middle half of the width is seen.
            // With a core of (0.25, 0.5), it is 2 and just the core is seen.
            const glm::vec2 inner = scale / core;
            seen.size *= scale / std::max({scale.x, scale.y, std::min(inner.x, inner.y)});
            seen.min += (sprite.part.size - seen.size) / 2.0f;
        }
    }
    if (fill == FillKind::Clockwise && fillAmount < 1) return AddFan(list, *this, box, seen, shown);
    // The same fractions cut the box and the seen section, so a growing bar uncovers the picture
    // instead of stretching it. Slicing covers the whole area and is therefore left to `Full`.
    const Box part = FilledPart(fill, std::clamp(fillAmount, 0.0f, 1.0f));
    box = {box.min + part.min * box.size, part.size * box.size};
    if (box.size.x <= 0 || box.size.y <= 0) return;
    if (!sprite) {
        std::optional<Color> bottom;
        // `shown` already contains the tint, so the bottom colour needs it too for both to fade
        // together.
        if (bottomColor) bottom = *bottomColor * Tint();
        list.AddBox(box, {.color = shown, .bottom = bottom, .radius = radius, .border = border});
    } else if (sprite.border != glm::vec4(0) && fill == FillKind::Full)
        DrawSliced(list, area);
    else
        list.AddPicture(box, sprite.picture, shown, {seen.min + part.min * seen.size, part.size * seen.size},
                        radius);
}

void MeshGraphic::Draw(DrawList& list, glm::vec2 area) {
    Color shown = TintedColor();
    // Tints a copy, as tinting `vertices` itself would add up from one drawing to the next. `area`
    // isn't used, so the vertices must already have their final size.
    std::vector<DrawVertex> tinted = vertices;
    for (DrawVertex& vertex : tinted)
        vertex.color *= shown;
    list.AddTriangles(tinted, indices, picture);
}

}
