#pragma once

#include "game/modes/team-editor/TeamEditor.h"

namespace solvane {

class MenuSceneBase;

// Where the player works on his teams of the season. They are in the game's data, which has what the server
// has accepted.
class EventTeamConflictMenuPartyMake final : public TeamEditor {
public:
    Ref<MenuSceneBase> _manager;

    // Until he has left the page.
    Task<> Edit(StateMenu page, int teamNum);
};

}
