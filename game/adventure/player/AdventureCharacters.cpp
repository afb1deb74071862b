#include "game/adventure/player/AdventureCharacters.h"

#include "game/adventure/engine/AdventureCharacter.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

// Coming and going

Ref<AdventureActor> AdventureCharacters::FindCharaModelDatas(eBindType bind, int modelID) const {
    for (const auto& actor : actors)
        if (actor->bindCharacter == bind && actor->modelID == modelID) return actor;
    return nullptr;
}

Ref<SceneObject> AdventureCharacters::FindFieldBody(int id) const {
    if (id == PLAYER_ID && PlayerUI::instance()) return PlayerUI::instance()->GetPlayerTransform();
    return id == TALKER_ID && talkerObject ? &talkerObject->object() : nullptr;
}

Task<> AdventureCharacters::Prepare(BlockRef block) {
    for (const ScriptCharaModelInfo& record : block->characterModelInfos)
        if (!FindCharaModelDatas(record.bindCharacter, record.modelID))
            co_await AdventureModelCreate(record, block->HasBackground());
}

SceneObject& AdventureCharacters::FindBody(eBindType bind, int modelID) const {
    if (bind == eBindType::PLAYER) return *Ref(PlayerUI::instance()->GetPlayerTransform());
    if (bind == eBindType::TALKER && talkerObject) return talkerObject->object();
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    const auto body = preset ? preset->Find(preset->charaItemGroup, modelID) : nullptr;
    if (!body) throw Error("the story has no character {}", modelID);
    return *body;
}

Task<> AdventureCharacters::AdventureModelCreate(ScriptCharaModelInfo record, bool is2dRender) {
    const Ref<SceneObject> body = &FindBody(record.bindCharacter, record.modelID);
    auto made = Make<AdventureActor>(record.bindCharacter, record.modelID, *body);
    const Ref<AdventureActor> actor = made;
    actors.push_back(std::move(made));
    actor->is2dRender = is2dRender;
    if (is2dRender) body->SetParent(modelPivots.at(size_t(record.renderLayerId)).Get());
    // Who was talked to stays where he is.
    if (record.bindCharacter != eBindType::TALKER)
        actor->Place(record.startTransform.pos, FromDegrees(record.startTransform.angle));
    // Figures of the preset wait in the wings until they are called.
    body->SetActive(true);
    if (const auto figure = body->Get<AdventureCharacter>()) {
        co_await figure->Ready();
        if (body) body->GetOrAdd<AdventureCharacterFaceController>().FaceMeshParamInit();
    }
    if (body) body->SetActive(!record.hide);
}

void AdventureCharacters::EndScript() {
    moves.clear();
    for (const auto& actor : actors)
        actor->GiveBack();
    actors.clear();
}

// What they do

void AdventureCharacters::Begin(const AdventureScriptBlock& block) {
    // Before the block's sequence begins with others.
    for (const ScriptCharaModelInfo& record : block.characterModelInfos)
        if (const auto actor = FindCharaModelDatas(record.bindCharacter, record.modelID);
            actor && record.animationlist.empty() && record.delayTime <= 0)
            actor->StopMotions();
}

void AdventureCharacters::Execute(std::shared_ptr<const ScriptCharaModelInfo> record) {
    const auto actor = FindCharaModelDatas(record->bindCharacter, record->modelID);
    if (!actor) return;
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    std::erase_if(moves, [&](const CharacterMove& move) { return move.actor == actor; });
    if (preset && record->executeTime > 0)
        actor->LookAt(preset->Find(preset->LookAtGroup, record->lookAt.targetNo));
    if (!record->animationlist.empty())
        actor->PlayMotions(record->animationlist);
    else if (record->delayTime > 0)
        actor->StopMotions();
    moves.emplace_back(actor, std::move(record), preset);
}

void AdventureCharacters::PlayableUpdate(float in_delta_time) {
    for (CharacterMove& move : moves)
        move.Step(in_delta_time);
}

void AdventureCharacters::Finish() {
    for (CharacterMove& move : moves) {
        move.Finish();
        move.actor->SetParameter(move.record->animationType);
    }
    moves.clear();
}

}
