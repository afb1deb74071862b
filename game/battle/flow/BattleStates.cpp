/*
 * Drives a battle from its opening to its end with a state machine, whose states send events that
 * the transition table in Make turns into the next state. There are two chains: one for rules in a
 * BattleContext, and one for rules in a BattleContext2, whose states derive from ComponentState.
 * Openings of both kinds and the winding up of the second run as tasks through Succeeds, which
 * turns errors into a false result and stops the task if the state is gone. Apart from retries,
 * which send no event themselves, finished battles lead back to WaitState.
 */
#include "game/battle/flow/BattleStates.h"

#include "engine/core/CatchAndLog.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/ui/DebugPanel.h"
#include "game/battle/ui/TargetOutlineComponent.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

static std::vector<std::string> StatusLines(const BattleParameter& enemy) {
    return {fmt::format("HP:{}", enemy.current_hp()),
            fmt::format("最大HP:{}", enemy.GetMaxHpBuffContainValue()),
            fmt::format("攻撃力:{}", enemy.GetAttackBuffContainValue()),
            fmt::format("防御力:{}", enemy.GetDefBuffContainValue()),
            fmt::format("防御貫通率:{}", enemy.GetDefPenetrationBuffContainValue()),
            fmt::format("会心率:{}", enemy.GetCriticalRatioBuffContainValue()),
            fmt::format("会心ダメージ:{}", enemy.GetCriticalBuffContainValue()),
            fmt::format("会心耐性:{}", enemy.GetResistCriticalBuffContainValue()),
            fmt::format("ガード力:{}", enemy.GetGuardBuffContainValue()),
            fmt::format("ガード貫通力:{}", enemy.GetGuardPenetrationRatioBuffContainValue()),
            fmt::format("スキル効果:{}", enemy.GetSkillBuffContainValue()),
            fmt::format("スキル耐性:{}", enemy.GetResistSkillBuffContainValue()),
            fmt::format("出血耐性:{}", enemy.GetResistInjuredBuffContainValue()),
            fmt::format("気絶耐性:{}", enemy.GetResistRearBuffContainValue())};
}

namespace {

// Runs debug commands during a fight, and shows the status of the enemy that the player targets.
class DeveloperStep {
public:
    void Update(IEventBattleEnd& rules) {
        DebugParameter& debug = GameDataAccessor::instance()->temp->debug_parameter;
        // The exchange clears the request, so that it runs once and not again in each frame.
        if (std::exchange(debug.battle_end, false)) rules.DebugBattleEnd();
        if (std::exchange(debug.player_dead, false)) rules.PlayerDead();
        ShowEnemyStatus(debug);
    }
    // Update no longer runs after the fight, so the panel and the outline have to be removed here.
    void Leave() {
        enemy_status.Hide();
        enemy_outline->Detach();
    }

private:
    void ShowEnemyStatus(const DebugParameter& debug) {
        const auto& enemy = debug.player_target_controller;
        const BattleParameter* parameter = enemy ? enemy->GetBattleParameter() : nullptr;
        // If the status is visible but no enemy is targeted, the panel stays open without lines.
        if (!debug.is_enemy_status_visible)
            enemy_status.Hide();
        else
            enemy_status.Show(parameter ? StatusLines(*parameter) : std::vector<std::string>());
        const bool is_shown = debug.is_enemy_status_visible && enemy;
        enemy_outline->Attach(is_shown ? &enemy->GetOwner()->object() : nullptr, {});
    }

    DebugPanel enemy_status;
    const Own<TargetOutlineComponent> enemy_outline = engine::Make<TargetOutlineComponent>();
};

}

// Returns false if the step failed, after logging the error. Throws Cancelled if the step was
// cancelled or this state was destroyed meanwhile.
Task<bool> BattleStates::State::Succeeds(Task<> step) {
    bool has_failed = false;
    try {
        co_await step;
    } catch (const Cancelled&) {
        throw;
    } catch (...) {
        // After the scene was closed, errors don't matter.
        has_failed = !IsDestroyed();
        if (has_failed) LogCurrentException(DebugName());
    }
    // Also applies to a step that succeeded. The exception keeps the caller from going on and
    // sending events from a destroyed state.
    if (IsDestroyed()) throw Cancelled();
    co_return !has_failed;
}

class BattleStates::WaitState final : public State {
    void Enter() override {
        context().SetBackKey(false);
        // There may be no BattleContext to clean up, hence the check.
        if (const auto& ended = context().battle_context()) ended->OnDestroy();
    }
};

// States for battles with a BattleContext. `context()` returns the BattleManager.

void BattleStates::State::ReturnToField() {
    // Undoes what the battle changed in the field. BattleStartState calls this if the opening
    // fails or is broken off, and BattleState whenever it is left, also for a retry.
    const auto data = context().battle_data_assessor;
    const auto hud = PlayerUI::instance();
    BattleSteps::HideArea();
    data->ClearCutInCanvas();
    battle_context().Exit();
    BattleSteps::FollowPlayer(data->GetCameraParameters(0));
    hud->BattleEnd();
}

