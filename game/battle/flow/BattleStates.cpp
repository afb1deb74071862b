#include "game/battle/flow/BattleStates.h"

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

Task<> BattleStates::State::Then(Task<> step, Id event) {
    const Ref<Object> running = context().rules;
    co_await step;
    if (stateMachine().CurrentState() == this && running == Ref<Object>(context().rules)) SendEvent(event);
}

class BattleStates::WaitState final : public State {
    void Enter() override { context().SetBackKey(false); }
};

// Battles whose rules stand in a class

class BattleStates::BattleStartState final : public State {
    void Enter() override {
        context().TakeNextRules();
        Then(rules().Enter(), Id::Battle).Forget();
    }
};

class BattleStates::BattleState final : public State {
    void Enter() override {
        context().CameraRigParameterChange(rules().CurrentEnemyCount());
        if (rules().background_npc_dissemble()) MakeRoom(true);
    }

    void Update() override {
        DebugParameter& debug = GameDataAccessor::instance()->temp->debug_parameter;
        if (std::exchange(debug.battle_end, false)) rules().DebugBattleEnd();
        if (std::exchange(debug.player_dead, false)) rules().PlayerDead();
        if (rules().IsPartyDead())
            SendEvent(Id::GameOver);
        else if (rules().IsEnd())
            SendEvent(Id::BattleEnd);
        else if (rules().IsGameOver())
            SendEvent(Id::GameOver);
        else
            rules().Update(context().delta_time());
    }

    void Exit() override {
        context().current_onomatope_count = context().max_onomatope_count = 0;
        if (rules().background_npc_dissemble()) MakeRoom(false);
        const auto data = context().battle_data_assessor;
        BattleSteps::HideArea();
        data->ClearCutInCanvas();
        rules().Exit();
        const auto hud = PlayerUI::instance();
        const auto field = data->GetCameraParameters(0);
        hud->camera_controller->StartChangeFOV(field.fov, field.fov_blend_time);
        BattleSteps::FollowPlayer(field);
        hud->BattleEnd();
    }

    // The crowd and the field's things leave the place to the fight.
    void MakeRoom(bool fights) {
        const auto hud = PlayerUI::instance();
        if (hud && hud->owner && hud->owner->background_npc_manager) {
            const auto crowd = hud->owner->background_npc_manager;
            if (fights) crowd->DissembleObject();
            crowd->create_enables = !fights;
        }
        ObjectManager::instance()->SetObjectsActive(!fights, "FieldObject");
        if (hud) hud->SetFieldMessagesActive(!fights);
    }
};

void BattleStates::BattleEndStateBase::Exit() { rules().OnDestroy(); }

void BattleStates::BattleEndStateBase::HandOver() {
    rules().battle_report_data_list = context().battle_report_data;
}

void BattleStates::BattleEndStateBase::NoticeEnd() {
    const bool heals = rules().hp_all_heal();
    for (const auto& enemy : context().GetGroupControllerList(ObjectGroup::Enemy))
        if (Battle::BattleUtility::IsAlive(*enemy)) enemy->BattleEnd(heals);
    for (const auto& member : context().GetGroupControllerList(ObjectGroup::Player))
        member->BattleEnd(heals);
}

class BattleStates::BattleEndState final : public BattleEndStateBase {
    void Enter() override {
        HandOver();
        rules().BattleEnd(BattleResult::Clear);
        NoticeEnd();
        SendEvent(Id::Wait);
    }
};

class BattleStates::EscapeState final : public BattleEndStateBase {
    void Enter() override {
        HandOver();
        NoticeEnd();
        rules().BattleEnd(BattleResult::Escape);
        SendEvent(Id::Wait);
    }
};

class BattleStates::BattleRetryState final : public State {
    void Enter() override { rules().BattleEnd(BattleResult::Retry); }
};

// Battles of components

class BattleStates::BattleContextInitState final : public State {
    void Enter() override {
        context().TakeNextRules();
        Then(rules2().Init(), Id::BattleStart).Forget();
    }
};

class BattleStates::BattleStartState2 final : public State {
    void Enter() override { Then(rules2().Enter(), Id::Battle).Forget(); }
};

class BattleStates::BattleState2 final : public State {
    void Update() override {
        const BattleResult result = rules2().GetBattleResult();
        if (result == BattleResult::Clear || result == BattleResult::GameOver) SendEvent(Id::BattleEnd);
        rules2().Update(context().delta_time());
    }
};

class BattleStates::BattleEndState2 final : public State {
    void Enter() override { Then(rules2().TaskExit(), Id::Wait).Forget(); }
};

// The rules bring the battle back, or end it.
class BattleStates::BattleRetryState2 final : public State {
    void Enter() override { Restart().Forget(); }
    Task<> Restart() {
        rules2().BattleEnd(BattleResult::Retry);
        co_await rules2().TaskExit();
        rules2().Retry();
    }
};

class BattleStates::RetireState2 final : public State {
    void Enter() override {
        rules2().BattleEnd(BattleResult::Retire);
        Then(rules2().TaskExit(), Id::Wait).Forget();
    }
};

// The whole

Own<BattleStates::Machine> BattleStates::Make(BattleManager& battle) {
    using Id = BattleManager::BattleStateId;
    auto made = engine::Make<Machine>(battle);
    Machine& machine = *made;
    machine.AddAnyTransition<WaitState>(int(Id::Wait));
    machine.AddAnyTransition<BattleStartState>(int(Id::BattleStart));
    machine.AddAnyTransition<BattleContextInitState>(int(Id::BattleContextInit));
    machine.AddTransition<BattleStartState, BattleState>(int(Id::Battle));
    machine.AddTransition<BattleState, BattleEndState>(int(Id::BattleEnd));
    machine.AddTransition<BattleState, GameOverState>(int(Id::GameOver));
    machine.AddTransition<BattleState, EscapeState>(int(Id::Escape));
    machine.AddTransition<BattleState, RetireState>(int(Id::Retire));
    machine.AddTransition<BattleState, BattleRetryState>(int(Id::Retry));
    machine.AddTransition<GameOverState, BattleRetryState>(int(Id::Retry));
    machine.AddTransition<BattleContextInitState, BattleStartState2>(int(Id::BattleStart));
    machine.AddTransition<BattleStartState2, BattleState2>(int(Id::Battle));
    machine.AddTransition<BattleState2, BattleEndState2>(int(Id::BattleEnd));
    machine.AddTransition<BattleState2, BattleRetryState2>(int(Id::Retry));
    machine.AddTransition<BattleState2, RetireState2>(int(Id::Retire));
    machine.SetStartState<WaitState>();
    return made;
}

bool BattleStates::IsWaiting(const Machine& machine) { return machine.IsCurrentState<WaitState>(); }
bool BattleStates::IsFighting(const Machine& machine) {
    return machine.IsCurrentState<BattleState>() || machine.IsCurrentState<BattleState2>();
}
bool BattleStates::IsStarting(const Machine& machine) { return machine.IsCurrentState<BattleStartState>(); }
bool BattleStates::IsRetiring(const Machine& machine) { return machine.IsCurrentState<RetireState>(); }

}
