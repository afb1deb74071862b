#pragma once

#include "game/battle/pawn/states/AttackStates.h"

namespace solvane {

class EnemyController;
class PlayerController;

// Falls dead.
class PawnDeadStartActionState final : public BattlePawnActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    ActionStateEventId next_state_id = ActionStateEventId::None;
};

// Lies dead. After a moment, and his last words, those who wait for it hear of it.
class PawnDeadActionState final : public BattlePawnActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    float delay_time = 0;
    bool dead_action = false;
    ActionStateEventId next_state_id = ActionStateEventId::None;
};

class PawnRevivalActionState final : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    float interval = 0;
};

// Leaves the fight to another member of the party, who comes with the next state.
class PawnCharaChangeOutActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    void Hide();
};

class PawnCharaChangeInActionState final : public PawnSkillActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    Task<> Appear();
    ActionStateEventId Pace() const;

    Ref<PlayerController> l_control_player;
    glm::vec3 look_at_offset = {0, 0, 0};
    float visible_time = 0;
};

// An enemy with several HP gauges goes on with the next.
class EnemyHPGaugeChangeActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
    void Exit() override;

private:
    Ref<EnemyController> enemy;
};

}
