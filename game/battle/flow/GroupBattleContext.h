#pragma once

#include "game/battle/flow/BattleContext.h"

namespace solvane {

// A battle against the enemies that the server lists under one generate id. The battle is won once all these
// enemies are gone. `battle_timer` may end the battle earlier, as a victory or a defeat.
class GroupBattleContext : public BattleContext {
public:
    explicit GroupBattleContext(BattleSetup in_setup);

    void Update(float in_delta_time) override;
    bool IsEnd() override;
    bool IsGameOver() override;
    void BattleEnd(BattleResult in_result) override;
    void DebugBattleEnd() override;

    // The number of enemies whose objects haven't been removed yet, including dead enemies.
    virtual int GetTargetCount() const;
    const std::vector<Ref<FieldObject>>& GetTargetlist() const { return target_list; }

protected:
    // Fills `target_list` with all enemies of this battle that have been created so far.
    void RefreshTargets();

    std::vector<Ref<FieldObject>> target_list;
};

}
