#pragma once

#include "game/modes/team-editor/TeamEditor.h"
#include "game/net/api/StruggleRecords.h"

namespace solvane {

// Where the player edits a team of the unions' event. Each shows one of its pages until he has left it, and
// gives the team back as the server has accepted it.
class UnionDecisiveBattleTeamStruggleEXSelectMenu final : public TeamEditor {
public:
    using Team = ClientAPI::PartyFormationData;

    Task<Team> SelectStyleMenuInitialize(Team team) { return Edit(StateMenu::MemberSelect, std::move(team)); }
    Task<Team> SelectFormationMenuInitialize(Team team) {
        return Edit(StateMenu::FormationTop, std::move(team));
    }
    Task<Team> SelectAbilityMenuInitialize(Team team) { return Edit(StateMenu::AbilityTop, std::move(team)); }
    Task<Team> SelectEquipMenuInitialize(Team team) { return Edit(StateMenu::EquipTop, std::move(team)); }

private:
    Task<Team> Edit(StateMenu page, Team team);
};

}
