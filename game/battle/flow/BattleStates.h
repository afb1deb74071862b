#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/BattleContext2.h"

namespace solvane {

// The states of BattleManager, one for each part of a battle. The rules of a battle are either a
// BattleContext or a BattleContext2. States whose names end in 2 are for battles with a BattleContext2.
struct BattleStates {
    using Machine = StateMachine<BattleManager>;
    static Own<Machine> Make(BattleManager& battle);
    static bool IsWaiting(const Machine& machine);
    static bool IsFighting(const Machine& machine);
    static bool IsStarting(const Machine& machine);
    static bool IsRetiring(const Machine& machine);
    // Whether StartBattle must refuse a new battle, for example during the opening of another battle. False
    // during a fight, because a new battle may replace the running battle.
    static bool IsBusy(const Machine& machine);

    class State : public Machine::State {
    protected:
        using Id = BattleManager::BattleStateId;
        // False once BattleManager has moved on to another state. Coroutines of this state must not send
        // events then.
        bool IsCurrent() const { return stateMachine().CurrentState() == this; }
        void SendEvent(Id event) {
            if (IsCurrent()) stateMachine().SendEvent(int(event));
        }
        // Waits for `step`, such as the battle's opening. If `step` fails, logs the error and returns false.
        // The caller must then make sure that the player doesn't stay stuck in the battle.
        Task<bool> Succeeds(Task<> step);
        // Calls `battle_context().Exit()`, hides the battle area, and returns camera and HUD to the field.
        // Call this only in battles with a BattleContext.
        void ReturnToField();
        BattleContext& battle_context() const { return *context().battle_context(); }
        Battle::BattleContext::BattleContext2& battle_context2() const {
            return *context().battle_context2();
        }
    };

    class WaitState;
    class BattleStartState;
    class BattleState;
    class BattleEndStateBase;
    class BattleEndState;
    class GameOverState;
    class EscapeState;
    class RetireState;
    class BattleRetryState;
    class BattleContextInitState;
    class BattleStartState2;
    class BattleState2;
    class BattleEndState2;
    class BattleRetryState2;
    class RetireState2;
};

class BattleStates::BattleEndStateBase : public State {
protected:
    // Gives the battle's report to the BattleContext.
    void StoreReport();
    // Tells the party's fighters that the battle has ended, and restores their HP if
    // `battle_context().hp_all_heal()` is true.
    void EndPartyBattle();

    // Endings for each kind of battle. The first two return false if the battle is of another kind.
    bool FieldBattleGameOver(const std::string& name, BattleResult result);
    bool QuestBattleGameOver(const std::string& name, BattleResult result);
    void CommonBattleGameOver(const std::string& name);
    void GiveUpFieldBattle(const std::string& name, BattleResult result);
    bool IsMainStoryBattle() const;
};

// Shows the defeat, and offers a retry in battles that have one.
class BattleStates::GameOverState final : public BattleEndStateBase {
protected:
    void Enter() override;
    void Exit() override;

private:
    void OnLoseAnimEnd();
    Task<> OpenLoseResult(bool is_field);
    void Choose(bool is_field, bool is_retry, bool is_update_status);

    Ref<SceneObject> lose_result;
};

// Entered when the player gives up. The player's character says a parting line, then the battle ends.
class BattleStates::RetireState final : public BattleEndStateBase {
protected:
    void Enter() override;
    void Update() override;

private:
    Ref<BattleController> player_controller;
};

}
