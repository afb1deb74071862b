/*
 * Plays the first co-op stage from the menu to the result with one weak character on auto-battle,
 * as a check that the stage isn't too hard for a new player. The account is changed on the server
 * first, and the game reads it again before the menus are used.
 */
#include "game/battle/control/PlayerController.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "tests/support/CoopLobby.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("a lone player can win the first co-op stage on auto-battle with the weakest style at level 1") {
    constexpr int weakest = 2001;
    CoopLobby lobby(1);
    auto& account = lobby.Account(0);
    // Without experience, each style and character is at level 1, and clearing the passive skills
    // removes their help too.
    for (auto& style : account.info.styleList)
        style.exp = 0;
    for (auto& character : account.info.characterList) {
        character.exp = 0;
        character.passiveSkillList.clear();
    }
    account.coop.styles = {{.styleId = weakest}};
    Refresh(lobby.At(0));
    lobby.Press(0, *lobby.WaitForScreen<MenuTopMain>(0).solo_play_button);
    lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button);
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button);
    const auto fights = [&] {
        const auto room = MultiManager::instance()->GetRoom();
        return room && room->current_time_value > 0;
    };
    REQUIRE(lobby.Until(fights));
    // This must wait until the battle's time runs, because the player's controller is taken from
    // the battle's PlayerUI.
    PlayerUI::instance()->GetPlayerController()->is_auto = true;
    const auto is_over = [&] {
        // The server's calls are held while the history is read, so that no call changes it at the
        // same moment.
        const auto held = lobby.Server().api.LockCalls();
        return !account.coop.history.empty();
    };
    REQUIRE(lobby.Until(is_over, 200));
    // An entry in the history only shows that the battle is over. The flag shows that it was won.
    CHECK(account.coop.history.front().clear);
}
