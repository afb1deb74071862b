#pragma once

#include "game/battle/rules/BattleContext2.h"
#include "game/field/events/EventBase.h"

namespace solvane::Battle::Training {

// Starts a battle in a training scene. The scene must have a BattleContextComponent2, a
// TrainingBattleContextDataComponent and a TrainingEnemyGroupAI.
class TrainingBattleEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }

    // Prepares a battle for BattleStart. The first overload uses the AI settings of the enemy group
    // `battle_enemy_group_id`. The second overload uses `in_enemy_group_data`.
    void StartEvent(int battle_enemy_group_id, SceneObject& in_battle_obj, float in_battle_area_range);
    void StartEvent(int battle_enemy_group_id, EnemyGroupAISettingData in_enemy_group_data,
                    GoadData in_goad_data, SceneObject& in_battle_obj, float in_battle_area_range);
    void AddTarget(const PawnObject& in_target);
    // Does nothing while a battle is already running.
    void BattleStart();

private:
    Ref<BattleContext::TrainingBattleContextData> data;
    Own<BattleContext::BattleContext2> context;
};

}
