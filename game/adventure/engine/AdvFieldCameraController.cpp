/*
 * Drives a story's camera in two layers. Execute and ExecuteMove place this object, while Show
 * rebuilds the child camera's local transform from the current clip and the shake offset.
 * PlayableUpdate advances both clocks, then the move and the shake, and calls Show last. The
 * record is dropped when both have ended, but the clip runs on independently.
 */
#include "game/adventure/engine/AdvFieldCameraController.h"

#include "engine/core/Random.h"

namespace solvane {

// The length of a shake in frames; -1 if the shake is disabled.
static int ShakeTime(const ScriptCameraInfo::CameraShake& shake) {
    if (!shake.enable) return -1;
    return shake.oneShake ? 5 : shake.executeTime * 60;
}

void AdvFieldCameraController::Execute(std::shared_ptr<const ScriptCameraInfo> in_record) {
    record = std::move(in_record);
    time = 0;
    const auto& way = record->cameraTranseform;
    if (!way.IgnoreStartTransform) {
        clip = nullptr;
        transform().SetLocalPosition(way.startTransform.pos);
        transform().SetRotation(FromDegrees(way.startTransform.angle));
    }
    if (record->lookAt.enable) transform().LookAt(record->lookAt.position);
    // Read only after the start transform has been applied, because the move is interpolated from
    // here.
    moveStartPosition = transform().LocalPosition();
    currentShakeTime = ShakeTime(record->cameraShake);
    shakeVolume = {0, 0, 0};
    Show();
}

void AdvFieldCameraController::PlayableUpdate(float in_delta_time) {
    time += in_delta_time;
    clip_time += in_delta_time;
    if (record) {
        const auto& way = record->cameraTranseform;
        // Tests the time before this step, so the step that passes the end still runs and lands
        // exactly on endPos. A move with an executeTime of 0 also gets its one step this way.
        const bool is_moving = way.moveEnable && time - in_delta_time <= way.move.executeTime;
        if (is_moving) ExecuteMove();
        ExecuteShake();
        if (!is_moving && currentShakeTime < 0) record = nullptr;
    }
    Show();
}

void AdvFieldCameraController::ExecuteMove() {
    const auto& move = record->cameraTranseform.move;
    const float part = time < move.executeTime ? time / move.executeTime : 1;
    transform().SetLocalPosition(glm::mix(moveStartPosition, move.endPos, part));
    if (record->lookAt.enable) transform().LookAt(record->lookAt.position);
}

void AdvFieldCameraController::ExecuteShake() {
    const auto& shake = record->cameraShake;
    if (currentShakeTime < 0) return;
    const int interval = shake.oneShake ? 2 : std::max(shake.shakeInterval, 1);
    // A new offset is drawn when the countdown reaches or passes a multiple of the interval,
    // whatever the frame rate. A single shake counting down from 5 with interval 2 changes at 4, 2
    // and 0, and keeps its offset in between.
    const int before = std::exchange(currentShakeTime, ShakeTime(shake) - int(std::lround(time * 60)));
    if (currentShakeTime < 0)
        shakeVolume = {0, 0, 0};
    else if ((before - 1) / interval * interval >= currentShakeTime)
        shakeVolume = {Random::Range(-shake.shakeSize.x, shake.shakeSize.x),
                       Random::Range(-shake.shakeSize.y, shake.shakeSize.y), 0};
}

void AdvFieldCameraController::Finish() {
    if (record && record->cameraTranseform.moveEnable) {
        time = record->cameraTranseform.move.executeTime;
        ExecuteMove();
    }
    record = nullptr;
    shakeVolume = {0, 0, 0};
    Show();
}

void AdvFieldCameraController::PlayAnimation(ClipPtr in_clip) {
    clip = std::move(in_clip);
    clip_time = 0;
    Show();
}

void AdvFieldCameraController::SkipAnimation() {
    if (clip && !clip->loop) clip_time = clip->length;
    Show();
}

void AdvFieldCameraController::Show() {
    Transform& camera = object().Children().at(0)->transform;
    // Start from zero each time, because the shake is added to the local position below and would
    // otherwise pile up when no clip overwrites it.
    camera.SetLocalPosition({0, 0, 0});
    camera.SetLocalRotation({1, 0, 0, 0});
    if (clip) {
        if (!rig) rig.emplace(object());
        rig->Sample(clip, clip_time, pose);
        rig->Apply(pose);
    }
    camera.SetLocalPosition(camera.LocalPosition() + shakeVolume);
}

}
