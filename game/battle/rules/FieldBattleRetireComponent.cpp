/*
 * Closes a field battle that ended in Retire or GameOver: Exit leaves the battle first and then
 * creates the GameOverEvent. Battles without an IBattleEndEvent skip the rule.
 */
#include "game/battle/rules/FieldBattleRetireComponent.h"

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/ui/GameOverEvent.h"
#include "game/field/events/EventManager.h"

namespace solvane::Battle::BattleContext {

Task<> FieldBattleRetireComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    battle_end = in_context_data.As<IBattleEndEvent>();
    ParticipateIf(bool(battle_end));
    co_return;
}

Task<> FieldBattleRetireComponent::Exit() {
    // Any other result, such as Clear, needs nothing here.
    if (battle_end->result != BattleResult::Retire && battle_end->result != BattleResult::GameOver) co_return;
    BattleSteps::LeaveFieldBattle();
    EventManager::instance()->CreateEvent<GameOverEvent>(EventData("Retire"));
}

}
