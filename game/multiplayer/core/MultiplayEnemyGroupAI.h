#pragma once

#include "game/battle/flow/EnemyGroupAI.h"

namespace solvane {

// Leads all enemies of a co-op battle, those of later waves too. Again and again it lets them choose anew for
// whom they go.
class MultiplayEnemyGroupAI final : public EnemyGroupAI {
public:
    void ResetEnemyList() override;

protected:
    void StateMachineInitialize() override;
};

}
