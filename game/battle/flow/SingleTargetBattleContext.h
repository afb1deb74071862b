#pragma once

#include "game/battle/flow/GroupBattleContext.h"

namespace solvane {

// A battle that is won once the HP of one enemy, the target, have dropped to a certain percentage. The target
// dies then; the other enemies needn't be defeated.
class SingleTargetBattleContext final : public GroupBattleContext {
public:
    // The battle is won when the target's HP have dropped to `in_end_hp_ratio` percent.
    SingleTargetBattleContext(BattleSetup in_setup, Ref<BattleController> in_target, float in_end_hp_ratio);

    bool IsEnd() override;
    bool IsPartyDead() override { return !is_beaten && GroupBattleContext::IsPartyDead(); }
    bool IsLastEnemy() override;
    bool IsLastEnemy(const BattleController& in_dead_enemy) override { return target == &in_dead_enemy; }
    int GetTargetCount() const override { return target ? 1 : 0; }

private:
    bool IsWeakEnough() const;

    const Ref<BattleController> target;
    const float end_hp_ratio;
    bool is_beaten = false;
};

}
