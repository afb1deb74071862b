#include "game/modes/team-editor/TeamEditor.h"

#include "game/modes/team-editor/EditedTeam.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyAbilityTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyEquipTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyMemberSelect.h"

namespace solvane {

Task<> TeamEditor::Use(StateMenu page, Ref<EditedTeam> team) {
    switch (page) {
    case StateMenu::MemberSelect:
        return _selectMemberMenu->Open(std::move(team));
    case StateMenu::EquipTop:
        return _equipTopMenu->Open(std::move(team));
    case StateMenu::FormationTop:
        return _formationTopMenu->Open(std::move(team));
    case StateMenu::AbilityTop:
        return _abilityTopMenu->Open(std::move(team));
    default:
        throw Error("there is no page {} for teams", int(page));
    }
}

}
