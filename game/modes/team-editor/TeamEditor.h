#pragma once

#include "game/modes/team-editor/EditedTeam.h"

namespace solvane {

class EventTeamConflictMenuPartyAbilityTop;
class EventTeamConflictMenuPartyEquipTop;
class EventTeamConflictMenuPartyFormationTop;
class EventTeamConflictMenuPartyMemberSelect;

// The pages on which the player edits a team. Each game mode that has teams uses a subclass. The mode's menu
// opens a page in `RunExclusive`:
//
//     RunExclusive([this] {
//         return _editor->SetData(StateMenu::MemberSelect,
//                                 [menu = Ref(this)]() -> auto& { return menu->Team(); });
//     });
//
// The lambda returns the team in the menu's data. The pages call the lambda whenever they need the team,
// because the menu may have loaded its data again. The pages also update the team there, as soon as the
// server has accepted a change.
class TeamEditor : public Behaviour {
public:
    enum class StateMenu : uint8_t { MemberSelect, EquipTop, FormationTop, AbilityTop };

    Ref<EventTeamConflictMenuPartyMemberSelect> _selectMemberMenu;
    Ref<EventTeamConflictMenuPartyEquipTop> _equipTopMenu;
    Ref<EventTeamConflictMenuPartyFormationTop> _formationTopMenu;
    Ref<EventTeamConflictMenuPartyAbilityTop> _abilityTopMenu;

protected:
    // Opens the page `menu`, on which the player edits `team`. Ends when the player leaves the page.
    Task<> Edit(StateMenu menu, Own<EditedTeam> team);
};

// Edits teams for a season of team conflicts.
class EventTeamConflictMenuPartyMake final : public TeamEditor {
public:
    // If a new day has begun, closes the menu and cancels the caller. Awaited before each change, and before
    // the player chooses an ability or a piece of equipment.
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
