#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"

namespace solvane {

class ARObjectController;

// What fingers and mouse do with somebody who stands before the camera's picture. It lies on the area over
// which they go: one finger turns him, or moves him while that is on, and two fingers or the wheel make him
// larger and smaller.
class ARCameraState final : public Behaviour, public ScrollHandler {
public:
    Ref<Camera> _object_camera;
    Ref<ARObjectController> _obj_parent;
    // He is so far before the camera, whose picture doesn't tell where the ground is.
    float _distance = 19;

    void SetCanMoveCharacter(bool can_move) { _canMoveCharacter = can_move; }
    bool CanMoveCharacter() const { return _canMoveCharacter; }
    // Where the last finger went down; the middle of the screen for who uses none.
    glm::vec2 ClickPosition() const;
    glm::vec3 PlaceAt(glm::vec2 point) const;
    // Of somebody who looks into the camera.
    float HeadingToCamera() const;

    // By a gamepad's stick, as long as it isn't in the middle: to the side it turns him, and up and down it
    // makes him larger and smaller.
    glm::vec2 _stick = {0, 0};

    void OnScroll(const PointerEvent& event) override { Scale(event.scroll * 180); }

protected:
    void OnFrame() override;

private:
    enum class Deed : uint8_t { None, Turn, Move };
    struct Press {
        glm::vec2 from;
        Deed deed = Deed::None;
        // Went down here, and not on a button.
        bool is_here = false;
        // His heading then, and how far the touched place was above his feet.
        float heading = 0, height = 0;
        // Between two fingers.
        std::optional<float> base_distance;
        std::vector<glm::vec2> last;
    };
    Press Begin(glm::vec2 point) const;
    bool IsOnCharacter(glm::vec2 point) const;
    void RotateByDragging(glm::vec2 point) const;
    void PinchOperation(const std::vector<glm::vec2>& touches);
    void FollowStick() const;
    // As two fingers do that are so many pixels farther apart than at first.
    void Scale(float pixels) const;

    std::optional<Press> press_;
    glm::vec2 _click_position = {0, 0};
    bool _canMoveCharacter = false;
};

// The camera before which he stands turns as the phone does, so that he keeps his place in the picture.
class ARCameraController final : public Behaviour {
protected:
    void OnStart() override { OnFrame(); }
    void OnFrame() override;
};

}
