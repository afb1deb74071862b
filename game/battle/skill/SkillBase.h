#pragma once

#include "engine/core/Object.h"

namespace solvane {

class BattleController;
class BattlePawnActionStateMachine;
class PawnObject;

namespace skill {

// Base class of a character's active skills and of its PassiveSkill.
class SkillBase : public Object {
public:
    Ref<PawnObject> owner;
    Ref<BattlePawnActionStateMachine> owner_state_machine;
    int skill_id = 0;

    virtual void BattleStart() = 0;
    virtual void BattleEnd() = 0;

protected:
    void SetOwner(PawnObject& in_owner, int in_skill_id);
    BattleController& controller() const;
};

}
}
