#pragma once

#include "game/battle/flow/BattleContext.h"

namespace solvane {

// Won once every enemy of the group has gone. A timer may end it, as the timer says.
class GroupBattleContext : public BattleContext {
public:
    explicit GroupBattleContext(BattleSetup in_setup);

    void Update(float in_delta_time) override;
    bool IsEnd() override;
    bool IsGameOver() override;
    void BattleEnd(BattleResult in_result) override;
    void DebugBattleEnd() override;

    // Of those who are still there, dead or alive.
    virtual int GetTargetCount() const;
    const std::vector<Ref<FieldObject>>& GetTargetlist() const { return target_list; }

protected:
    // Whoever is in the spawn slot by now.
    void RefreshTargets();

    std::vector<Ref<FieldObject>> target_list;
};

}
