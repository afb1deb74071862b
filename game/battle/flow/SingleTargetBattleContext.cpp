/*
 * Ends a group battle as soon as one chosen enemy is weak enough. The first IsEnd call that finds
 * it so kills the target, halts the other enemies and sets is_beaten, which from then on keeps
 * IsPartyDead false. The answer itself still comes from the base class.
 */
#include "game/battle/flow/SingleTargetBattleContext.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"

namespace solvane {

SingleTargetBattleContext::SingleTargetBattleContext(BattleSetup in_setup, Ref<BattleController> in_target,
                                                     float in_end_hp_ratio)
    : GroupBattleContext(std::move(in_setup)), target(std::move(in_target)), end_hp_ratio(in_end_hp_ratio) {}

bool SingleTargetBattleContext::IsWeakEnough() const {
    const BattleParameter* parameter = target ? target->GetBattleParameter() : nullptr;
    // With a ratio of 30 and a GetHp() of 2000 the limit is 60000, so 600 HP are weak enough and
    // 601 are not.
    return !parameter || float(parameter->current_hp()) * 100 <= end_hp_ratio * float(parameter->GetHp());
}

bool SingleTargetBattleContext::IsLastEnemy() { return !target || !Battle::BattleUtility::IsAlive(*target); }

bool SingleTargetBattleContext::IsEnd() {
    if (!is_beaten && IsWeakEnough()) {
        is_beaten = true;
        if (!IsLastEnemy()) {
            // The target can be dereferenced here, as IsLastEnemy returns true for a null one.
            target->GetBattleParameter()->SetCurrentHp(0);
            StartDeath(*target);
        }
        // Stop the other enemies, so that they don't attack while the target dies.
        for (const auto& enemy : LivingEnemies())
            enemy->BattleEnd(false);
    }
    return GroupBattleContext::IsEnd();
}

}
