/*
 * Looks up the enemies of the battle's group when the battle starts and stores them in the shared
 * target_list, where other rules find them.
 */
#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"
#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane::Battle::BattleContext {

// Makes all enemies of the group `battle_enemy_group_id` the targets that the player must defeat.
class FieldBattleSetTargetComponent final : public RuleComponent {
public:
    // High priority, because EnemySetTargetComponent has Low and goes through target_list in its
    // own Enter. With a later turn, it would find the old list.
    FieldBattleSetTargetComponent() : RuleComponent(BattleComponentType::Start, Priority::High) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        enemy_group_id = in_context_data->battle_enemy_group_id;
        data = in_context_data.As<ITargetEnemyList>();
        ParticipateIf(bool(data));
        co_return;
    }
    Task<> Enter() override {
        data->target_list =
            ObjectManager::instance()->object_generator->GetCreateObjectController<EnemyController>(
                enemy_group_id);
        co_return;
    }

private:
    Ref<ITargetEnemyList> data;
    int enemy_group_id = 0;
};

}
