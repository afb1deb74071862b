/*
 * Decides whether the battle is won by counting the living enemies in the shared target list. The
 * count is taken anew at each call of Result, so nothing has to be reported when an enemy dies.
 */
#pragma once

#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// The battle is won when all enemies in the battle's ITargetEnemyList are dead.
class EnemyAllDeadClearCheckComponent final : public RuleComponent, public IDebugBattleEndComponent {
public:
    EnemyAllDeadClearCheckComponent() : RuleComponent(BattleComponentType::ClearCheck, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        data = in_context_data.As<ITargetEnemyList>();
        ParticipateIf(bool(data));
        co_return;
    }
    BattleResult Result() override {
        return GetSurvivalTargetCount() == 0 ? BattleResult::Clear : BattleResult::None;
    }
    // Kills the remaining targets, so that the next Result finds none alive and reports the win.
    // With `is_win` = false it changes nothing.
    void ForceBattleEnd(bool is_win) override {
        for (const auto& enemy : data->target_list) {
            if (!is_win || !enemy || !BattleUtility::IsAlive(*enemy)) continue;
            enemy->GetBattleParameter()->current_hp_gauge = 1;
            enemy->GetBattleParameter()->SetCurrentHp(0);
        }
    }
    // Null entries count as defeated, and an empty list gives 0, which means a win.
    int GetSurvivalTargetCount() const {
        return int(std::ranges::count_if(
            data->target_list, [](const auto& enemy) { return enemy && BattleUtility::IsAlive(*enemy); }));
    }

private:
    Ref<ITargetEnemyList> data;
};

}
