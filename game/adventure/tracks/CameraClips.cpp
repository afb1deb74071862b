#include "game/adventure/tracks/CameraClips.h"

namespace solvane {

// The story's own, or that of the scene in which a sequence plays by itself.
static SceneObject* FindCamera(const SceneObject& sequence) {
    const SceneObject* root = &sequence;
    while (root->Parent())
        root = root->Parent();
    return root->Find("AdvFieldCamera");
}

void AdvCameraClip::OnStep(const Ref<Object>&, float time) {
    if (SceneObject* camera = FindCamera(sequence().object())) Show(camera->transform, Blended(time));
}

void AdvPlayableClip_CameraPos::Show(Transform& camera, float part) const {
    camera.SetLocalPosition(Mixed(&AdvPlayableClip_CameraPos::Postion, part));
}

void AdvPlayableClip_CameraAngle::Show(Transform& camera, float part) const {
    camera.SetLocalRotation(FromDegrees(Mixed(&AdvPlayableClip_CameraAngle::Angle, part)));
}

void AdvPlayableClip_CameraTransform::Show(Transform& camera, float part) const {
    camera.SetLocalPosition(Mixed(&AdvPlayableClip_CameraTransform::Postion, part));
    camera.SetLocalRotation(FromDegrees(Mixed(&AdvPlayableClip_CameraTransform::Angle, part)));
}

void AdvPlayableClip_Camera::Show(Transform& camera, float part) const {
    if (!lookAt.enable) return;
    const auto* before = BeforeAs<AdvPlayableClip_Camera>();
    const bool is_mixed = before && before->lookAt.enable;
    camera.LookAt(is_mixed ? glm::mix(before->lookAt.position, lookAt.position, part) : lookAt.position);
}

}
