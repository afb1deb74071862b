#pragma once

#include "engine/animation/AnimationGraph.h"
#include "game/adventure/engine/ScriptCharaModelInfo.h"

namespace solvane {

class PawnObject;

// A character that takes part in a story: either a character that was created for the story (see
// AdventurePresetItemGroup), or a character of the field.
class AdventureActor final : public Object {
public:
    using eBindType = ScriptCharaModelInfo::eBindType;

    AdventureActor(eBindType in_bind, int in_id, SceneObject& in_body);

    const eBindType bindCharacter;
    const int modelID;
    const Ref<SceneObject> body;

    // Whether the character stands on a stage in front of a background picture. Its position and rotation are
    // relative to the stage then, and otherwise in world space.
    bool is2dRender = false;
    // Moves the character onto `stage`, or back to the field if `stage` is null. Restores the position
    // that the character last had there.
    void MoveToStageOrField(SceneObject* stage);
    // Whether MoveToStageOrField can bring the character back to an earlier position.
    bool CanReturn() const { return return_position.has_value(); }
    glm::vec3 Position() const;
    glm::quat Rotation() const;
    void Place(glm::vec3 position, glm::quat rotation) const;

    // Null before the character's model is loaded.
    Ref<Animator> GetAnimator() const;
    // Shows the character walking or running at this speed, in metres per second; 0 to stand.
    void SetSpeed(float speed) const;
    void SetParameter(const ScriptCharaModelInfo::AnimationInfo& info) const;
    // Plays the motions one after the other. The last one stays until StopMotions or the next PlayMotions.
    void PlayMotions(std::vector<ScriptCharaModelInfo::AttachAnimation> motions);
    // Returns to the character's own motions for walking and standing.
    void StopMotions();
    // With null the character looks straight ahead.
    void LookAt(Ref<SceneObject> target) const;

    // Ends the character's part in the story. If `pawn` is set, the character returns to its former position.
    void GiveBack();

private:
    Task<> Play(std::vector<ScriptCharaModelInfo::AttachAnimation> motions);

    struct Standing {
        glm::vec3 position = {0, 0, 0};
        glm::quat rotation = {1, 0, 0, 0};
    };
    // The character's position before the last MoveToStageOrField. The next call restores this position.
    std::optional<Standing> return_position;

    // The character's pawn in the field. Null if the character was created for the story, and for NPCs of the
    // field, which aren't pawns.
    const Ref<PawnObject> pawn;
    const Ref<SceneObject> parent;
    const glm::vec3 position;
    const glm::quat rotation;
    const bool was_active;
    const std::shared_ptr<AnimationNode> own_motions;
    LatestRequest motion_request;
};

}
