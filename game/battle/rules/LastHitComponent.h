#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Shows the death of the last enemy, and of any boss, in slow motion.
class LastHitComponent final : public RuleComponent, public ILastHitComponent {
public:
    LastHitComponent() : RuleComponent(BattleComponentType::None, Priority::High) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    void PlayLastHit(IEventBattleEnd::LastHit in_last_hit, bool is_last_enemy,
                     Callback<bool> in_end_acion) override;

private:
    Task<> Stage(IEventBattleEnd::LastHit last_hit, bool is_last_enemy, Callback<bool> end_action);

    Ref<IEnemyGroupAI> group;
};

}
