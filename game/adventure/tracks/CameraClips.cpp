#include "game/adventure/tracks/CameraClips.h"

#include "engine/render/Camera.h"

namespace solvane {

static SceneObject* StoryCamera(const SceneObject& sequence) {
    const SceneObject* root = &sequence;
    while (root->Parent())
        root = root->Parent();
    return root->Find("AdvFieldCamera");
}

void AdvCameraClip::OnStep(const Ref<Object>& target, float time) {
    SceneObject* camera = target.As<SceneObject>().Get();
    if (!camera) camera = StoryCamera(sequence().object());
    if (camera) Show(*camera, glm::smoothstep(0.0f, 1.0f, Blend(time)));
}

void AdvPlayableClip_Camera::Show(SceneObject& camera, float part) const {
    const glm::vec3 eye = Mixed(&AdvPlayableClip_Camera::Postion, part);
    camera.transform.SetLocalPosition(eye);
    camera.transform.SetLocalRotation(LookRotation(Mixed(&AdvPlayableClip_Camera::lookAt, part) - eye));
    if (const auto lens = camera.Get<Camera>())
        lens->fieldOfView = Mixed(&AdvPlayableClip_Camera::fieldOfView, part);
}

void AdvPlayableClip_CameraPos::Show(SceneObject& camera, float part) const {
    camera.transform.SetLocalPosition(Mixed(&AdvPlayableClip_CameraPos::Postion, part));
}

void AdvPlayableClip_CameraAngle::Show(SceneObject& camera, float part) const {
    camera.transform.SetLocalRotation(FromDegrees(Mixed(&AdvPlayableClip_CameraAngle::Angle, part)));
}

void AdvPlayableClip_CameraTransform::Show(SceneObject& camera, float part) const {
    camera.transform.SetLocalPosition(Mixed(&AdvPlayableClip_CameraTransform::Postion, part));
    camera.transform.SetLocalRotation(FromDegrees(Mixed(&AdvPlayableClip_CameraTransform::Angle, part)));
}

}
