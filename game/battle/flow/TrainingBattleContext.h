#pragma once

#include "game/battle/flow/BattleContext.h"

namespace solvane {

// A training battle, which doesn't end by itself. The caller adds the enemies with AddTarget. Party members
// can't die.
class TrainingBattleContext final : public BattleContext {
public:
    explicit TrainingBattleContext(BattleSetup in_setup);

    void AddTarget(Ref<PawnObject> in_target) { target_list.push_back(std::move(in_target)); }
    // The battle removes the group AI at its end. Without a group AI, each enemy acts on its own.
    void SetEnemyGroupAI(Ref<EnemyGroupAI> in_enemy_group_ai) { enemy_group_ai_ = in_enemy_group_ai; }
    // Lets enemies that were added during the battle join the fight.
    void ReStart();

    void Update(float in_delta_time) override;
    void DebugBattleEnd() override;
    void PlayerDead() override {}

protected:
    std::vector<Ref<BattleController>> Enemies() const override;
    Task<> CreateEnemyGroupAI() override { co_return; }

private:
    std::vector<Ref<PawnObject>> target_list;
};

}
