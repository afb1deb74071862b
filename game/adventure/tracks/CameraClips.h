#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Base of clips that move a camera. During its blend-in, a clip moves the camera from the previous clip's
// values to its own, where the camera then stays. If no camera is bound to the track, the clip moves the
// story's "AdvFieldCamera".
class AdvCameraClip : public AdvPlayableClip_Base {
protected:
    // `part` is the progress of the blend from the previous clip, from 0 to 1.
    virtual void Show(SceneObject& camera, float part) const = 0;
    // Blends a value of the previous clip with this clip's value, if the previous clip is of the same class.
    template <class Clip, class Value> Value Mixed(Value Clip::* value, float part) const {
        const Value own = static_cast<const Clip*>(this)->*value;
        const auto* before = BeforeAs<Clip>();
        return before ? glm::mix(before->*value, own, part) : own;
    }

    void ShowAt(SceneObject& camera, float time) const;

private:
    friend class AdvPlayableClip_CameraPos;
    void OnStep(const Ref<Object>& target, float time) final;
};

// Sets the camera's position, target and field of view.
class AdvPlayableClip_Camera final : public AdvCameraClip {
public:
    // Without a position the camera only turns.
    std::optional<glm::vec3> Postion;
    glm::vec3 lookAt = {0, 0, 1};
    // In degrees. Used only if a camera is bound to the track.
    float fieldOfView = 40;

private:
    void Show(SceneObject& camera, float part) const override;
};

class AdvPlayableClip_CameraPos final : public AdvCameraClip {
public:
    glm::vec3 Postion = {0, 0, 0};

private:
    void Show(SceneObject& camera, float part) const override;
};

// Sets the camera's rotation, as Euler angles in degrees.
class AdvPlayableClip_CameraAngle final : public AdvCameraClip {
public:
    glm::vec3 Angle = {0, 0, 0};

private:
    void Show(SceneObject& camera, float part) const override;
};

class AdvPlayableClip_CameraTransform final : public AdvCameraClip {
public:
    glm::vec3 Postion = {0, 0, 0}, Angle = {0, 0, 0};

private:
    void Show(SceneObject& camera, float part) const override;
};

}
