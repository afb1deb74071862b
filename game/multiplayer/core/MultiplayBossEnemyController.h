#pragma once

#include "game/battle/control/BossController.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"

namespace solvane {

class MultiplayBossEnemyController final : public BossOf<MultiplayEnemyController> {
public:
    // The host says when the next gauge comes.
    void DisappearedHp() override {
        if (IsHost()) BossOf::DisappearedHp();
    }
};

}
