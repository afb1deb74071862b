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
    void BattleRepeat(Callback<> in_load_end_event) override;
    void BattleRepeatEnd() override { SetTarget(GetBattleEnemyGroupId()); }
    void DebugBattleEnd() override;

    // Those who are still there, dead or alive.
    int GetTargetCount() const;
    const std::vector<Ref<FieldObject>>& GetTargetlist() const { return target_list; }

protected:
    using BattleContext::SetTarget;
    void SetTarget(int in_generate_id);

    std::vector<Ref<FieldObject>> target_list;
};

}
