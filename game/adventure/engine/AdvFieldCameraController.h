#pragma once

#include "engine/animation/Pose.h"
#include "game/adventure/engine/ScriptCameraInfo.h"

namespace solvane {

// Where one of the story's cameras stands. The camera hangs below it, and there a clip moves it and a shake
// shakes it, so that each can end without a trace.
class AdvFieldCameraController final : public Behaviour {
public:
    // Whatever the last record began is over.
    void Execute(std::shared_ptr<const ScriptCameraInfo> in_record);
    void PlayableUpdate(float in_delta_time);
    // It stands where the record leaves it, and still. Its clip plays on.
    void Finish();
    // Its last view holds until another one comes, or a record places the camera. None stops it.
    void PlayAnimation(ClipRef in_clip);
    void SkipAnimation();

private:
    void ExecuteMove();
    void ExecuteShake();
    void Show();

    // None once all of it has happened.
    std::shared_ptr<const ScriptCameraInfo> record;
    // Since it began.
    float time = 0;
    glm::vec3 moveStartPosition = {0, 0, 0};
    // In frames, below 0 when it is over.
    int currentShakeTime = -1;
    glm::vec3 shakeVolume = {0, 0, 0};

    ClipRef clip;
    std::optional<Rig> rig;
    Pose pose;
    float clip_time = 0;
};

}
