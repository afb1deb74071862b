/*
 * Fits the battle flow of TeamConflictBattleScene to unions by overriding how both parties are
 * loaded and forgotten, how the battle starts and reports its result, and which scene follows.
 */
#pragma once

#include "game/modes/auto-battle/TeamConflictBattleScene.h"
#include "game/net/api/UnionStruggleAPI.h"

namespace solvane {

// An auto battle between the teams of two unions.
class UnionConflictBattleScene final : public TeamConflictBattleScene {
protected:
    ConflictParty LoadParty() const override;
    ConflictParty LoadEnemyParty() const override;
    Adjustments GetOpponentAdjustments() const override;
    // `place` goes into a task by reference, so it must stay alive until that task has ended.
    Task<Ref<TeamConflictBattleContext>> StartBattle(TeamConflictBattleContextComponent& place,
                                                     ConflictStart start) override;
    Task<TeamConflictBattleResulWindowtData> Report() override;
    SceneManager::Scene PrepareNextScene() const override;
    void ForgetParties() const override;

private:
    bool HasBonus() const;

    ClientAPI::RequestUnionStruggleEndBattle endRequest;
};

}
