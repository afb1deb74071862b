#pragma once

#include "game/battle/flow/BattleContext.h"

namespace solvane {

// A training battle, which doesn't end by itself. The caller adds the enemies with AddTarget. Party members
// can't die.
class TrainingBattleContext final : public BattleContext {
public:
    explicit TrainingBattleContext(BattleSetup in_setup);

    void AddTarget(Ref<PawnObject> in_target) { target_list.push_back(std::move(in_target)); }
    // Optional: without a group AI, each enemy acts on its own. The group AI is deleted when the battle ends.
    void SetEnemyGroupAI(Ref<EnemyGroupAI> in_enemy_group_ai) { enemy_group_ai_ = in_enemy_group_ai; }
    // Lets enemies that were added during the battle join the fight. Doesn't restart the battle.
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
