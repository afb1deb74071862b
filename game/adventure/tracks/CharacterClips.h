#pragma once

#include "engine/animation/AnimationGraph.h"
#include "engine/assets/AssetRef.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Where a character stands. It comes there from where the clip before it has led, in the time of its blend.
class AdvPlayableClip_CharacterPosition final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    glm::vec3 position = {0, 0, 0};

protected:
    void Step(SceneObject& character, float time) override;
};

// How he is turned, in degrees; the same way.
class AdvPlayableClip_CharacterAngle final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    glm::vec3 angle = {0, 0, 0};

protected:
    void Step(SceneObject& character, float time) override;
};

// How he moves. What he did before fades away in the time of its blend.
class AdvPlayableClip_CharacterAnimation final : public AdvPlayableClip_On<AdvTrackAssetObject, Animator> {
public:
    AssetRef<AnimationClip> animationClip;

protected:
    void Begin(Animator& animator) override;
    void Step(Animator& animator, float time) override;

private:
    std::shared_ptr<ClipNode> motion;
    std::shared_ptr<LayerMixerNode> mixer;
};

}
