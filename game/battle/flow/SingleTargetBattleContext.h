#pragma once

#include "game/battle/flow/GroupBattleContext.h"

namespace solvane {

// Won once one enemy of the group has so few HP left. He falls, and the others may stay.
class SingleTargetBattleContext final : public GroupBattleContext {
public:
    // The ratio is a percentage.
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
