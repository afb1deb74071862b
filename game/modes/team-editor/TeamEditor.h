#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

class EditedTeam;
class EventTeamConflictMenuPartyAbilityTop;
class EventTeamConflictMenuPartyEquipTop;
class EventTeamConflictMenuPartyFormationTop;
class EventTeamConflictMenuPartyMemberSelect;

// The pages on which the player edits one of his teams. Each mode derives its own, whose pages its menu
// awaits in a `Do`.
class TeamEditor : public Behaviour {
public:
    enum class StateMenu { None, Next, MemberSelect, EquipTop, FormationTop, AbilityTop };

    Ref<EventTeamConflictMenuPartyMemberSelect> _selectMemberMenu;
    Ref<EventTeamConflictMenuPartyEquipTop> _equipTopMenu;
    Ref<EventTeamConflictMenuPartyFormationTop> _formationTopMenu;
    Ref<EventTeamConflictMenuPartyAbilityTop> _abilityTopMenu;

protected:
    // Until he has left it.
    Task<> Use(StateMenu page, Ref<EditedTeam> team);
};

}
