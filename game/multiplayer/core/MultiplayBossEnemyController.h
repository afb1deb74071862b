#pragma once

#include "game/battle/control/BossController.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"

namespace solvane {

// In battle every player finds it by a mark at the edge of his screen.
class MultiplayBossEnemyController final : public BossOf<MultiplayEnemyController> {
public:
    Task<> CreateHpBar() override;
    void BattleStart() override;
    void BattleEnd(bool is_hp_heal) override;
    void Dead() override;
    // The host says when the next gauge comes.
    void DisappearedHp() override;
    void DeleteTargetIndicator();

protected:
    void OnDestroyed() override { DeleteTargetIndicator(); }

private:
    Task<> CreateTargetIndicator();

    WorldSpaceUI::ObjectDataRef target_indicator_object_data;
};

}
