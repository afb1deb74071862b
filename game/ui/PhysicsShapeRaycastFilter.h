#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// Lets an image be hit only within the outline of its sprite. Without an outline it can't be hit at all.
class PhysicsShapeRaycastFilter final : public Behaviour {
public:
    // By default the Image of the same object.
    Ref<Image> _image;

    // The point is in the image's own coordinates, from its upper left corner.
    bool IsRaycastLocationValid(glm::vec2 point) const;
    static bool IsInPolygon(const std::vector<glm::vec2>& polygon, glm::vec2 point);
    static float CrossProduct(glm::vec2 u, glm::vec2 v) { return u.x * v.y - u.y * v.x; }

protected:
    void OnCreate() override;
};

}
