/*
 * Turns touches, the mouse and a gamepad's stick into turning, moving and scaling of the
 * character, and turns the scene's camera with the phone. Each frame the stick is applied first,
 * then the touches. A press is recorded when the first finger lands, and its start values serve
 * until all fingers are lifted. Gestures only act once the character is created.
 */
#include "game/modes/ar/ARCameraState.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "game/modes/ar/ARObjectController.h"

namespace solvane {

// Exchanging two axes mirrors space and reverses the sense of a rotation. So y and z change places
// and the whole vector part changes its sign.
void ARCameraController::OnFrame() {
    const glm::quat held = Input::Attitude();
    transform().SetLocalRotation(glm::quat(held.w, -held.x, -held.z, -held.y));
}

glm::vec2 ARCameraState::ClickPosition() const {
    const std::string& device = Input::LastDevice();
    const bool has_pointer = device == "Mouse" || device == "Touchscreen";
    return has_pointer ? _click_position : glm::vec2(GraphicsDevice::Size()) / 2.0f;
}

glm::vec3 ARCameraState::PlaceAt(glm::vec2 point) const {
    return _object_camera->ScreenToWorld({point, _distance});
}

// Ignores tilt: 0 degrees is along +z and 90 is along +x.
static float HeadingOf(const Transform& transform) {
    const glm::vec3 ahead = transform.Rotation() * glm::vec3(0, 0, 1);
    return glm::degrees(std::atan2(ahead.x, ahead.z));
}

float ARCameraState::HeadingToCamera() const { return HeadingOf(_object_camera->transform()) + 180; }

void ARCameraState::OnFrame() {
    FollowStick();
    std::vector<glm::vec2> touches = Input::Touches();
    // The mouse acts like one finger.
    if (const auto mouse = Input::PressedPoint(); mouse && touches.empty()) touches = {*mouse};
    if (touches.empty()) return press_.reset();
    if (!press_) press_ = Begin(_click_position = touches[0]);
    if (touches == press_->last) return;
    if (_obj_parent->IsCreated() && press_->is_here)
        touches.size() == 1 ? RotateByDragging(touches[0]) : PinchOperation(touches);
    // Stored last, because PinchOperation compares with the previous frame's touches to notice a
    // second finger landing.
    press_->last = std::move(touches);
}

ARCameraState::Press ARCameraState::Begin(glm::vec2 point) const {
    Press press{.from = point};
    const auto hits = HitsAt(point);
    press.is_here = !hits.empty() && &hits.front()->object() == &object();
    press.heading = HeadingOf(_obj_parent->transform());
    // Keeping this height stops the character from jumping vertically when a drag begins.
    press.height = PlaceAt(point).y - _obj_parent->GetPosition().y;
    if (!IsOnCharacter(point))
        press.deed = Deed::Turn;
    else if (_canMoveCharacter)
        press.deed = Deed::Move;
    return press;
}

bool ARCameraState::IsOnCharacter(glm::vec2 point) const {
    if (!_obj_parent->IsCreated()) return false;
    const Ray ray = _object_camera->ScreenRay(point);
    const auto hit = Physics::RayCast(ray.origin, ray.direction, {.length = _object_camera->farPlane});
    return hit && hit->collider == _obj_parent->_body;
}

// Turns from the heading at the start of the press, so nothing adds up between frames. Dragging
// 100 pixels to the right gives that heading minus 40 degrees.
void ARCameraState::RotateByDragging(glm::vec2 point) const {
    constexpr float degrees_per_pixel = 0.4f;
    if (press_->deed == Deed::Turn)
        _obj_parent->Rotate(press_->heading + (press_->from.x - point.x) * degrees_per_pixel);
    if (press_->deed == Deed::Move) _obj_parent->MoveObject(PlaceAt(point) - glm::vec3(0, press_->height, 0));
}

void ARCameraState::PinchOperation(const std::vector<glm::vec2>& touches) {
    // After a pinch, the finger that is lifted last must not turn or move the character.
    press_->deed = Deed::None;
    const float distance = glm::distance(touches[0], touches[1]);
    constexpr float too_near = 0.001f;
    if (!press_->base_distance || press_->last.size() < 2)
        press_->base_distance = distance;
    else if (distance >= too_near && *press_->base_distance >= too_near)
        _obj_parent->Scaling(_obj_parent->GetScall(), distance, *press_->base_distance);
}

// Multiplying by the frame time makes the speed independent of the frame rate: a full push turns
// 120 degrees a second.
void ARCameraState::FollowStick() const {
    if (_stick == glm::vec2(0)) return;
    constexpr float degrees = 120, pixels = 1080;
    const glm::vec2 way = _stick * Time::Delta();
    if (_obj_parent->IsCreated()) _obj_parent->Rotate(HeadingOf(_obj_parent->transform()) - way.x * degrees);
    Scale(way.y * pixels);
}

// Scaling ignores negative distances, so the sign decides which argument gets the amount: -180
// becomes now = 0 and base = 180.
void ARCameraState::Scale(float pixels) const {
    if (_obj_parent->IsCreated() && pixels != 0)
        _obj_parent->Scaling(_obj_parent->GetScall(), std::max(pixels, 0.0f), std::max(-pixels, 0.0f));
}

}
