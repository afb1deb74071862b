/*
 * Darkens its area except for a hole over the target, and takes pointer hits only outside that
 * hole. UpdateHole recomputes `hole`, which both the hit filter and Draw read, and has the mask
 * renewed when the target's sprite changes. An empty hole turns off the dimming and the hits
 * alike.
 */
#include "game/ui/GuardLayerImage.h"

#include "engine/render/DrawList.h"

namespace solvane {

void GuardLayerImage::OnEnable() {
    Graphic::OnEnable();
    // A filter that is already set is kept. Without a hole this one rejects every point, so
    // presses reach the controls below.
    if (!hitFilter) hitFilter = [this](glm::vec2 point) { return hole.size.x > 0 && !hole.Contains(point); };
}

void GuardLayerImage::SetTargetObject(Ref<SceneObject> target) {
    targetObject = std::move(target);
    if (IsActive()) UpdateHole();
}

// Updates the place and shape of the hole. Called in every frame, as `targetObject` may move.
void GuardLayerImage::UpdateHole() {
    const Rect* target = targetObject ? Rect::Of(*targetObject) : nullptr;
    hole = {};
    if (!target || !target->IsActive()) return;
    const glm::mat3x2 to_screen = target->ToScreen();
    const glm::vec2 first = rect().FromScreen(to_screen * glm::vec3(0, 0, 1)),
                    last = rect().FromScreen(to_screen * glm::vec3(target->ActualSize(), 1));
    // The corners may swap order between the coordinate systems, hence the minimum and the
    // absolute difference. Corners (10, 50) and (40, 20) with a margin of (5, 5) give the position
    // (5, 15) and the size (40, 40).
    hole = {glm::min(first, last) - margin, glm::abs(last - first) + 2.0f * margin};
    UpdateShape(*target);
}

// Returns a mask in the shape of the image. Draws the image for this: scaling the sprite to `area` would give
// a wrong shape, because the borders of some sprites don't stretch.
static std::shared_ptr<const Picture> Silhouette(Image& image, glm::vec2 area) {
    const auto drawn = Picture::Target(glm::max(glm::ivec2(glm::ceil(area)), 1));
    if (!drawn->Framebuffer()) return nullptr;
    DrawList list;
    image.Draw(list, area);
    list.Draw(*drawn);
    Pixels pixels = drawn->Read();
    const float opacity = std::max(image.TintedColor().a, 0.01f);
    // Dividing by the tint's opacity keeps a translucent image from giving a weak mask: alpha 128
    // at opacity 0.5 becomes 255. The lower limit of 0.01 above prevents a division by zero.
    for (size_t i = 0; i < pixels.bytes.size(); i += 4)
        pixels.bytes[i] = uint8_t(std::min(float(pixels.bytes[i + 3]) / opacity, 255.0f));
    return std::make_shared<Picture>(pixels);
}

void GuardLayerImage::UpdateShape(const Rect& target) {
    constexpr float usual = 16;
    const Ref<Image> image = target.object().Get<Image>();
    const bool is_shaped = image && image->sprite;
    radius_ = image && !is_shaped ? image->radius : usual;
    const auto picture = is_shaped ? image->sprite.picture : nullptr;
    const Box part = is_shaped ? image->sprite.part : Box();
    // This runs in every frame, so the mask is drawn again only for another picture or another
    // part of it.
    if (picture == picture_ && part.min == part_.min && part.size == part_.size) return;
    picture_ = picture;
    part_ = part;
    shape_ = is_shaped ? Silhouette(*image, target.ActualSize()) : nullptr;
}

void GuardLayerImage::Draw(DrawList& list, glm::vec2 area) {
    if (hole.size.x <= 0) return;
    const Color dark = TintedColor();
    if (!shape_) return list.AddBox(hole, {.color = dark, .radius = radius_, .outside = Box{{0, 0}, area}});
    const glm::vec2 low = hole.min, high = hole.Max();
    // The left and right bands take the full height, the other two only the width of the hole.
    // They must not overlap, or a translucent tint would look darker there. Bands without an area
    // are skipped, as when the hole reaches the edge.
    for (const Box& band : {Box{{0, 0}, {low.x, area.y}},
                            {{high.x, 0}, {area.x - high.x, area.y}},
                            {{low.x, 0}, {hole.size.x, low.y}},
                            {{low.x, high.y}, {hole.size.x, area.y - high.y}}})
        if (band.size.x > 0 && band.size.y > 0) list.AddBox(band, {.color = dark});
    constexpr float half = 0.5f;
    list.AddWipe(hole, shape_, dark, half);
}

}
