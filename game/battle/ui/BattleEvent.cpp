#include "game/battle/ui/BattleEvent.h"

#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/BattleEndAPIEvent.h"
#include "game/core/UIManager.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

EventType BattleEvent::GetEventType() const {
    return IsInMain() ? EventType::Playable : QuestBaseEvent::GetEventType();
}

void BattleEvent::SetBattleContextComponent(BattleContextComponent& in_starter) {
    battle_context_component = &in_starter;
    in_starter.is_battle_end_keep_bgm = is_battle_end_keep_bgm;
}

Task<> BattleEvent::StartEvent() {
    generate_id = battle_context_component->generate_id;
    co_await battle_context_component->StartBattle(
        {this, [this](BattleResult in_result) { result = in_result; }});
    co_await Until([] {
        const auto hud = PlayerUI::instance();
        return !hud || hud->GetPlayerController();
    });
    // The player may have left the field meanwhile.
    if (!PlayerUI::instance() || !battle_context_component) throw Cancelled();
    SetPlayerSartPos();
    start_place = BattleRestart::StartPlace::OfPlayer();
}

void BattleEvent::SetPlayerSartPos() const {
    const StartPosData& start = battle_context_component->start_pos_data;
    if (!start.use || !start.start_trans) return;
    // The story before the battle has shown the party's first member, so the player begins the battle with
    // that member.
    ControlledCharacter::ResetToFirst();
    const Transform& place = start.start_trans->transform;
    BattleRestart::StartPlace{place.Position(), place.Rotation()}.PutPlayerBack();
}

bool BattleEvent::UpdateEvent() {
    switch (result) {
    case BattleResult::None:
        // If the request that reports a victory has ended without a reply, the victory doesn't count. The
        // player has to fight again.
        is_failure = is_reported && !api_event;
        return is_failure;
    case BattleResult::Clear:
        return Clear();
    case BattleResult::GameOver:
    case BattleResult::Retire:
        ForgetQuest();
        return true;
    case BattleResult::Retry:
        BattleRetry().Forget();
        return false;
    case BattleResult::Escape:
        return false;
    case BattleResult::Done:
        return true;
    }
    return false;
}

bool BattleEvent::Clear() {
    if (!create_battle_end_api_event) return true;
    result = BattleResult::None;
    is_reported = true;
    // Cover the screen if the quest continues in another place. After the last step the field stays visible,
    // as the result is shown there.
    const auto next =
        MasterDataAccessor::instance()->GetQuestStepMaster(event_data->quest_id, event_data->step + 1);
    if (next && LeadsElsewhere()) UIManager::instance()->FadeOut();
    // With `applies`, StartEvent shows the battle's rewards. In main quests, the rewards are shown at the
    // end of the quest, together with its other rewards.
    const bool applies = QuestTypes(event_data->quest_type) != QuestTypes::Main;
    api_event = BattleEndAPIEvent::Create();
    api_event->StartEvent(generate_id, applies, {this, [this](const BattleEndAPIEvent::Reply& reply) {
                                                     response_battle_end_data =
                                                         std::make_shared<BattleEndAPIEvent::Reply>(reply);
                                                     result = BattleResult::Done;
                                                 }});
    return false;
}

Task<> BattleEvent::EndEvent() {
    ObjectManager::instance()->object_generator->DestroyObject(generate_id);
    co_return;
}

Task<> BattleEvent::BeginAgain() {
    co_await BattleRestart::Cover();
    co_await EndEvent();
    co_await BattleRestart::RefreshParty();
    start_place.PutPlayerBack();
    co_await StartEvent();
}

Task<> BattleEvent::BattleRetry() {
    result = BattleResult::None;
    const Task<> begun = BeginAgain();
    co_await Until([begun] { return begun.IsDone(); });
    if (IsDestroyed()) co_return;
    if (begun.HasFailed()) {
        result = BattleResult::GameOver;
        BattleManager::instance()->EndRetry();
    }
    BattleRestart::Uncover();
}

}
