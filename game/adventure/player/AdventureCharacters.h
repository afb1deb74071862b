#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/CharacterMove.h"
#include "game/adventure/player/StoryPart.h"
#include "game/world/FieldObject.h"

namespace solvane {

// All who take part in a story. Each comes with the first block that names him, and stays to the script's
// end.
class AdventureCharacters final : public StoryPart, public Carries<ScriptCharaModelInfo> {
public:
    using eBindType = ScriptCharaModelInfo::eBindType;

    // Set by the scene: where those stand who are seen before a picture.
    std::vector<Ref<SceneObject>> modelPivots;
    // Whom the player talked to when the story began, if anybody.
    Ref<FieldObject> talkerObject;
    // Both look where they are turned, and not at each other.
    bool ignoreTurn = false;

    // Blocks number characters as the preset lists them, and those of the field below 0.
    static constexpr int TALKER_ID = -1, PLAYER_ID = -2;
    Ref<SceneObject> FindFieldBody(int id) const;
    // The same, and until the story's end he has the face, the eyes and the head that it directs. Until the
    // script's end he may move as that says.
    Ref<SceneObject> BindFieldBody(int id);
    // Empty when he isn't there.
    Ref<AdventureActor> FindCharaModelDatas(eBindType bind, int modelID) const;

    Task<> Prepare(BlockRef block) override;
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
    // None without a layer of that number.
    SceneObject* Stage(int renderLayerId) const;
    // Before the block's picture, or back into the field.
    void ChangeSides(const AdventureScriptBlock& block) const;
    template <class Part> Part* Lend(SceneObject& body);
    // The player and whom he talks to, if both have heads.
    void LookAtEachOther();
    void LetLook(SceneObject& body, Ref<SceneObject> target);
    // Throws when the story has nobody of that kind.
    SceneObject& FindBody(eBindType bind, int modelID) const;

    std::vector<Own<AdventureActor>> actors;
    std::vector<Ref<Behaviour>> lent;
    // What those of the field did before.
    struct OwnMotions {
        Ref<Animator> animator;
        std::shared_ptr<AnimationNode> output;
    };
    std::vector<OwnMotions> own_motions;
    std::list<CharacterMove> moves;
};

}
