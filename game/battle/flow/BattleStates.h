#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/BattleContext2.h"

namespace solvane {

// What the director does in each part of a battle. Those whose names end in 2 run battles of components.
struct BattleStates {
    using Machine = StateMachine<BattleManager>;
    static Own<Machine> Make(BattleManager& battle);
    static bool IsWaiting(const Machine& machine);
    static bool IsFighting(const Machine& machine);
    static bool IsStarting(const Machine& machine);
    static bool IsRetiring(const Machine& machine);
    // It begins, or rules of components wind it up; another one would get in between.
    static bool IsBusy(const Machine& machine);

    class State : public Machine::State {
    protected:
        using Id = BattleManager::BattleStateId;
        // What comes once the director has gone on to something else is too late.
        bool IsCurrent() const { return stateMachine().CurrentState() == this; }
        void SendEvent(Id event) {
            if (IsCurrent()) stateMachine().SendEvent(int(event));
        }
        // Waits for the rules. What fails there is logged, and must not keep the player in a battle.
        Task<bool> Succeeds(Task<> step);
        // Everything that the fight had taken, for rules in a class.
        void GiveBack();
        BattleContext& rules() const { return *context().battle_context(); }
        Battle::BattleContext::BattleContext2& rules2() const { return *context().battle_context2(); }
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
    // The rules get the report.
    void HandOver();
    // The party goes back to peace.
    void NoticeEnd();

    // How a defeat ends, by what the player was doing; the first that applies. False when it doesn't.
    bool FieldBattleGameOver(const std::string& name, BattleResult result);
    bool QuestBattleGameOver(const std::string& name, BattleResult result);
    void CommonBattleGameOver(const std::string& name);
    void GiveUpFieldBattle(const std::string& name, BattleResult result);
    bool IsMainStoryBattle() const;
};

// The battle is lost: shows it, and offers another try where there is one.
class BattleStates::GameOverState final : public BattleEndStateBase {
protected:
    void Enter() override;
    void Exit() override;

private:
    void LoseAnimEnd();
    Task<> OpenLoseResult(bool is_field);
    void Choose(bool is_field, bool is_retry, bool is_update_status);

    Ref<SceneObject> lose_result;
};

// The player gives up; his character has the last word.
class BattleStates::RetireState final : public BattleEndStateBase {
protected:
    void Enter() override;
    void Update() override;

private:
    Ref<BattleController> player_controller;
};

}