class BattleStates::BattleStartState final : public State {
    void Enter() override {
        // Must come first, because the opening below works with the rules that this call takes
        // over.
        context().TakeNextRules();
        is_beginning = true;
        Begin().Forget();
    }
    // If the battle is broken off during its opening, restore the field's camera and HUD.
    void Exit() override {
        // After a finished opening the flag is false, so the normal change to BattleState leaves
        // the battle's camera and HUD alone.
        if (is_beginning) ReturnToField();
    }

    Task<> Begin() {
        const bool has_begun = co_await Succeeds(battle_context().Enter());
        // Clear the flag before any event is sent. Otherwise Exit would call ReturnToField
        // although the fight is just starting, or a second time after a failure.
        is_beginning = false;
        if (has_begun) co_return SendEvent(Id::Battle);
        // An error while restoring the field is only logged, so that the battle still ends and the
        // machine gets back to WaitState.
        CatchAndLog(*this, [this] { ReturnToField(); });
        battle_context().BattleEnd(BattleResult::Done);
        SendEvent(Id::Wait);
    }

    bool is_beginning = false;
};

class BattleStates::BattleState final : public State {
    void Enter() override {
        context().CameraRigParameterChange(battle_context().CurrentEnemyCount());
        if (battle_context().background_npc_dissemble()) BattleSteps::SetBystandersHidden(true);
    }

    void Update() override {
        developer.Update(battle_context());
        // The order decides what counts if several things happen in one frame. If the party and
        // the last enemy die together, the battle is lost. If the battle is won just as IsGameOver
        // becomes true, it is won. The rules are only updated while none of the three holds.
        if (battle_context().IsPartyDead())
            SendEvent(Id::GameOver);
        else if (battle_context().IsEnd())
            SendEvent(Id::BattleEnd);
        else if (battle_context().IsGameOver())
            SendEvent(Id::GameOver);
        else
            battle_context().Update(context().delta_time());
    }

    void Exit() override {
        // Also removes the limit, as a maximum of 0 allows any number of words.
        context().current_onomatope_count = context().max_onomatope_count = 0;
        // Must mirror the condition in Enter, or the bystanders would stay hidden after the
        // battle.
        if (battle_context().background_npc_dissemble()) BattleSteps::SetBystandersHidden(false);
        developer.Leave();
        ReturnToField();
    }

    DeveloperStep developer;
};

void BattleStates::BattleEndStateBase::StoreReport() {
    // The states call this before BattleEnd, so that the report is already in the rules when the
    // battle's end is announced.
    battle_context().battle_report_data_list = context().battle_report_data;
}

void BattleStates::BattleEndStateBase::EndPartyBattle() {
    // Restore the party's HP if `hp_all_heal()` is true. BattleContext::Exit has already called BattleEnd for
    // all fighters, but without restoring HP.
    for (const auto& member : context().GetGroupControllerList(ObjectGroup::Player))
        member->BattleEnd(battle_context().hp_all_heal());
}

class BattleStates::BattleEndState final : public BattleEndStateBase {
    void Enter() override {
        StoreReport();
        battle_context().BattleEnd(BattleResult::Clear);
        EndPartyBattle();
        SendEvent(Id::Wait);
    }
};

class BattleStates::EscapeState final : public BattleEndStateBase {
    void Enter() override {
        StoreReport();
        // Unlike in BattleEndState, the party's battle ends before that of the rules.
        EndPartyBattle();
        battle_context().BattleEnd(BattleResult::Escape);
        SendEvent(Id::Wait);
    }
};

class BattleStates::BattleRetryState final : public State {
    // Sends no event. No transition starts at this state, so only the events that work from any
    // state lead out of it.
    void Enter() override { battle_context().BattleEnd(BattleResult::Retry); }
};

// States for battles with a BattleContext2, whose rules are put together from components

namespace {

// Common base of the states for a BattleContext2. IsBusy also relies on it to recognize them.
class ComponentState : public BattleStates::State {
protected:
    // Runs a step of the opening. If it fails, the battle ends.
    Task<> Begin(Task<> step, Id event) {
        if (co_await Succeeds(step)) co_return SendEvent(event);
        // The result is set before winding up, because WindUp only runs TaskExit and doesn't end
        // the battle itself.
        battle_context2().BattleEnd(BattleResult::Done);
        co_await WindUp();
    }
    Task<> WindUp() {
        // The result is ignored on purpose: even if TaskExit fails, the machine has to reach
        // WaitState, or it would be stuck here.
        co_await Succeeds(battle_context2().TaskExit());
        SendEvent(Id::Wait);
    }
};

}

