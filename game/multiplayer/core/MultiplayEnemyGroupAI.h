#pragma once

#include "game/battle/flow/EnemyGroupAI.h"

namespace solvane {

// Controls all enemies of a co-op battle, including those of later waves. They choose their targets again
// whenever the group begins to move or to attack.
class MultiplayEnemyGroupAI final : public EnemyGroupAI {
public:
    void ResetEnemyList() override;

protected:
    void StateMachineInitialize() override;
};

}
