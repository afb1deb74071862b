/*
 * Opens an editor page for the team with the given number and keeps that team object alive until
 * the page is done.
 */
#include "game/modes/team-conflict/EventTeamConflictMenuPartyMake.h"

#include "game/core/MenuSceneBase.h"
#include "game/modes/team-editor/EditedTeam.h"

namespace solvane {

Task<> EventTeamConflictMenuPartyMake::Edit(StateMenu page, int teamNum) {
    const auto team = Make<TeamConflictTeam>(teamNum, _manager);
    co_await Use(page, team.Get());
}

}
