#pragma once

#include "game/battle/flow/TeamConflictBattleContext.h"

namespace solvane {

namespace ClientAPI {
struct RequestUnionStruggleEndBattle;
}

struct UnionConflictStart : ConflictStart {
    // Receives the report for the server, without the damage that each fighter dealt. The damage is in
    // `battle_report_data_list`.
    Callback<const ClientAPI::RequestUnionStruggleEndBattle&> end_battle_param;
};

// A team conflict between unions. The player's party gets the buffs of the union event.
class UnionConflictBattleContext final : public TeamConflictBattleContext {
public:
    UnionConflictBattleContext(BattleSetup in_setup, UnionConflictStart in_start, float in_time_limit);

protected:
    void Report(BattleResult in_result) override;
    void AddPartySpecialBuff() override;

private:
    int HpInPercent() const;

    const int maxTimer;
    Callback<const ClientAPI::RequestUnionStruggleEndBattle&> end_battle_param;
};

class UnionConflictBattleContextComponent final : public TeamConflictBattleContextComponent {
public:
    using TeamConflictBattleContextComponent::StartBattle;
    Task<Ref<UnionConflictBattleContext>> StartBattle(UnionConflictStart in_start);
};

}
