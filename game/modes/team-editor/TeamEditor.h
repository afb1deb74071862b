#pragma once

#include "game/modes/team-editor/EditedTeam.h"

namespace solvane {

class EventTeamConflictMenuPartyAbilityTop;
class EventTeamConflictMenuPartyEquipTop;
class EventTeamConflictMenuPartyFormationTop;
class EventTeamConflictMenuPartyMemberSelect;

// The pages on which the player edits one of his teams. The menu of a mode has the one of its mode, and
// awaits it in a `Do` as any page:
//
//     Do([this] {
//         return _menu->SetData(StateMenu::MemberSelect, [menu = Ref(this)]() -> auto& { return menu->Team();
//         });
//     });
//
// The record is found anew each time, as the menu's data may have been fetched meanwhile. It holds what the
// server has accepted, also while he is still there.
class TeamEditor : public Behaviour {
public:
    enum class StateMenu : uint8_t { MemberSelect, EquipTop, FormationTop, AbilityTop };

    Ref<EventTeamConflictMenuPartyMemberSelect> _selectMemberMenu;
    Ref<EventTeamConflictMenuPartyEquipTop> _equipTopMenu;
    Ref<EventTeamConflictMenuPartyFormationTop> _formationTopMenu;
    Ref<EventTeamConflictMenuPartyAbilityTop> _abilityTopMenu;

protected:
    // Until he has left.
    Task<> Edit(StateMenu menu, Own<EditedTeam> team);
};

// For the season of team conflicts.
class EventTeamConflictMenuPartyMake final : public TeamEditor {
public:
    // Awaited before each change, and before the player chooses for one, so that a new day is noticed first.
    std::function<Task<>()> _checkLoginTime;

    Task<> SetData(StateMenu menu, TeamConflictTeam::Record team);
};

// For the event of the unions.
class UnionDecisiveBattleTeamStruggleEXSelectMenu final : public TeamEditor {
public:
    Task<> SelectStyleMenuInitialize(UnionTeam::Record team);
    Task<> SelectFormationMenuInitialize(UnionTeam::Record team);
    Task<> SelectAbilityMenuInitialize(UnionTeam::Record team);
    Task<> SelectEquipMenuInitialize(UnionTeam::Record team);
};

}
