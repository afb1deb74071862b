#pragma once

#include "engine/cameras/CameraBrain.h"
#include "engine/cameras/CameraTargetGroup.h"
#include "game/battle/flow/BattleContextComponent.h"

namespace solvane {

// With whom and for whom a conflict is fought.
struct ConflictStart {
    std::vector<Ref<BattleController>> player_party, enemy_party;
    // Counts from the end of the start animation on; without it there is no limit.
    Ref<TimerUI> timer_ui;
    // The fight begins.
    Callback<> start_anim_end;
    Callback<BattleResult> battle_end_event;
    // The end has been shown; the context then has the battle's report.
    Callback<> end_ui_anim_end;
};

// Two parties who fight by themselves. It ends once one of them has fallen. When the time is up, the party
// that has kept more of its HP has won. Escape stands for a draw.
class TeamConflictBattleContext : public BattleContext {
public:
    TeamConflictBattleContext(BattleSetup in_setup, ConflictStart in_start, float in_time_limit);

    void Update(float in_delta_time) override;
    bool IsEnd() override;
    // A defeat is an end like the others.
    bool IsPartyDead() override { return false; }
    // Finds the result itself.
    void BattleEnd(BattleResult) override;
    void DebugBattleEnd() override {}
    void PlayerDead() override {}
    Task<> CreateEnemyGroupAI() override { co_return; }

protected:
    // They outlast the pawns of those who have fallen.
    using Party = std::vector<std::shared_ptr<BattleParameter>>;

    // Before anybody else hears of it.
    virtual void Report(BattleResult in_result) {}
    std::vector<Ref<BattleController>> Enemies() const override;
    // The parties come with their targets, and the scene has the camera.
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

// Stands where such a battle takes place: in its middle, with the player's party to the left and the
// opponents to the right.
class TeamConflictBattleContextComponent : public BattleContextComponent {
public:
    BattleUIData battle_ui_data;
    // In seconds.
    float time_limit = 180;
    // Between the parties, when it begins.
    float init_distance = 8;
    // What is seen at first, and then the fight with all who take part; each may be missing.
    Ref<VirtualCamera> first_camera, battlet_camera;
    Ref<CameraTargetGroup> camera_target;
    CameraBrain::Blend blend;

    using BattleContextComponent::StartBattle;
    // Done when the director has the battle.
    Task<Ref<TeamConflictBattleContext>> StartBattle(ConflictStart in_start);

protected:
    BattleSetup ConflictSetup();
    Task<> Begin(Own<TeamConflictBattleContext> context);

private:
    // There is no conflict without parties.
    Task<Own<BattleContext>> CreateBattleContext(int) override { co_return nullptr; }
};

}
