#pragma once

#include "game/modes/team-editor/EditedTeam.h"

namespace solvane {

class EventTeamConflictMenuPartyAbilityTop;
class EventTeamConflictMenuPartyEquipTop;
class EventTeamConflictMenuPartyFormationTop;
class EventTeamConflictMenuPartyMemberSelect;

// The pages on which the player edits a team. Each mode that has teams uses a subclass, and its menu awaits
// the pages in `RunExclusive`:
//
//     RunExclusive([this] {
//         return _menu->SetData(StateMenu::MemberSelect, [menu = Ref(this)]() -> auto& { return menu->Team();
//         });
//     });
//
// The function that is passed to SetData returns the mode's record of the team. The pages call this function
// whenever they need the record, as the menu may have fetched its data again. The record is updated as soon
// as the server has accepted a change, while the player is still on the page.
class TeamEditor : public Behaviour {
public:
    enum class StateMenu : uint8_t { MemberSelect, EquipTop, FormationTop, AbilityTop };

    Ref<EventTeamConflictMenuPartyMemberSelect> _selectMemberMenu;
    Ref<EventTeamConflictMenuPartyEquipTop> _equipTopMenu;
    Ref<EventTeamConflictMenuPartyFormationTop> _formationTopMenu;
    Ref<EventTeamConflictMenuPartyAbilityTop> _abilityTopMenu;

protected:
    // Shows a page until the player has left it.
    Task<> Edit(StateMenu menu, Own<EditedTeam> team);
};

// Edits teams for a season of team conflicts.
class EventTeamConflictMenuPartyMake final : public TeamEditor {
public:
    // Checks whether a new day has begun. Awaited before each change, and before the player chooses an
    // ability or a piece of equipment.
    std::function<Task<>()> _checkLoginTime;

    Task<> SetData(StateMenu menu, TeamConflictTeam::Record team);
};

// Edits teams for an event in which unions compete.
class UnionDecisiveBattleTeamStruggleEXSelectMenu final : public TeamEditor {
public:
    Task<> SelectStyleMenuInitialize(UnionTeam::Record team);
    Task<> SelectFormationMenuInitialize(UnionTeam::Record team);
    Task<> SelectAbilityMenuInitialize(UnionTeam::Record team);
    Task<> SelectEquipMenuInitialize(UnionTeam::Record team);
};

}
