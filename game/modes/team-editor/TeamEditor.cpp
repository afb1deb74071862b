/*
 * Wraps a mode's team in the matching EditedTeam subclass and opens one of four pages on it. The
 * public methods only choose the page and the wrapper; Edit does the rest and completes when the
 * page's task does.
 */
#include "game/modes/team-editor/TeamEditor.h"

#include "game/modes/team-editor/EventTeamConflictMenuPartyAbilityTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyEquipTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyMemberSelect.h"

namespace solvane {

Task<> TeamEditor::Edit(StateMenu menu, Own<EditedTeam> team) {
    // The pages get only a reference. The team itself is a by-value parameter, so this coroutine's
    // frame keeps it alive until the awaited page has completed.
    const Ref<EditedTeam> edited(team.Get());
    switch (menu) {
    case StateMenu::MemberSelect:
        co_return co_await _selectMemberMenu->Open(edited);
    case StateMenu::EquipTop:
        co_return co_await _equipTopMenu->Open(edited);
    case StateMenu::FormationTop:
        co_return co_await _formationTopMenu->Open(edited);
    case StateMenu::AbilityTop:
        co_return co_await _abilityTopMenu->Open(edited);
    }
}

Task<> EventTeamConflictMenuPartyMake::SetData(StateMenu menu, TeamConflictTeam::Record team) {
    // Hands over the mode's check for a new day together with the record. The union teams below
    // are created without such a check.
    return Edit(menu, Make<TeamConflictTeam>(std::move(team), _checkLoginTime));
}

Task<> UnionDecisiveBattleTeamStruggleEXSelectMenu::SelectStyleMenuInitialize(UnionTeam::Record team) {
    return Edit(StateMenu::MemberSelect, Make<UnionTeam>(std::move(team)));
}

Task<> UnionDecisiveBattleTeamStruggleEXSelectMenu::SelectFormationMenuInitialize(UnionTeam::Record team) {
    return Edit(StateMenu::FormationTop, Make<UnionTeam>(std::move(team)));
}

Task<> UnionDecisiveBattleTeamStruggleEXSelectMenu::SelectAbilityMenuInitialize(UnionTeam::Record team) {
    return Edit(StateMenu::AbilityTop, Make<UnionTeam>(std::move(team)));
}

Task<> UnionDecisiveBattleTeamStruggleEXSelectMenu::SelectEquipMenuInitialize(UnionTeam::Record team) {
    return Edit(StateMenu::EquipTop, Make<UnionTeam>(std::move(team)));
}

}
