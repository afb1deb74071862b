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
    // Does nothing on clients that don't control the boss: the host decides when the next HP gauge begins.
    void DisappearedHp() override;
    void DeleteTargetIndicator();

protected:
    void OnDestroyed() override { DeleteTargetIndicator(); }

private:
    Task<> CreateTargetIndicator();

    WorldSpaceUI::ObjectDataPtr target_indicator_object_data;
};

}
