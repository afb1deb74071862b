#pragma once

#include "game/battle/flow/GroupBattleContext.h"

namespace solvane {

// Won once one enemy of the group has so few HP left; the others may stay.
class SingleTargetBattleContext final : public GroupBattleContext {
public:
    // The ratio is a percentage.
    SingleTargetBattleContext(BattleSetup in_setup, Ref<BattleController> in_target, float in_end_hp_ratio);

    bool IsEnd() override;
    int GetTargetCount() const override { return is_beaten ? 0 : 1; }

private:
    bool IsWeakEnough() const;

    const Ref<BattleController> target;
    const float end_hp_ratio;
    bool is_beaten = false;
};

}
