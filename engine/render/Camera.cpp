/*
 * Keeps the list of enabled cameras and their events, and converts between world positions and
 * pixels of the picture that a camera draws into. The conversions build on each other: Part gives
 * the viewport as fractions, Area turns them into pixels, and Aspect, Projection and the screen
 * methods derive from Area.
 */
#include "engine/render/Camera.h"

#include "engine/core/RunLocal.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Transform.h"

#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>

namespace engine {
namespace {

struct Cameras {
    std::vector<Camera*> all;
    Event<> beforeFrame;
    Event<Camera&> beforeRender;
    Event<Camera&> afterRender;
};

RunLocal<Cameras> cameras;

}

const std::vector<Camera*>& Camera::All() { return cameras->all; }
Event<>& Camera::BeforeFrame() { return cameras->beforeFrame; }
Event<Camera&>& Camera::BeforeRender() { return cameras->beforeRender; }
Event<Camera&>& Camera::AfterRender() { return cameras->afterRender; }
void Camera::OnEnable() { cameras->all.push_back(this); }
void Camera::OnDisable() { std::erase(cameras->all, this); }

// An overlay viewport is scaled and moved into that of its base: {0, 0, 0.5, 0.5} within {0.5, 0,
// 0.5, 1} gives {0.5, 0, 0.25, 0.5}.
glm::vec4 Camera::Part() const {
    const Camera* base = BaseCamera();
    if (!base) return viewport;
    const glm::vec2 size = {base->viewport.z, base->viewport.w};
    return viewport * glm::vec4(size, size) + glm::vec4(base->viewport.x, base->viewport.y, 0, 0);
}

void Camera::CopyLayersAndBackground(const Camera& other) {
    layers = other.layers;
    background = other.background;
    postProcessing = other.postProcessing;
}

glm::vec4 Camera::Area() const {
    const Picture* picture = TargetPicture();
    const glm::vec2 size = picture ? picture->Size() : GraphicsDevice::Size();
    const glm::vec4 part = Part();
    // Viewports count upward from the lower edge, pixels downward from the upper one: with y 0 and
    // height 0.25, the area in a picture 400 pixels high starts at 300.
    return glm::vec4(part.x, 1 - part.y - part.w, part.z, part.w) * glm::vec4(size, size);
}

float Camera::Aspect() const {
    glm::vec4 area = Area();
    return area.w > 0 ? area.z / area.w : 1;
}

glm::mat4 Camera::View() const {
    return glm::mat4_cast(glm::inverse(transform().Rotation())) *
           glm::translate(glm::mat4(1), -transform().Position());
}

glm::mat4 Camera::Projection() const {
    // An area without width has the aspect 0, by which the perspective matrix would divide.
    float aspect = std::max(Aspect(), 0.001f);
    if (!orthographic) return glm::perspectiveLH_NO(glm::radians(fieldOfView), aspect, nearPlane, farPlane);
    float width = orthographicSize * aspect;
    return glm::orthoLH_NO(-width, width, -orthographicSize, orthographicSize, nearPlane, farPlane);
}

glm::vec3 Camera::WorldToScreen(glm::vec3 point) const {
    glm::vec4 seen = View() * glm::vec4(point, 1);
    glm::vec4 clip = Projection() * seen;
    // For a point in the plane of a perspective camera, w is 0, hence the tiny substitute. The
    // negative factor turns y downward.
    glm::vec2 at = glm::vec2(clip) / (clip.w == 0 ? 1e-6f : clip.w) * glm::vec2(0.5f, -0.5f) + 0.5f;
    glm::vec4 area = Area();
    return {at * glm::vec2(area.z, area.w) + glm::vec2(area), seen.z};
}

glm::vec3 Camera::ScreenToWorld(glm::vec3 point) const {
    glm::vec4 area = Area();
    glm::vec2 at = (glm::vec2(point) - glm::vec2(area)) / glm::vec2(area.z, area.w);
    glm::mat4 projection = Projection();
    // Undo the scaling by the projection's diagonal. A perspective projection also divides by the
    // distance, so the next step multiplies by it.
    glm::vec2 seen = (at * 2.0f - 1.0f) * glm::vec2(1, -1) / glm::vec2(projection[0][0], projection[1][1]);
    if (!orthographic) seen *= point.z;
    return transform().Position() + transform().Rotation() * glm::vec3(seen, point.z);
}

Ray Camera::ScreenRay(glm::vec2 point) const {
    glm::vec3 from = ScreenToWorld({point, nearPlane});
    return {from, glm::normalize(ScreenToWorld({point, nearPlane + 1}) - from)};
}

}
