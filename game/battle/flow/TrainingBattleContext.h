#pragma once

#include "game/battle/flow/BattleContext.h"

namespace solvane {

// Lasts until whoever began it ends it. Whom to train on is handed to it, and nobody of the party can fall.
class TrainingBattleContext final : public BattleContext {
public:
    explicit TrainingBattleContext(BattleSetup in_setup);

    void AddTarget(Ref<PawnObject> in_target) { target_list.push_back(std::move(in_target)); }
    // The battle takes it over; without one each target fights for himself.
    void SetEnemyGroupAI(Ref<EnemyGroupAI> in_enemy_group_ai) { enemy_group_ai_ = in_enemy_group_ai; }
    // For targets that came during the battle.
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
