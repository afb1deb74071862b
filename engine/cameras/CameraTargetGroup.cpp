/*
 * Measures how much room a group of objects takes up for a camera, either as a box or as a range
 * of angles. Both start from Spheres, which brings the members into the camera's space, where z
 * points along the view. Members whose object is gone are left out, and a group without objects
 * gives zeros.
 */
#include "engine/cameras/CameraTargetGroup.h"

namespace engine {

std::vector<glm::vec4> CameraTargetGroup::Spheres(glm::vec3 place, glm::quat rotation) const {
    std::vector<glm::vec4> spheres;
    for (const Member& member : members)
        if (member.object)
            spheres.emplace_back(glm::inverse(rotation) * (member.object->transform.Position() - place),
                                 member.radius);
    return spheres;
}

bool CameraTargetGroup::IsEmpty() const {
    return std::ranges::none_of(members, [](const Member& member) { return bool(member.object); });
}

CameraTargetGroup::Bounds CameraTargetGroup::Box(glm::vec3 place, glm::quat rotation) const {
    // Starts inside out, so that the first sphere sets both corners.
    Bounds bounds = {glm::vec3(std::numeric_limits<float>::max()),
                     glm::vec3(std::numeric_limits<float>::lowest())};
    for (glm::vec4 sphere : Spheres(place, rotation)) {
        bounds.lowest = glm::min(bounds.lowest, glm::vec3(sphere) - sphere.w);
        bounds.highest = glm::max(bounds.highest, glm::vec3(sphere) + sphere.w);
    }
    // Without this check, an empty group would return the inverted start values.
    return IsEmpty() ? Bounds() : bounds;
}

CameraTargetGroup::Angles CameraTargetGroup::AnglesFrom(glm::vec3 place, glm::quat rotation) const {
    if (IsEmpty()) return {};
    Angles angles = {glm::vec2(180), glm::vec2(-180), std::numeric_limits<float>::max(),
                     std::numeric_limits<float>::lowest()};
    for (glm::vec4 sphere : Spheres(place, rotation)) {
        const float distance = std::max(glm::length(glm::vec3(sphere)), 1e-4f);
        // A sphere of radius 0.5 seen from 1 m reaches 30 degrees to each side of its centre. When
        // the camera is inside the sphere, the ratio is held at 1, which gives 90 degrees, because
        // asin has no result above 1.
        const float half = std::asin(std::min(sphere.w / distance, 1.0f));
        const glm::vec2 middle = {std::atan2(sphere.y, std::hypot(sphere.x, sphere.z)),
                                  std::atan2(sphere.x, sphere.z)};
        angles.lowest = glm::min(angles.lowest, glm::degrees(middle - half));
        angles.highest = glm::max(angles.highest, glm::degrees(middle + half));
        // Measured along the view, not in a straight line to the member, so it is negative for a
        // sphere that reaches behind the camera.
        angles.nearest = std::min(angles.nearest, sphere.z - sphere.w);
        angles.farthest = std::max(angles.farthest, sphere.z + sphere.w);
    }
    return angles;
}

}