class BattleStates::BattleContextInitState final : public ComponentState {
    void Enter() override {
        // Init belongs to the new rules, so they have to be taken over before it is called.
        context().TakeNextRules();
        Begin(battle_context2().Init(), Id::BattleStart).Forget();
    }
};

class BattleStates::BattleStartState2 final : public ComponentState {
    void Enter() override { Begin(battle_context2().Enter(), Id::Battle).Forget(); }
};

class BattleStates::BattleState2 final : public ComponentState {
    void Update() override {
        developer.Update(battle_context2());
        const BattleResult result = battle_context2().GetBattleResult();
        // Other results don't end the fight here. Retry and Retire come as events from elsewhere.
        if (result == BattleResult::Clear || result == BattleResult::GameOver) SendEvent(Id::BattleEnd);
        // Runs even in the frame in which the end was found, unlike in BattleState.
        battle_context2().Update(context().delta_time());
    }
    void Exit() override { developer.Leave(); }

    DeveloperStep developer;
};

class BattleStates::BattleEndState2 final : public ComponentState {
    // Follows both victory and defeat, since these battles have no separate state for a lost
    // fight.
    void Enter() override { WindUp().Forget(); }
};

class BattleStates::BattleRetryState2 final : public ComponentState {
    void Enter() override { Restart().Forget(); }

    Task<> Restart() {
        battle_context2().BattleEnd(BattleResult::Retry);
        // Waits for the old round to be wound up before Retry starts over. A failure in TaskExit
        // is logged and doesn't prevent the retry.
        co_await Succeeds(battle_context2().TaskExit());
        battle_context2().Retry();
    }
};

class BattleStates::RetireState2 final : public ComponentState {
    void Enter() override {
        // Nothing else has set a result when the player retires, so do it before winding up.
        battle_context2().BattleEnd(BattleResult::Retire);
        WindUp().Forget();
    }
};

// State machine

Own<BattleStates::Machine> BattleStates::Make(BattleManager& battle) {
    using Id = BattleManager::BattleStateId;
    auto made = engine::Make<Machine>(battle);
    Machine& machine = *made;
    // These three events work in every state, so a battle can be broken off or a new one started
    // at any time. The others have an effect only in the states listed for them: Escape, for
    // example, only during BattleState.
    machine.AddAnyTransition<WaitState>(int(Id::Wait));
    machine.AddAnyTransition<BattleStartState>(int(Id::BattleStart));
    machine.AddAnyTransition<BattleContextInitState>(int(Id::BattleContextInit));
    machine.AddTransition<BattleStartState, BattleState>(int(Id::Battle));
    machine.AddTransition<BattleState, BattleEndState>(int(Id::BattleEnd));
    machine.AddTransition<BattleState, GameOverState>(int(Id::GameOver));
    machine.AddTransition<BattleState, EscapeState>(int(Id::Escape));
    machine.AddTransition<BattleState, RetireState>(int(Id::Retire));
    machine.AddTransition<BattleState, BattleRetryState>(int(Id::Retry));
    // A lost battle can be retried from the game over state as well as during the fight.
    machine.AddTransition<GameOverState, BattleRetryState>(int(Id::Retry));
    // BattleStart also has a transition from any state. Here the specific one has to take
    // precedence, or a battle with a BattleContext2 would enter BattleStartState.
    machine.AddTransition<BattleContextInitState, BattleStartState2>(int(Id::BattleStart));
    machine.AddTransition<BattleStartState2, BattleState2>(int(Id::Battle));
    machine.AddTransition<BattleState2, BattleEndState2>(int(Id::BattleEnd));
    machine.AddTransition<BattleState2, BattleRetryState2>(int(Id::Retry));
    machine.AddTransition<BattleState2, RetireState2>(int(Id::Retire));
    // No battle is running at first, so the machine waits for BattleStart or BattleContextInit.
    machine.SetStartState<WaitState>();
    return made;
}

bool BattleStates::IsWaiting(const Machine& machine) { return machine.IsCurrentState<WaitState>(); }
bool BattleStates::IsFighting(const Machine& machine) {
    return machine.IsCurrentState<BattleState>() || machine.IsCurrentState<BattleState2>();
}
// Covers only battles with a BattleContext. The opening of the other kind counts as busy in
// IsBusy.
bool BattleStates::IsStarting(const Machine& machine) { return machine.IsCurrentState<BattleStartState>(); }
bool BattleStates::IsRetiring(const Machine& machine) { return machine.IsCurrentState<RetireState>(); }
bool BattleStates::IsBusy(const Machine& machine) {
    // True during the opening of either kind of battle, and for a BattleContext2 also while it
    // ends, restarts or is given up. BattleEndState2 is busy, for example, but BattleEndState
    // isn't.
    return machine.IsCurrentState<BattleStartState>() ||
           (machine.IsCurrentState<ComponentState>() && !machine.IsCurrentState<BattleState2>());
}

}
