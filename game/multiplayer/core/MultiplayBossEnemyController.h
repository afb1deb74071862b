#pragma once

#include "game/battle/control/BossController.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"

namespace solvane {

// A boss of a co-op battle. During the battle, a marker at the edge of the screen points to it.
class MultiplayBossEnemyController final : public BossOf<MultiplayEnemyController> {
public:
    Task<> CreateHpBar() override;
    void BattleStart() override;
    void BattleEnd(bool is_hp_heal) override;
    void Dead() override;
    // Handles an empty HP gauge. Only the client that controls the boss does so, and decides when the next
    // gauge begins.
    void DisappearedHp() override;
    void DeleteTargetIndicator();

protected:
    void OnDestroyed() override { DeleteTargetIndicator(); }

private:
    Task<> CreateTargetIndicator();

    WorldSpaceUI::ObjectDataPtr target_indicator_object_data;
};

}
