#pragma once

#include "engine/animation/Pose.h"
#include "game/adventure/engine/ScriptCameraInfo.h"

namespace solvane {

// Moves a story's camera, which is a child of this object. Each ScriptCameraInfo (a command of the story's
// script) places and moves this object. Animation clips and shakes move the camera relative to this object.
class AdvFieldCameraController final : public Behaviour {
public:
    // Starts the camera move and the shake that `in_record` describes. Ends the previous move and shake.
    void Execute(std::shared_ptr<const ScriptCameraInfo> in_record);
    void PlayableUpdate(float in_delta_time);
    // Jumps to the end of the camera move, and stops the shake. A clip that PlayAnimation has started
    // continues to play.
    void Finish();
    // Plays a clip and holds the clip's last view, until another clip starts or Execute moves the camera to a
    // new start position. Null stops the clip.
    void PlayAnimation(ClipPtr in_clip);
    void SkipAnimation();

private:
    void ExecuteMove();
    void ExecuteShake();
    void Show();

    // Null once the record's move and shake have ended.
    std::shared_ptr<const ScriptCameraInfo> record;
    // Seconds since Execute started `record`.
    float time = 0;
    glm::vec3 moveStartPosition = {0, 0, 0};
    // Remaining frames of the shake; below 0 when the shake is over.
    int currentShakeTime = -1;
    glm::vec3 shakeVolume = {0, 0, 0};

    ClipPtr clip;
    std::optional<Rig> rig;
    Pose pose;
    float clip_time = 0;
};

}
