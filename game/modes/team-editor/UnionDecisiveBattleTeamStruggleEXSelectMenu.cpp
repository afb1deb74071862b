/*
 * Lets a page edit a team that this coroutine owns, and returns the team's record when the page
 * has completed.
 */
#include "game/modes/team-editor/UnionDecisiveBattleTeamStruggleEXSelectMenu.h"

#include "game/modes/team-editor/EditedTeam.h"

namespace solvane {

Task<ClientAPI::PartyFormationData> UnionDecisiveBattleTeamStruggleEXSelectMenu::Edit(StateMenu page,
                                                                                      Team team) {
    const auto edited = Make<UnionTeam>(std::move(team));
    co_await Use(page, edited.Get());
    co_return edited->record;
}

}
