#pragma once

#include "game/battle/skill/ActiveSkill.h"

namespace solvane::skill {

// One attack in the chain of normal attacks. The player can request the next attack only during a certain
// part of the animation; earlier and later requests are ignored.
class NormalAttackSkill final : public ActiveSkill {
public:
    bool next_attack = false;

    void Enter() override {
        guard_break_data.reset();
        next_attack = false;
        ActiveSkill::Enter();
    }
    void Update(float in_delta_time) override {
        ActiveSkill::Update(in_delta_time);
        const bool isAsked = std::exchange(owner_state_machine->normal_attack, false);
        if (isAsked && IsReceptionCommand()) next_attack = true;
    }
    void Exit() override {
        next_attack = false;
        ActiveSkill::Exit();
    }
    // Whether the attack has been shown long enough for the next one to begin.
    bool IsMinimumGuaranteeTime() const {
        return owner_state_machine->GetCurrentNormalizedTime() >= minimum_guarantee_time;
    }
};

}
