#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Moves a camera from what the clip before it has led to, in the time of its blend, and leaves it there. That
// is the one that its track is bound to, or else the story's own.
class AdvCameraClip : public AdvPlayableClip_Base {
protected:
    // `part` is how far this clip has taken over.
    virtual void Show(SceneObject& camera, float part) const = 0;
    // A value of this clip and of the one before it, if that has it too.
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

// Where it stands, and what it looks at.
class AdvPlayableClip_Camera final : public AdvCameraClip {
public:
    // None to look from wherever it is.
    std::optional<glm::vec3> Postion;
    glm::vec3 lookAt = {0, 0, 1};
    // In degrees. The story's own keeps its lens.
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

// In degrees.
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
