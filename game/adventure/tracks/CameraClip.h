#pragma once

#include "engine/render/Camera.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Where a camera stands, and what it looks at. It comes there from where the clip before it has led, in the
// time of its blend.
class AdvPlayableClip_Camera final : public AdvPlayableClip_On<SequenceTrack, Camera> {
public:
    glm::vec3 Postion = {0, 0, 0}, lookAt = {0, 0, 1};
    // In degrees.
    float fieldOfView = 40;

protected:
    void Step(Camera& camera, float time) override {
        const auto* before = BeforeAs<AdvPlayableClip_Camera>();
        const auto& from = before ? *before : *this;
        const float part = glm::smoothstep(0.0f, 1.0f, Blend(time));
        const glm::vec3 eye = glm::mix(from.Postion, Postion, part);
        camera.transform().SetLocalPosition(eye);
        camera.transform().SetLocalRotation(LookRotation(glm::mix(from.lookAt, lookAt, part) - eye));
        camera.fieldOfView = glm::mix(from.fieldOfView, fieldOfView, part);
    }
};

}
