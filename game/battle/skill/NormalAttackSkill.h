#pragma once

#include "game/battle/skill/ActiveSkill.h"

namespace solvane::skill {

// One attack of the chain. It hears whether the next was asked for while there is time for it; what comes too
// early or too late is forgotten.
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
    // Whether enough of it was seen for the next to begin.
    bool IsMinimumGuaranteeTime() const {
        return owner_state_machine->GetCurrentNormalizedTime() >= minimum_guarantee_time;
    }
};

}
