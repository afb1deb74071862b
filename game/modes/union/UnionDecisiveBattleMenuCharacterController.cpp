/*
 * Projects the chest bone's world position through the model's camera each frame and places a UI
 * image at that point of the picture.
 */
#include "game/modes/union/UnionDecisiveBattleMenuCharacterController.h"

#include "game/platform/CameraComponents.h"

namespace solvane {

// Keeps the mark for a beaten opponent on the chest of the opponent's model.
void UnionDecisiveBattleMenuCharacterController::OnFrame() {
    const auto animator = _parent->GetMotionPlayer() ? _parent->Model()->Get<Animator>() : nullptr;
    const SceneObject* breast = animator ? animator->GetBone(HumanBone::Chest) : nullptr;
    const Camera& camera = *_image->main_camera;
    _imageObject->SetActive(isDestroy_ && breast && camera.target);
    if (!_imageObject->ActiveSelf()) return;
    const glm::vec2 at =
        glm::vec2(camera.WorldToScreen(breast->transform.Position())) / glm::vec2(camera.target->Size());
    // The division above turns pixels into fractions of the target's size, and y is flipped: 0.25
    // becomes 0.75.
    Rect::Of(*_imageObject)->AnchorAt({at.x, 1 - at.y}, {0.5f, 0.5f}, {0, 0});
}

}
