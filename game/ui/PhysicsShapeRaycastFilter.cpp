#include "game/ui/PhysicsShapeRaycastFilter.h"

#include "engine/scene/SceneObject.h"

namespace solvane {

void PhysicsShapeRaycastFilter::OnCreate() {
    if (!_image) _image = &object().GetRequired<Image>();
    _image->hitFilter = [filter = Ref(this)](glm::vec2 point) {
        return !filter || !filter->Enabled() || filter->IsRaycastLocationValid(point);
    };
}

bool PhysicsShapeRaycastFilter::IsRaycastLocationValid(glm::vec2 point) const {
    const Sprite& sprite = _image->sprite;
    glm::vec2 area = _image->rect().ActualSize();
    if (!sprite.outline || area.x <= 0 || area.y <= 0) return false;
    glm::vec2 inSprite = (point / area - 0.5f) * sprite.Size() * glm::vec2(1, -1);
    return std::ranges::any_of(*sprite.outline,
                               [&](auto& polygon) { return IsInPolygon(polygon, inSprite); });
}

// Counts the edges that a ray from the point to the right crosses. If their number is odd, the point is
// inside. An edge counts if its lower end lies on the ray, but not if its upper end does, so that a corner
// counts once.
bool PhysicsShapeRaycastFilter::IsInPolygon(const std::vector<glm::vec2>& polygon, glm::vec2 point) {
    bool inside = false;
    for (size_t i = 0; i < polygon.size(); ++i) {
        glm::vec2 lower = polygon[i] - point, upper = polygon[(i + 1) % polygon.size()] - point;
        if (lower.y > upper.y) std::swap(lower, upper);
        if (upper.y > 0 && lower.y <= 0 && CrossProduct(lower, upper) > 0) inside = !inside;
    }
    return inside;
}

}
