#pragma once

#include "game/battle/pawn/states/AttackStates.h"

namespace solvane {

class EnemyController;
class PlayerController;

// Plays the fall of a character that dies.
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

// The character lies dead. After a moment, and after the character's last words, `dead_anim_end_action` is
// called.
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

// The character leaves the battle, while another member of the party comes in with
// PawnCharaChangeInActionState.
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

// An enemy that has lost one of its HP gauges continues with the next gauge.
class EnemyHPGaugeChangeActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
    void Exit() override;

private:
    Ref<EnemyController> enemy;
};

}
