#pragma once

#include "game/battle/rules/coop/CoopWaves.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Creates the first wave before the battle begins. To win, the players must defeat the bosses of this wave.
class MultiCoopCreateEnemyComponent final : public RuleComponent {
public:
    MultiCoopCreateEnemyComponent() : RuleComponent(BattleComponentType::None, Priority::Middle) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;

private:
    void EnemyDead(std::string in_enemy_user_id, int in_enemy_id, glm::vec3 in_pos);

    Own<CoopWaves> waves;
    Ref<ITargetEnemyList> targets;
};

}
