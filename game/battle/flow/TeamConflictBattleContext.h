#pragma once

#include "engine/cameras/CameraBrain.h"
#include "engine/cameras/CameraTargetGroup.h"
#include "game/battle/flow/BattleContextComponent.h"

namespace solvane {

// The parties of a team conflict, its timer and its callbacks.
struct ConflictStart {
    std::vector<Ref<BattleController>> player_party, enemy_party;
    // The timer starts after the start animation. Null if there is no time limit.
    Ref<TimerUI> timer_ui;
    // Called after the start animation, when the fight begins.
    Callback<> start_anim_end;
    Callback<BattleResult> battle_end_event;
    // Called after the end animation. The context has the battle's report by then.
    Callback<> end_ui_anim_end;
};

// A battle between two parties that fight automatically. It ends once one party is dead. When the time is up,
// the party with more of its HP left wins. A draw is reported as BattleResult::Escape.
class TeamConflictBattleContext : public BattleContext {
public:
    TeamConflictBattleContext(BattleSetup in_setup, ConflictStart in_start, float in_time_limit);

    void Update(float in_delta_time) override;
    bool IsEnd() override;
    // Always false, as IsEnd also recognizes a defeat.
    bool IsPartyDead() override { return false; }
    // Ignores the argument and determines the result itself.
    void BattleEnd(BattleResult) override;
    void DebugBattleEnd() override {}
    void PlayerDead() override {}
    Task<> CreateEnemyGroupAI() override { co_return; }

protected:
    // Shared pointers, as the parameters are still needed when the pawns of dead fighters are gone.
    using Party = std::vector<std::shared_ptr<BattleParameter>>;

    // Called with the result at the end of the battle, before `BattleEndEvent` is called.
    virtual void Report(BattleResult in_result) {}
    std::vector<Ref<BattleController>> Enemies() const override;
    // The next three functions have nothing to do: TeamConflictBattleScene sets the targets and the camera,
    // and all fighters fight automatically.
    Task<> SetTarget() override { co_return; }
    void SetAutoBattle() override {}
    void ChangeCameraParam() override {}

    void SetActionMap() override { battle_action_map_id = SolvaneActionsAssessor::ActionMapID::UICommon; }

    const Party player_party, enemy_party;
    const Ref<TimerUI> timer_ui;

private:
    void StartTimer();
    bool IsTimeUp() const;
    BattleResult Result() const;

    Callback<> start_event, end_ui_anim_end;
};

// Starts a team conflict, a battle between two parties that fight automatically. This object is in the middle
// of the battle, with the player's party to the left and the opponents to the right.
class TeamConflictBattleContextComponent : public BattleContextComponent {
public:
    BattleUIData battle_ui_data;
    // In seconds.
    float time_limit = 180;
    // Metres between the parties at the start.
    float init_distance = 8;
    // The cameras for the opening and for the fight. The second one keeps all fighters in view. Each may be
    // null.
    Ref<VirtualCamera> first_camera, battlet_camera;
    Ref<CameraTargetGroup> camera_target;
    CameraBrain::Blend blend;

    using BattleContextComponent::StartBattle;
    // The task ends when the battle has been handed over to BattleManager.
    Task<Ref<TeamConflictBattleContext>> StartBattle(ConflictStart in_start);

protected:
    BattleSetup MakeConflictSetup();
    Task<> Begin(Own<TeamConflictBattleContext> context);

private:
    // Not supported: StartBattle creates the battle from a ConflictStart, which contains both parties.
    Task<Own<BattleContext>> CreateBattleContext(int) override { co_return nullptr; }
};

}
