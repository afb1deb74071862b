#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

class EventTeamConflictMenu;
class EventTeamConflictMenuPartyAbilityTop;
class EventTeamConflictMenuPartyEquipTop;
class EventTeamConflictMenuPartyFormationTop;
class EventTeamConflictMenuPartyMemberSelect;

// The pages on which the player works on one of his teams.
class EventTeamConflictMenuPartyMake final : public Behaviour {
public:
    enum class StateMenu { None, Next, MemberSelect, EquipTop, FormationTop, AbilityTop };

    Ref<EventTeamConflictMenu> _manager;
    Ref<EventTeamConflictMenuPartyMemberSelect> _selectMemberMenu;
    Ref<EventTeamConflictMenuPartyEquipTop> _equipTopMenu;
    Ref<EventTeamConflictMenuPartyFormationTop> _formationTopMenu;
    Ref<EventTeamConflictMenuPartyAbilityTop> _abilityTopMenu;

    // Until he has left it.
    Task<> Edit(StateMenu page, int teamNum);
};

}
