#pragma once

#include "engine/animation/AnimationGraph.h"
#include "game/adventure/engine/ScriptCharaModelInfo.h"

namespace solvane {

class PawnObject;

// Somebody who takes part in a story: a figure of its preset, or somebody of the field.
class AdventureActor final : public Object {
public:
    using eBindType = ScriptCharaModelInfo::eBindType;

    AdventureActor(eBindType in_bind, int in_id, SceneObject& in_body);

    const eBindType bindCharacter;
    const int modelID;
    const Ref<SceneObject> body;

    // Where it stands, in the world or on the stage before a picture, and how it is turned.
    bool is2dRender = false;
    // Onto that stage, or without one back into the world. It stands where it last stood there, if it did.
    void ChangeSide(SceneObject* stage);
    bool WasOnOtherSide() const { return other_side.has_value(); }
    glm::vec3 Position() const;
    glm::quat Rotation() const;
    void Place(glm::vec3 position, glm::quat rotation) const;

    // None before its model is there.
    Ref<Animator> GetAnimator() const;
    // How it walks, in metres a second.
    void SetSpeed(float speed) const;
    void SetParameter(const ScriptCharaModelInfo::AnimationInfo& info) const;
    // One motion after the other; the last goes on.
    void PlayMotions(std::vector<ScriptCharaModelInfo::AttachAnimation> motions);
    // Back to walking and standing.
    void StopMotions();
    // None to look ahead.
    void LookAt(Ref<SceneObject> target) const;

    // Somebody of the field stands again where the story found him.
    void GiveBack();

private:
    Task<> Play(std::vector<ScriptCharaModelInfo::AttachAnimation> motions);

    struct Standing {
        glm::vec3 position = {0, 0, 0};
        glm::quat rotation = {1, 0, 0, 0};
    };
    std::optional<Standing> other_side;

    // Of somebody of the field.
    const Ref<PawnObject> pawn;
    const Ref<SceneObject> parent;
    const glm::vec3 position;
    const glm::quat rotation;
    const bool was_active;
    const std::shared_ptr<AnimationNode> own_motions;
    Latest motion;
};

}
