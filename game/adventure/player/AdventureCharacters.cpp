/*
 * Manages the characters who take part in a story, whether they come from the field or from the
 * story's preset. `Prepare` must create an actor before `Execute` can use it; `Execute` then turns
 * a record into a move, which `PlayableUpdate` steps and `Finish` completes. `actors` owns the
 * actors that the moves refer to. `lent_behaviours` and `own_motions` record what was added to or
 * may change on the bodies, so that `EndScript` and `End` can undo it.
 */
#include "game/adventure/player/AdventureCharacters.h"

#include "engine/core/Ranges.h"
#include "game/adventure/engine/AdventureCharacter.h"
#include "game/adventure/engine/AdventureLookatControl.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/engine/StoryFailure.h"
#include "game/adventure/player/AdvCharacterEyesInfo.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/world/IKLookAtComponent.h"

namespace solvane {

// Finding, adding and removing the story's characters

Ref<AdventureActor> AdventureCharacters::FindCharaModelDatas(eBindType bind, int modelID) const {
    for (const auto& actor : actors)
        if (actor->bindCharacter == bind && actor->modelID == modelID) return actor;
    return nullptr;
}

Ref<SceneObject> AdventureCharacters::FindFieldBody(int id) const {
    if (id == PLAYER_ID) return PlayerCharacter();
    return id == TALKER_ID && talkerObject ? &talkerObject->object() : nullptr;
}

// Returns null if the body already has such a part, be it its own or one lent earlier. Nothing is
// recorded then, so `End` removes only what was added here, and binding a body twice adds nothing.
template <class Part> Part* AdventureCharacters::Lend(SceneObject& body) {
    if (body.GetInChildren<Part>(true)) return nullptr;
    Part& part = body.Add<Part>();
    lent_behaviours.emplace_back(&part);
    return &part;
}

Ref<SceneObject> AdventureCharacters::BindFieldBody(int id) {
    const auto body = FindFieldBody(id);
    if (!body) return nullptr;
    Lend<AdventureCharacterFaceController>(*body);
    Lend<AdvCharacterEyesInfo>(*body);
    // Only a newly added control is switched off. One that the body already had keeps its state.
    if (auto* head = Lend<AdventureLookatControl>(*body)) head->SetEnabled(false);
    const auto animator = body->GetInChildren<Animator>(true);
    // Record each animator only once. A second entry could hold an output that the story has set,
    // and `EndScript` would restore that one last.
    if (animator && !Contains(own_motions, animator, &OwnMotions::animator))
        own_motions.push_back({animator, animator->graph().output});
    return body;
}

// Holds the block by value, because `record` refers into it across the waits. The characters load
// one after another.
Task<> AdventureCharacters::Prepare(BlockPtr block) {
    MoveToStageOrField(*block);
    // If a character fails to load, the others still join the story.
    for (const ScriptCharaModelInfo& record : block->characterModelInfos)
        if (!FindCharaModelDatas(record.bindCharacter, record.modelID))
            co_await StoryFailure::Succeeds(AdventureModelCreate(record, block->HasBackground()));
}

// Returns null, after logging, if there is no such layer. Callers then leave the character where
// it is.
SceneObject* AdventureCharacters::LayerParent(int renderLayerId) const {
    const int layers = int(modelPivots.size());
    if (renderLayerId >= 0 && renderLayerId < layers) return modelPivots[size_t(renderLayerId)].Get();
    log::Error("現在2d背景時のRenderLayerは{}個までしか用意されていません、0~{}までの値で設定してください",
               layers, layers);
    return nullptr;
}

void AdventureCharacters::MoveToStageOrField(const AdventureScriptBlock& block) const {
    for (const auto& actor : actors) {
        // Skips actors that are already on the right side, so only a change between stage and
        // field moves them.
        if (actor->is2dRender == block.HasBackground() || !actor->body) continue;
        const auto own = std::ranges::find_if(block.characterModelInfos, [&](const auto& record) {
            return record.bindCharacter == actor->bindCharacter && record.modelID == actor->modelID;
        });
        const bool is_mentioned = own != block.characterModelInfos.end();
        // If the block doesn't mention the character, the block has no start position for the character. Then
        // move the character only if it can return to an earlier position.
        if (!is_mentioned && !actor->CanReturn()) continue;
        // A character that the block doesn't mention goes to layer 0 of the stage.
        SceneObject* stage =
            block.HasBackground() ? LayerParent(is_mentioned ? own->renderLayerId : 0) : nullptr;
        // Without a background, a null stage means the field. With one, it means that the layer
        // doesn't exist, and going on would send the character to the field.
        if (block.HasBackground() && !stage) continue;
        actor->MoveToStageOrField(stage);
        const TransformParam start = is_mentioned ? own->startTransform : TransformParam();
        // A start of all zeros counts as not given, and the character keeps the place it has after
        // the move. `AdventureModelCreate` makes no such exception.
        const bool is_placed = start.pos != glm::vec3(0) || start.angle != glm::vec3(0);
        if (is_placed && actor->bindCharacter != eBindType::TALKER)
            actor->Place(start.pos, FromDegrees(start.angle));
    }
}

// The player's character must exist when a record names it. A talker without a `talkerObject` is
// looked up in the preset like other characters. The error for an unknown number reaches
// `Prepare`, which goes on with the next character.
SceneObject& AdventureCharacters::FindBody(eBindType bind, int modelID) const {
    if (bind == eBindType::PLAYER) return *PlayerCharacter();
    if (bind == eBindType::TALKER && talkerObject) return talkerObject->object();
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    const auto body = preset ? preset->Find(preset->charaItemGroup, modelID) : nullptr;
    if (!body) throw Error("the story has no character {}", modelID);
    return *body;
}

Task<> AdventureCharacters::AdventureModelCreate(ScriptCharaModelInfo record, bool is2dRender) {
    // Find the body before adding the actor, so that an error here leaves no actor without a body
    // in the list.
    const Ref<SceneObject> body = &FindBody(record.bindCharacter, record.modelID);
    auto made = Make<AdventureActor>(record.bindCharacter, record.modelID, *body);
    // Take the reference before `made` is moved into the list; the code below still needs the
    // actor.
    const Ref<AdventureActor> actor = made;
    actors.push_back(std::move(made));
    if (SceneObject* stage = is2dRender ? LayerParent(record.renderLayerId) : nullptr)
        actor->MoveToStageOrField(stage);
    // The character that the player talks to stays in place, even if the script gives a start position.
    if (record.bindCharacter != eBindType::TALKER)
        actor->Place(record.startTransform.pos, FromDegrees(record.startTransform.angle));
    // Show the character: characters that were created for the story are hidden until the script uses them.
    body->SetActive(true);
    if (const auto figure = body->Get<AdventureCharacter>()) co_await figure->Ready();
    // The body may have been removed during the wait.
    if (!body) co_return;
    // Bodies from the field are left out, because `BindFieldBody` lends them their face
    // controller. A controller added here isn't recorded in `lent_behaviours`.
    if (!body->Get<FieldObject>()) body->GetOrAdd<AdventureCharacterFaceController>().FaceMeshParamInit();
    // `hide` takes effect only now, so even a hidden character is active while it gets ready.
    body->SetActive(!record.hide);
}

void AdventureCharacters::EndScript() {
    // Drop the moves before the actors, because they refer to them.
    moves.clear();
    for (const auto& body : {FindFieldBody(PLAYER_ID), FindFieldBody(TALKER_ID)})
        if (body) LetLook(*body, nullptr);
    for (const auto& actor : actors)
        actor->GiveBack();
    actors.clear();
    // The exchange empties the list, so a second call, for example from `End`, doesn't restore the
    // outputs again.
    for (const auto& [animator, output] : std::exchange(own_motions, {}))
        if (animator) animator->graph().output = output;
}

void AdventureCharacters::End() {
    // Must come before the removal below, because it still clears the look targets of components
    // that were lent.
    EndScript();
    for (const auto& part : std::exchange(lent_behaviours, {}))
        SceneObject::Remove(part.Get());
}

// Playing a script block

void AdventureCharacters::Begin(const AdventureScriptBlock& block) {
    // If the block's command for a character contains no new motion, stop the character's old motion. Do this
    // before the block's sequence begins, because the sequence may start motions too.
    for (const ScriptCharaModelInfo& record : block.characterModelInfos)
        if (const auto actor = FindCharaModelDatas(record.bindCharacter, record.modelID);
            actor && record.animationlist.empty() && record.delayTime <= 0)
            actor->StopMotions();
}

void AdventureCharacters::Execute(std::shared_ptr<const ScriptCharaModelInfo> record) {
    const auto actor = FindCharaModelDatas(record->bindCharacter, record->modelID);
    if (!actor) return;
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    // A new record replaces the character's earlier move, which is dropped without being finished.
    // There is thus at most one move per character.
    std::erase_if(moves, [&](const CharacterMove& move) { return move.actor == actor; });
    if (preset && record->executeTime > 0) {
        const int number = record->lookAt.targetNo;
        if (number >= int(preset->LookAtGroup.size()))
            log::Error("ADVキャラで指定されたルックアットのターゲットNoが"
                       "プリセットに設定されている数を超過しています");
        actor->LookAt(preset->Find(preset->LookAtGroup, number));
    }
    // `Begin` has already stopped the old motion for records without a delay. With a delay, the
    // old motion runs on until the record is carried out here.
    if (!record->animationlist.empty())
        actor->PlayMotions(record->animationlist);
    else if (record->delayTime > 0)
        actor->StopMotions();
    // Moves `record` away, so this must stay the last use of it.
    moves.emplace_back(actor, std::move(record), preset);
}

void AdventureCharacters::LetLook(SceneObject& body, Ref<SceneObject> target) {
    auto look = body.GetInChildren<IKLookAtComponent>(true);
    const auto animator = body.GetInChildren<Animator>(true);
    // Adds a component only if there is something to look at. Clearing the target of a body that
    // has none therefore changes nothing.
    if (!look && target && animator) {
        look = &animator->object().Add<IKLookAtComponent>();
        look->Init(&body, {}, animator, HumanBone::Head);
        // Recorded so that `End` removes it. Later calls find it on the body and don't add
        // another.
        lent_behaviours.emplace_back(look);
    }
    if (look) look->SetTarget(std::move(target), true);
}

void AdventureCharacters::LookAtEachOther() {
    const auto player = FindFieldBody(PLAYER_ID), talker = FindFieldBody(TALKER_ID);
    if (!player || !talker || player == talker || ignoreTurn) return;
    SceneObject* const faces[] = {player->Find("jnt_head"), talker->Find("jnt_head")};
    // If either head is missing, neither character turns.
    if (!faces[0] || !faces[1]) return;
    LetLook(*player, faces[1]);
    LetLook(*talker, faces[0]);
}

void AdventureCharacters::PlayableUpdate(float in_delta_time) {
    // During an event the field doesn't update the player's character. Update the character here, because the
    // character may take part in the event's story.
    const auto events = EventManager::instance();
    if (const auto player = FindFieldBody(PLAYER_ID);
        player && player->IsActive() && events && events->CheckEvent())
        player->GetRequired<FieldObject>().PlayableUpdate(in_delta_time);
    // Repeat this in every frame. Otherwise the field could make the player's character look elsewhere.
    LookAtEachOther();
    for (CharacterMove& move : moves)
        move.Step(in_delta_time);
}

void AdventureCharacters::Finish() {
    for (CharacterMove& move : moves) {
        // Complete the move before setting the parameter, and empty the list only after the loop,
        // so that `PlayableUpdate` doesn't step finished moves.
        move.Finish();
        move.actor->SetParameter(move.record->animationType);
    }
    moves.clear();
}

}
