/*
 * Builds the state cycle of the co-op enemy group, from moving through picking attackers to
 * attacking, and takes in enemies that appear later. ResetEnemyList can run repeatedly, since it
 * adds only living enemies that the group doesn't have yet.
 */
#include "game/multiplayer/core/MultiplayEnemyGroupAI.h"

#include "game/battle/flow/EnemyGroupAIStates.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"

namespace solvane {
namespace {

void ChooseTargets(const EnemyGroupAI& group) {
    // Loops over a copy, so a change to enemy_list during SetTargetObj can't break the iteration.
    for (const Ref<EnemyController>& enemy : std::vector(group.enemy_list))
        if (enemy) enemy->SetTargetObj(nullptr);
}

class MultiEnemyGroupAIMoveState final : public EnemyGroupAIMoveState {
protected:
    void Enter() override {
        EnemyGroupAIMoveState::Enter();
        ChooseTargets(context());
    }
};

// Clears the targets before the base Enter, so any target chosen there is kept. The move state
// clears them afterwards and drops such a choice.
class MultiEnemyGroupAIAttackState final : public EnemyGroupAIAttackState {
protected:
    void Enter() override {
        ChooseTargets(context());
        EnemyGroupAIAttackState::Enter();
    }
};

}

void MultiplayEnemyGroupAI::StateMachineInitialize() {
    state_machine = Make<StateMachine<EnemyGroupAI>>(*this);
    state_machine->AddTransition<MultiEnemyGroupAIMoveState, EnemyGroupAIAttackerSelectorState>(
        AttackerSelector);
    state_machine->AddTransition<EnemyGroupAIAttackerSelectorState, MultiEnemyGroupAIAttackState>(Attack);
    state_machine->AddAnyTransition<MultiEnemyGroupAIMoveState>(Move);
    state_machine->SetStartState<MultiEnemyGroupAIMoveState>();
}

void MultiplayEnemyGroupAI::ResetEnemyList() {
    auto others = ObjectManager::instance()->GetObjectControllerGroup<EnemyController>(ObjectGroup::Enemy);
    std::erase_if(others, [this](const Ref<EnemyController>& enemy) {
        return !Battle::BattleUtility::IsAlive(*enemy) || std::ranges::count(enemy_list, enemy) > 0;
    });
    if (others.empty()) return;
    AddEnemies(others);
    // Enemies that were already in the group keep their hate settings.
    for (const auto& enemy : others)
        if (const auto hater = enemy.As<MultiplayEnemyController>()) {
            hater->hate_controller.setting = object().GetRequired<Battle::HateSettingComponent>().data;
            hater->hate_controller.ForceDistanceHateUpdate();
        }
}

}
