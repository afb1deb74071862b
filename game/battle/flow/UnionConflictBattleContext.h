#pragma once

#include "game/battle/flow/TeamConflictBattleContext.h"

namespace solvane {

namespace ClientAPI {
struct RequestUnionStruggleEndBattle;
}

struct UnionConflictStart : ConflictStart {
    // What the server is to hear of the battle, but for who dealt how much damage: that stands in its report.
    Callback<const ClientAPI::RequestUnionStruggleEndBattle&> end_battle_param;
};

// A conflict between unions, whose event gives the player's party buffs of its own.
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
