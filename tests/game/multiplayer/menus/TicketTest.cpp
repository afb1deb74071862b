#include "game/data/master/ItemRows.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/EventMultiCoopBuyPlayTicketPopup.h"
#include "game/platform/ServerDays.h"
#include "tests/support/CoopLobby.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("a player who has too few tickets for a stage is offered more") {
    constexpr int group = 601, ticket = 1000003;
    for (bool buys : {false, true}) {
        CAPTURE(buys);
        CoopLobby lobby(1, group);
        auto& player = lobby.Account(0);
        player.staminaTimes[group] = SystemUtility::GetUnixTime();
        player.Give(int(ItemType::QuestConsump), ticket, 4);
        player.info.stone.freeStone = 100;
        Refresh(lobby.At(0));
        lobby.Press(0, *lobby.Shown<MenuTopMain>(0).multi_play_button);
        lobby.Press(0, *lobby.Shown<StageSelectMain>(0).stage_list->CellAt(0)->_button);
        auto& offer = lobby.Opened<EventMultiCoopBuyPlayTicketPopup>(0);
        CHECK(offer._currentNumLabel->text == "4");
        CHECK(offer._needNumLabel->text == "10");
        lobby.Press(0, buys ? *offer._button2 : *offer._button1);
        if (buys) lobby.Answer(0);
        lobby.Shown<StageSelectMain>(0);
        CHECK(player.Count(ticket) == (buys ? 54 : 4));
        // Then he gets in.
        lobby.Press(0, *lobby.Shown<StageSelectMain>(0).stage_list->CellAt(0)->_button);
        if (buys) lobby.Shown<StageInfoMain>(0);
    }
}
