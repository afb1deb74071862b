#pragma once

#include "game/battle/flow/EnemyGroupAI.h"

namespace solvane {

// Sends everybody to his place, one a frame, and lets the player wait for the next attack.
class EnemyGroupAIMoveState : public StateMachine<EnemyGroupAI>::State {
protected:
    void Enter() override;
    void Update() override;

private:
    float attack_interval = 0;
    size_t index = 0;
};

// Draws how many attack, and who.
class EnemyGroupAIAttackerSelectorState : public StateMachine<EnemyGroupAI>::State {
protected:
    void Enter() override;
    void Update() override;

private:
    using Enemies = std::vector<Ref<EnemyController>>;
    // In the order in which they are taken.
    Enemies Candidates(EnemyAttackCharaLotteryType in_type) const;
    // Those who can be seen, or some ranks of them.
    Enemies Members() const;
    Enemies Members(std::initializer_list<EnemyController::EnemyType> in_ranks) const;
    Enemies InPlayersSight() const;
};

// Lasts until all attackers have reported their end, or have had their time.
class EnemyGroupAIAttackState : public StateMachine<EnemyGroupAI>::State {
protected:
    void Enter() override;
    void Update() override;

private:
    void End();

    float cancel_time = 0;
    size_t order_end = 0;
    // Who reports the end of an earlier attack comes too late.
    int round = 0;
};

}
