#pragma once

#include "game/battle/rules/BattleContext2.h"
#include "game/field/events/EventBase.h"

namespace solvane::Battle::Training {

// Begins a battle of a training scene. The scene has one place with the data and the rules of its battles,
// and a TrainingEnemyGroupAI.
class TrainingBattleEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }

    // Prepares one around this object. The enemies fight as their slot does, or as these say.
    void StartEvent(int battle_enemy_group_id, SceneObject& in_battle_obj, float in_battle_area_range);
    void StartEvent(int battle_enemy_group_id, EnemyGroupAISettingData in_enemy_group_data,
                    GoadData in_goad_data, SceneObject& in_battle_obj, float in_battle_area_range);
    void AddTarget(const PawnObject& in_target);
    // Nothing happens during another battle.
    void BattleStart();

private:
    Ref<BattleContext::TrainingBattleContextData> data;
    Own<BattleContext::BattleContext2> context;
};

}
