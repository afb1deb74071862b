#pragma once

#include "game/battle/pawn/BattlePawnActionStateMachine.h"

namespace solvane::skill {

// What a character's active skills and its passive ability have in common.
class SkillBase : public Object {
public:
    Ref<PawnObject> owner;
    Ref<BattlePawnActionStateMachine> owner_state_machine;
    int skill_id = 0;

    virtual void BattleStart() = 0;
    virtual void BattleEnd() = 0;

protected:
    void SetOwner(PawnObject& in_owner, int in_skill_id);
    BattleController& controller() const { return *owner_state_machine->battle_controller; }
};

}
