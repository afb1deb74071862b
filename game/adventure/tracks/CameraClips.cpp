/*
 * Moves a camera from the previous clip's values to the clip's own. OnStep picks the camera,
 * ShowAt turns the time into a smoothed part from the blend, and the subclass's Show applies the
 * values for that part. Since Mixed accepts only a previous clip of the same class, a clip after
 * one of another class shows its own values at once.
 */
#include "game/adventure/tracks/CameraClips.h"

#include "engine/render/Camera.h"

namespace solvane {

// Climbs to the topmost object first, so the camera is found even if it isn't below the sequence.
static SceneObject* StoryCamera(const SceneObject& sequence) {
    const SceneObject* root = &sequence;
    while (root->Parent())
        root = root->Parent();
    return root->Find("AdvFieldCamera");
}

void AdvCameraClip::OnStep(const Ref<Object>& target, float time) {
    SceneObject* camera = target.As<SceneObject>().Get();
    if (!camera) camera = StoryCamera(sequence().object());
    if (camera) ShowAt(*camera, time);
}

void AdvCameraClip::ShowAt(SceneObject& camera, float time) const {
    Show(camera, glm::smoothstep(0.0f, 1.0f, Blend(time)));
}

void AdvPlayableClip_Camera::Show(SceneObject& camera, float part) const {
    const auto* before = BeforeAs<AdvPlayableClip_Camera>();
    // If the previous clip has no position to start from, the camera is at its own `Postion` from
    // the first step.
    if (Postion)
        camera.transform.SetLocalPosition(
            glm::mix(before && before->Postion ? *before->Postion : *Postion, *Postion, part));
    // The position must be set before this line, as the direction is measured from where the
    // camera now stands.
    camera.transform.SetLocalRotation(
        LookRotation(Mixed(&AdvPlayableClip_Camera::lookAt, part) - camera.transform.LocalPosition()));
    if (const auto lens = camera.Get<Camera>())
        lens->fieldOfView = Mixed(&AdvPlayableClip_Camera::fieldOfView, part);
}

void AdvPlayableClip_CameraPos::Show(SceneObject& camera, float part) const {
    camera.transform.SetLocalPosition(Mixed(&AdvPlayableClip_CameraPos::Postion, part));
    // A clip on another track may aim the camera at a point. The camera has moved, so aim it again.
    const float now = sequence().Elapsed();
    // This makes the result independent of the order of the tracks. Only clips without a `Postion`
    // are called, so they turn the camera but leave the position set above.
    for (const auto& track : sequence().Tracks())
        for (const auto& clip : track->Clips())
            if (const auto* aim = dynamic_cast<const AdvPlayableClip_Camera*>(clip.Get());
                aim && !aim->Postion && now >= aim->start && now <= aim->EndTime())
                aim->ShowAt(camera, now - aim->start);
}

void AdvPlayableClip_CameraAngle::Show(SceneObject& camera, float part) const {
    // The angles are mixed as plain numbers, so going from 350 to 10 passes through 180.
    camera.transform.SetLocalRotation(FromDegrees(Mixed(&AdvPlayableClip_CameraAngle::Angle, part)));
}

void AdvPlayableClip_CameraTransform::Show(SceneObject& camera, float part) const {
    camera.transform.SetLocalPosition(Mixed(&AdvPlayableClip_CameraTransform::Postion, part));
    camera.transform.SetLocalRotation(FromDegrees(Mixed(&AdvPlayableClip_CameraTransform::Angle, part)));
}

}
