#pragma once

#include "game/battle/flow/EnemyGroupAI.h"

namespace solvane {

// Sends the enemies to their places, one in each frame, and then waits until the next attack is due.
class EnemyGroupAIMoveState : public StateMachine<EnemyGroupAI>::State {
protected:
    void Enter() override;
    void Update() override;

private:
    float attack_interval = 0;
    size_t index = 0;
};

// Chooses at random how many enemies attack, and which ones.
class EnemyGroupAIAttackerSelectorState : public StateMachine<EnemyGroupAI>::State {
protected:
    void Enter() override;
    void Update() override;

private:
    using Enemies = std::vector<Ref<EnemyController>>;
    // The enemies that may attack, with the first choice in front.
    Enemies Candidates(EnemyAttackCharaLotteryType in_type) const;
    // The living enemies of the group, without enemies whose model is fully transparent.
    Enemies Members() const;
    // Like Members(), but only enemies of the types `in_ranks`.
    Enemies Members(std::initializer_list<EnemyController::EnemyType> in_ranks) const;
    // The enemies in front of the player's character.
    Enemies InPlayersSight() const;
};

// Lasts until all attackers have finished, or their time is up.
class EnemyGroupAIAttackState : public StateMachine<EnemyGroupAI>::State {
protected:
    void Enter() override;
    void Update() override;

private:
    void End();

    float cancel_time = 0;
    size_t order_end = 0;
    // Counts the attack rounds, so that an attacker that finishes late isn't counted in the next round.
    int round = 0;
};

}
