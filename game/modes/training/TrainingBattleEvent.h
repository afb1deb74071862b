#pragma once

#include "game/battle/rules/BattleContext2.h"
#include "game/field/events/EventBase.h"

namespace solvane::Battle::Training {

// Starts a battle in a training scene. The scene must have one object with the data and rules of its battles,
// and one TrainingEnemyGroupAI.
class TrainingBattleEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }

    // Prepares a battle around `in_battle_obj`. The enemies behave according to `in_enemy_group_data`, or,
    // without it, to the settings of their group.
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
