/*
 * Loads a quest's character, then drives it frame by frame. CreateObject publishes the character
 * in `npc_object`, and until then OnFrame does nothing. After SetQuestStart, OnFrame calls Begin
 * once to hand over the settings for `npc_type`, and from then on one move method per frame,
 * unless something makes the character wait.
 */
#include "game/field/scene/QuestNPCController.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/battle/flow/BattleManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/world/ObjectManager.h"

namespace solvane {

Task<> QuestNPCController::CreateObject() {
    const auto world = ObjectManager::instance();
    const auto made = co_await world->CreateObject<QuestNPCObject>(
        std::make_shared<const FieldObjectParameter>(object_parameter), ObjectGroup::Neutral,
        transform().Position());
    // This object may be removed while the character loads. OnRemove has then already run without
    // knowing the new character, so it must be deleted here.
    if (IsDestroyed()) {
        world->DeleteObject(made, ObjectGroup::Neutral);
        co_return;
    }
    made->transform().SetRotation(transform().Rotation());
    made->Initialize(move_parameter);
    made->object().tag = GameDefine::QUESTNPC_TAG;
    npc_object = made;
}

void QuestNPCController::OnRemove() {
    if (const auto world = ObjectManager::instance()) world->DeleteObject(npc_object, ObjectGroup::Neutral);
}

// Passes the retry action by value, so `caution_retry_action` must be set before this runs.
// StatQuest therefore sets it before it calls SetQuestStart.
void QuestNPCController::Begin() {
    has_begun = true;
    if (npc_type == NPCType::Follow) npc_object->SetFollowPosition();
    if (npc_type == NPCType::Advance) npc_object->SetAdvancePosition(advance_position_list);
    if (npc_type == NPCType::Caution)
        npc_object->SetCautionParameter(advance_position_list, caution_parameter, caution_retry_action);
}

void QuestNPCController::OnFrame() {
    if (!npc_object || npc_type == NPCType::None) return;
    // The character waits during stories, menus, questions and battles, as the player can't walk on then.
    const auto hud = PlayerUI::instance();
    const bool must_stop = EventManager::instance()->CheckEvent() || AdventureManager::instance() ||
                           BattleManager::IsAnyBattle() || (hud && !hud->IsPlayerMove);
    // Comes before the check of `isQuestStart`, so a follower keeps up with the player even before
    // its quest step starts.
    if (npc_type == NPCType::Follow && !must_stop && PlayerCharacter()) npc_object->ComeAlong();
    if (!isQuestStart) return;
    if (must_stop != is_stopped) {
        is_stopped = must_stop;
        if (must_stop)
            npc_object->StopMove();
        else
            npc_object->ContinueMove();
    }
    // AdvanceMove copes with a missing player itself. The other two modes need one.
    const bool needs_player = npc_type != NPCType::Advance;
    if (must_stop || (needs_player && !PlayerCharacter())) return;
    if (!has_begun) Begin();
    if (npc_type == NPCType::Follow) npc_object->FollowMove();
    if (npc_type == NPCType::Advance) npc_object->AdvanceMove();
    if (npc_type == NPCType::Caution) npc_object->CautionMove();
}

}
