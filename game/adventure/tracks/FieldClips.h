#pragma once

#include "engine/audio/LipSync.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// Clips that change objects and characters in the field in which a sequence plays.
namespace solvane {

// Switches a character's lip sync on or off. The change remains after the clip.
class CharacterLipEnable final : public AdvPlayableClip_On<SequenceTrack> {
public:
    bool active = true;

protected:
    void Step(SceneObject& who, float) override;
};

// Moves an object and its children to another rendering layer, which decides which cameras see them.
class DemoLayerChange_Clip final : public AdvPlayableClip_On<SequenceTrack> {
public:
    int Layer = 0;

protected:
    void Begin(SceneObject& thing) override;
};

// Shows or hides all objects with FIELD_OBJECT_TAG, such as people to talk to.
class DemoTagClip_FieldObjectActive final : public AdvPlayableClip_Base {
public:
    using Track = SequenceTrack;
    bool active = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

// Moves an object evenly from one position to another.
class AdvPlayableFieldMoveBehaviour final : public AdvPlayableClip_On<SequenceTrack> {
public:
    glm::vec3 startPos = {0, 0, -5}, endPos = {0, 0, 0};

protected:
    void Step(SceneObject& thing, float time) override {
        thing.transform.SetLocalPosition(glm::mix(startPos, endPos, time / length));
    }
};

}
