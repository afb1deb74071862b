#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/CharacterMove.h"
#include "game/adventure/player/StoryPart.h"
#include "game/world/FieldObject.h"

namespace solvane {

// The characters of a story. A character takes part from the first block that mentions the character until
// the script ends.
class AdventureCharacters final : public StoryPart, public RecordHandler<ScriptCharaModelInfo> {
public:
    using eBindType = ScriptCharaModelInfo::eBindType;

    // Set by the scene. While a background picture is shown, the characters in front of it are children of
    // these objects. The `renderLayerId` of a character's record selects the object.
    std::vector<Ref<SceneObject>> modelPivots;
    // The character or object that the player talked to when the story began; may be null.
    Ref<FieldObject> talkerObject;
    // If true, the player and the talker look straight ahead instead of at each other.
    bool ignoreTurn = false;

    // The ids of the character that the player talks to, and of the player's character. In scripts, all other
    // characters have their index in `AdventurePresetItemGroup::charaItemGroup` as id.
    static constexpr int TALKER_ID = -1, PLAYER_ID = -2;
    Ref<SceneObject> FindFieldBody(int id) const;
    // Like `FindFieldBody`, but also lets the story's sequences animate the character's face, eyes, head and
    // body. EndScript and End undo this.
    Ref<SceneObject> BindFieldBody(int id);
    // Null if the script hasn't used the character yet.
    Ref<AdventureActor> FindCharaModelDatas(eBindType bind, int modelID) const;

    Task<> Prepare(BlockPtr block) override;
    void Begin(const AdventureScriptBlock& block) override;
    void Execute(std::shared_ptr<const ScriptCharaModelInfo> record) override;
    void PlayableUpdate(float in_delta_time) override;
    void Finish() override;
    void EndScript() override;
    void End() override;

protected:
    void OnRemove() override { End(); }

private:
    Task<> AdventureModelCreate(ScriptCharaModelInfo record, bool is2dRender);
    // Returns the parent object for the characters on this render layer. Null if there is no such layer.
    SceneObject* LayerParent(int renderLayerId) const;
    // Moves the characters to the stage in front of the block's background picture, or back to the field if
    // the block has no background picture.
    void MoveToStageOrField(const AdventureScriptBlock& block) const;
    template <class Part> Part* Lend(SceneObject& body);
    // Turns the heads of the player and the talker to each other. Does nothing if a model has no head.
    void LookAtEachOther();
    void LetLook(SceneObject& body, Ref<SceneObject> target);
    // Throws if the story has no such character.
    SceneObject& FindBody(eBindType bind, int modelID) const;

    std::vector<Own<AdventureActor>> actors;
    std::vector<Ref<Behaviour>> lent_behaviours;
    // The animations that the field's characters played before the script. EndScript restores them.
    struct OwnMotions {
        Ref<Animator> animator;
        std::shared_ptr<AnimationNode> output;
    };
    std::vector<OwnMotions> own_motions;
    std::list<CharacterMove> moves;
};

}
