/*
 * Connects a battle to the TrainingEnemyGroupAI in its data and passes the frame updates on to it.
 */
#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"
#include "game/battle/rules/TrainingEnemyGroupAI.h"

namespace solvane::Battle::BattleContext {

// Lets the scene's TrainingEnemyGroupAI control the enemies.
class TrainingEnemyGroupAIComponent final : public RuleComponent {
public:
    TrainingEnemyGroupAIComponent() : RuleComponent(BattleComponentType::Playable, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        const auto data = in_context_data.As<ITrainingEnemyGroupAI>();
        // PlayableUpdate uses enemy_group_ai without a check, so the rule must be off when there
        // is none.
        if (!ParticipateIf(data && data->training_enemy_group_ai)) co_return;
        enemy_group_ai = data->training_enemy_group_ai;
        // Init also runs for later battles and retries, but the shared object keeps its first
        // settings.
        enemy_group_ai->Initialize(data->enemy_group_setting_data, data->goal_data);
    }
    void PlayableUpdate(float in_delta_time) override { enemy_group_ai->PlayableUpdate(in_delta_time); }

private:
    Ref<Training::TrainingEnemyGroupAI> enemy_group_ai;
};

}
