#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"

namespace solvane {

class ARObjectController;

// Handles touches and the mouse in the AR view. Dragging beside the character turns the character. Dragging
// the character itself moves the character if the move button is on. Two fingers or the mouse wheel scale the
// character. This behaviour belongs on the UI area that receives the touches.
class ARCameraState final : public Behaviour, public ScrollHandler {
public:
    Ref<Camera> _object_camera;
    Ref<ARObjectController> _obj_parent;
    // The character's distance from the camera. Always the same, because the AR view doesn't detect the
    // ground.
    float _distance = 19;

    void SetCanMoveCharacter(bool can_move) { _canMoveCharacter = can_move; }
    bool CanMoveCharacter() const { return _canMoveCharacter; }
    // Where the last press began, or the middle of the screen while the player uses a gamepad or keyboard.
    glm::vec2 ClickPosition() const;
    glm::vec3 PlaceAt(glm::vec2 point) const;
    // Returns the heading of a character that looks into the camera, in degrees.
    float HeadingToCamera() const;

    // The position of the gamepad's stick. Left and right turn the character, up and down scale it.
    glm::vec2 _stick = {0, 0};

    void OnScroll(const PointerEvent& event) override { Scale(event.scroll * 180); }

protected:
    void OnFrame() override;

private:
    enum class Deed : uint8_t { None, Turn, Move };
    struct Press {
        glm::vec2 from;
        Deed deed = Deed::None;
        // Whether the press began on this area, and not on a button.
        bool is_here = false;
        // When the press began: the character's heading, and the height of the touched point above its feet.
        float heading = 0, height = 0;
        // The distance between the two fingers when the pinch began, in pixels.
        std::optional<float> base_distance;
        std::vector<glm::vec2> last;
    };
    Press Begin(glm::vec2 point) const;
    bool IsOnCharacter(glm::vec2 point) const;
    void RotateByDragging(glm::vec2 point) const;
    void PinchOperation(const std::vector<glm::vec2>& touches);
    void FollowStick() const;
    // Scales the character as if two fingers had moved apart by this many pixels.
    void Scale(float pixels) const;

    std::optional<Press> press_;
    glm::vec2 _click_position = {0, 0};
    bool _canMoveCharacter = false;
};

// Turns the scene's camera as the player turns the phone, so that the character keeps its place in the
// picture of the phone's camera.
class ARCameraController final : public Behaviour {
protected:
    void OnStart() override { OnFrame(); }
    void OnFrame() override;
};

}
