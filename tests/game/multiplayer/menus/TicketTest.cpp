/*
 * Plays through the co-op lobby as one player with too few tickets and checks the pop-up that
 * sells more for gems. The account is edited first and then passed on with Refresh, because the
 * client doesn't see such an edit by itself. After that the tests wait for a screen or window
 * before they press its buttons. Results are read both from the screens and from the account.
 */
#include "engine/input/Input.h"
#include "game/data/master/ItemRows.h"
#include "game/modes/marathon/EventMarathonStaminaPopups.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/Toast.h"
#include "tests/support/CoopLobby.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("a player with too few tickets for a stage can buy more") {
    constexpr int group = 601, ticket = 1000003;
    // The cases are a purchase, a refusal despite enough gems, and an attempt without gems.
    for (const auto& [buys, gems] : {std::pair(false, 100), {true, 100}, {false, 0}}) {
        CAPTURE(buys);
        CAPTURE(gems);
        CoopLobby lobby(1, group);
        auto& player = lobby.Account(0);
        player.staminaTimes[group] = SystemUtility::GetUnixTime();
        player.Give(int(ItemType::QuestConsump), ticket, 4);
        player.info.stone = {.paidStone = 0, .freeStone = gems};
        Refresh(lobby.At(0));
        lobby.Press(0, *lobby.WaitForScreen<MenuTopMain>(0).multi_play_button);
        lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button);
        auto& offer = lobby.WaitForWindow<EventMarathonStaminaRecoverPopup>(0);
        CHECK(offer._pointMissingLabel->text != "");
        // Without gems the purchase button is tried first. As buys is false here, the press after
        // this block then declines through the same pop-up.
        if (gems == 0) {
            // The pop-up stays open, and a toast shows the reason.
            lobby.Press(0, *offer._button2);
            CHECK(lobby.Until([] { return Game::Find<Toast>() != nullptr; }));
            CHECK(Game::Find<Toast>()->_label->text == "ダイヤが足りません");
        }
        lobby.Press(0, buys ? *offer._button2 : *offer._button1);
        if (buys) {
            CHECK(lobby.WaitForWindow<CommonWindow>(0)._bodyLabel->text == "参加札が回復しました。");
            lobby.Answer(0);
        }
        lobby.WaitForScreen<StageSelectMain>(0);
        // A purchase adds 50 tickets to the 4 given above, which makes 54. In the other two cases
        // the 4 remain.
        CHECK(player.Count(ticket) == (buys ? 54 : 4));
        // If the player has bought tickets, the press opens the stage.
        lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button);
        if (buys) lobby.WaitForScreen<StageInfoMain>(0);
    }
}

TEST_CASE("pressing Enter repeatedly in the co-op lobby doesn't buy tickets") {
    constexpr int group = 601, ticket = 1000003;
    CoopLobby lobby(1, group);
    auto& player = lobby.Account(0);
    player.staminaTimes[group] = SystemUtility::GetUnixTime();
    player.Give(int(ItemType::QuestConsump), ticket, 4);
    player.info.stone = {.paidStone = 0, .freeStone = 100};
    Refresh(lobby.At(0));
    lobby.WaitForScreen<MenuTopMain>(0);
    // The key is down for 4 frames out of 12, so 900 frames make 75 separate presses.
    for (int frame = 0; frame < 900; ++frame) {
        Input::Set("<Keyboard>/enter", frame % 12 < 4);
        lobby.Step();
    }
    // The open pop-up proves that Enter got through the menus as far as the offer. The unchanged
    // 100 gems prove that it didn't accept the offer.
    CHECK(Game::Find<EventMarathonStaminaRecoverPopup>());
    CHECK(player.info.stone.freeStone == 100);
}

TEST_CASE("a player who lacks tickets for a co-op battle can buy tickets without leaving the room") {
    constexpr int group = 601, ticket = 1000003;
    // With 1 the player takes the solo path and starts the battle. With 3 the player opens a room
    // and reports ready. The lobby has one account in both cases.
    for (const int players : {1, 3}) {
        CAPTURE(players);
        CoopLobby lobby(1, group);
        auto& player = lobby.Account(0);
        player.info.stone.freeStone = 100;
        const auto& top = lobby.WaitForScreen<MenuTopMain>(0);
        lobby.Press(0, players == 1 ? *top.solo_play_button : *top.multi_play_button);
        lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button);
        if (players > 1) lobby.OpenRoom(0);
        auto& team = lobby.WaitForScreen<CreateTeamMain>(0);
        // Meanwhile the player has spent tickets on another device, and has 4 left.
        player.staminaTimes[group] = SystemUtility::GetUnixTime();
        // Whatever the starting count, 4 tickets remain: from 10, for example, 6 are taken.
        player.Take(int(ItemType::QuestConsump), ticket, player.Count(ticket) - 4);
        Refresh(lobby.At(0));
        // The same button is pressed before and after the purchase, so the team screen must
        // outlive the pop-up.
        const auto& on = players == 1 ? *team.gamestart_button : *team.preparation_button;
        lobby.Press(0, on);
        lobby.Press(0, *lobby.WaitForWindow<EventMarathonStaminaRecoverPopup>(0)._button2);
        lobby.Answer(0);
        lobby.WaitForScreen<CreateTeamMain>(0);
        lobby.Press(0, on);
        // Success means leaving the lobby in solo play, and one ready player in a room.
        CHECK(lobby.Until(
            [&] { return players == 1 ? !lobby.IsInLobby(0) : lobby.Room(0).ReadyPlayer->size() == 1; }));
    }
}
