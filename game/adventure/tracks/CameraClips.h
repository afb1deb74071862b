#pragma once

#include "game/adventure/engine/ScriptCameraInfo.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Moves or turns the story's camera, from what the clip before it showed in the time in which they overlap.
// Afterwards it stays as it is.
class AdvCameraClip : public AdvPlayableClip_Base {
protected:
    // `part` is how far this clip has taken over.
    virtual void Show(Transform& camera, float part) const = 0;
    // A value of this clip and of the one before it, if that has it too.
    template <class Clip> glm::vec3 Mixed(glm::vec3 Clip::* value, float part) const {
        const glm::vec3 own = static_cast<const Clip*>(this)->*value;
        const auto* before = BeforeAs<Clip>();
        return before ? glm::mix(before->*value, own, part) : own;
    }

private:
    void OnStep(const Ref<Object>& target, float time) final;
};

// Where the camera stands.
class AdvPlayableClip_CameraPos final : public AdvCameraClip {
public:
    glm::vec3 Postion = {0, 0, 0};

private:
    void Show(Transform& camera, float part) const override;
};

// How it is turned, in degrees.
class AdvPlayableClip_CameraAngle final : public AdvCameraClip {
public:
    glm::vec3 Angle = {0, 0, 0};

private:
    void Show(Transform& camera, float part) const override;
};

class AdvPlayableClip_CameraTransform final : public AdvCameraClip {
public:
    glm::vec3 Postion = {0, 0, 0}, Angle = {0, 0, 0};

private:
    void Show(Transform& camera, float part) const override;
};

// What it looks at, wherever it stands: its track comes behind that of the place.
class AdvPlayableClip_Camera final : public AdvCameraClip {
public:
    ScriptCameraInfo::TargetParam lookAt;

private:
    void Show(Transform& camera, float part) const override;
};

}
