#pragma once

#include "engine/audio/LipSync.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// What sequences do to the field in which they play.
namespace solvane {

// Lets somebody's mouth follow what he says from now on, or stay as it is.
class CharacterLipEnable final : public AdvPlayableClip_On<SequenceTrack> {
public:
    bool active = true;

protected:
    void Step(SceneObject& who, float) override;
};

// Puts something with all its parts on another layer, which decides what cameras see of it.
class DemoLayerChange_Clip final : public AdvPlayableClip_On<SequenceTrack> {
public:
    int Layer = 0;

protected:
    void Begin(SceneObject& thing) override;
};

// Shows everything that the player could use there, or hides it.
class DemoTagClip_FieldObjectActive final : public AdvPlayableClip_Base {
public:
    using Track = SequenceTrack;
    bool active = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

// Slides something from one place to another.
class AdvPlayableFieldMoveBehaviour final : public AdvPlayableClip_On<SequenceTrack> {
public:
    glm::vec3 startPos = {0, 0, -5}, endPos = {0, 0, 0};

protected:
    void Step(SceneObject& thing, float time) override {
        thing.transform.SetLocalPosition(glm::mix(startPos, endPos, time / length));
    }
};

}
