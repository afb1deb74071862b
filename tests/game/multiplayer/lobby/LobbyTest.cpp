/*
 * Plays the co-op lobby as users do, with up to four clients and one server: they choose stages,
 * open and join rooms, get ready, fight and come back. The helpers of CoopLobby take a player's
 * number and make that client current, and singletons such as MultiManager::instance() then belong
 * to this client. So the last player addressed decides whose state a check reads. Clients learn of
 * each other's actions only after some frames, which is why most expectations are polled with
 * Until or begin by waiting for a screen or window.
 */
#include "engine/core/Ranges.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/PageCursor.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStamina.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/RoomSearch.h"
#include "game/multiplayer/lobby/StageInfoStageDetail.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"
#include "game/multiplayer/menus/QuestHistory.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/ui/BackButton.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/EventBonusBadge.h"
#include "tests/support/CoopLobby.h"
#include "tests/support/LoggedErrors.h"
#include "tests/support/MasterRows.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// Chooses a room and enters a password, which may be wrong.
void TryToJoin(CoopLobby& lobby, size_t player, const char* password) {
    // The call returns right after the password is confirmed. The caller waits for the screen that
    // follows, which is the list of rooms after a wrong password and the team's page after the
    // right one.
    lobby.ChooseRoom(player);
    auto& popup = lobby.WaitForWindow<MultiplayInputPassward>(player);
    popup.passward_input_field->SetText(password);
    lobby.Press(player, *popup._button2);
}

void GetReady(CoopLobby& lobby, size_t player) {
    lobby.Press(player, *lobby.WaitForScreen<CreateTeamMain>(player).preparation_button);
}

bool IsHome(CoopLobby& lobby, size_t player) {
    // This also makes the player's client current, and callers may rely on that for their next
    // check.
    lobby.At(player);
    return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
           SceneManager::Scene::Home;
}

}

TEST_CASE("three players can form a room, fight two battles, become friends and return home") {
    CoopLobby lobby(3);
    // The first room demands more power than anybody has.
    lobby.ChooseStage(0);
    lobby.OpenRoom(0, "90000");
    lobby.ChooseStage(1);
    // The guest lacks the 90000 power that the room demands, so choosing the room leads back to
    // the list and no room is joined.
    lobby.ChooseRoom(1);
    lobby.WaitForScreen<StageInfoMain>(1);
    CHECK_FALSE(MultiManager::instance()->GetRoom());
    // A random join must respect the demanded power as well. It finds no room and shows a message
    // instead.
    lobby.Press(1, *lobby.WaitForScreen<StageInfoMain>(1).random_join_button);
    CHECK(lobby.WaitForWindow<CommonWindow>(1)._titleLabel->text == "ルームを探す");
    lobby.Answer(1);

    // The host goes back to choosing a stage and opens a second room, with a low demand and a
    // password.
    lobby.ChooseStage(0);
    lobby.OpenRoom(0, "100", "0417");
    TryToJoin(lobby, 1, "0418");
    lobby.WaitForScreen<StageInfoMain>(1);
    TryToJoin(lobby, 1, "0417");
    lobby.ChooseStage(2);
    TryToJoin(lobby, 2, "0417");
    for (size_t i = 0; i < 3; ++i) {
        // The third place has a user only when all three players are in the room, and each client
        // must see this for itself.
        const auto is_full = [&] { return lobby.WaitForScreen<CreateTeamMain>(i).teams[2]->UserID() != ""; };
        CHECK(lobby.Until(is_full));
    }
    lobby.At(0);
    // A full room is no longer offered to others.
    CHECK_FALSE(MultiManager::instance()->GetSessionInfo()->isVisible);

    const auto power = [&] {
        // The comma makes the host's client current before its session is read.
        return (lobby.At(0), MultiManager::instance()->GetSessionInfo()->Number("po"));
    };
    const int before = power();
    for (int battle = 1; battle <= 2; ++battle) {
        // The battle starts when the last player is ready.
        for (size_t i = 0; i < 3; ++i) {
            GetReady(lobby, i);
            // The last player's press starts the battle, so this player has no time left to use
            // the lobby's buttons.
            if (i == 2) break;
            // The message that the room's number was copied is still open when the battle starts. This player
            // must join the battle all the same.
            lobby.Press(i, *lobby.WaitForScreen<CreateTeamMain>(i).room_copy_button);
            lobby.WaitForWindow<CommonWindow>(i);
        }
        // The room's time is read only after the host has left the lobby, so both conditions
        // together mean that the battle is running.
        const auto fights = [&] { return !lobby.IsInLobby(0) && lobby.Room(0).current_time_value > 0; };
        REQUIRE(lobby.Until(fights, 60));
        for (size_t i = 0; i < 3; ++i) {
            const auto sees_enemy = [&] {
                lobby.At(i);
                // The camera locks on to an enemy only if this client has one to show, so each
                // client is asked separately.
                return PlayerUI::instance()->camera_controller->IsLookOn();
            };
            CHECK(lobby.Until(sees_enemy, 2));
        }
        lobby.BeatBoss();
        for (size_t i = 0; i < 3; ++i) {
            CHECK(lobby.ReturnToLobby(i));
            // Each battle adds exactly one entry on the server: one after the first battle, two
            // after the second.
            CHECK(lobby.Account(i).coop.history.size() == size_t(battle));
            CHECK(lobby.Scene(i).IsClearSelectedStage);
            CHECK(lobby.WaitForScreen<CreateTeamMain>(i).teams[2]->UserID() != "");
        }
        // The steps below are only for the time between the battles. The changed character would
        // also make the comparison with the first power wrong after the second battle.
        if (battle > 1) break;
        // After the battle, the session must still contain the total combat power of all members.
        CHECK(power() == before);
        lobby.ChangeCharacter(1, 2001);
        // The change is made by player 1 and looked up in player 2's copy of the room, so it must
        // have travelled through the network.
        const auto is_seen = [&] { return (*lobby.Room(2).Party)[1].style_id == 2001; };
        CHECK(lobby.Until(is_seen));
    }

    // The host sends a friend request to the second player.
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0).teams[1]->user_detail_button);
    const auto code = [&](size_t i) { return lobby.Account(i).info.userData.friendCode; };
    lobby.Press(0, *lobby.WaitForWindow<MultiplayFriendUserInfoPopup>(0)._request_button);
    const auto is_asked = [&] {
        // The request reaches the server some frames after the press, and the lock keeps the list
        // from changing while it is searched.
        const auto held = lobby.Server().api.LockCalls();
        return Contains(lobby.Account(0).friends.applied, code(1));
    };
    CHECK(lobby.Until(is_asked));
    CHECK(lobby.ReturnToLobby(0));

    // The total is read before the third player is removed, because the history must show the
    // power of the team that fought.
    const int together = power();
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0).teams[2]->expulsion_button);
    CHECK(lobby.WaitForWindow<CommonWindow>(2)._bodyLabel->text ==
          "ホストの操作により、ルームから退出しました。");
    lobby.Answer(2);
    // The list that the removed player comes back to must be empty, although the host's room still
    // exists.
    CHECK(lobby.WaitForScreen<StageInfoMain>(2).scroll_view->Items().empty());
    lobby.Press(2, *lobby.WaitForScreen<StageInfoMain>(2)._backButton->GetButton());
    lobby.Press(2, *lobby.WaitForScreen<StageSelectMain>(2).history_button);
    auto& history = lobby.WaitForScreen<MultiPlayUIQuestHistoryPopUp>(2);
    CHECK(history._scrollView->Items().size() == 2);
    lobby.Press(2, *history._scrollView->CellAt(0)->_button);
    auto& members = lobby.WaitForScreen<MultiPlayUIMemberHistoryPopUp>(2);
    // The total was read after player 1 had changed character, so the first entry must belong to
    // the second battle.
    CHECK(members.total_combat_power_text->text == LocalizeManager::instance()->ToStringInteger(together));
    lobby.Press(2, *members._backButton->GetButton());
    lobby.Press(2, *lobby.WaitForScreen<MultiPlayUIQuestHistoryPopUp>(2)._backButton->GetButton());
    for (size_t i = 0; i < 3; ++i) {
        // Each poll takes at most one step back and then reports false, so the next poll looks
        // again at where the player is. This works from any depth of menus.
        const auto comes_home = [&] {
            if (IsHome(lobby, i)) return true;
            if (lobby.ReturnToLobby(i)) lobby.Press(i, *Game::Find<BackButton>()->GetButton());
            return false;
        };
        CHECK(lobby.Until(comes_home));
        // IsHome has made this player's client current, so the check reads this player's own
        // manager.
        CHECK_FALSE(MultiManager::instance()->GetRoom());
    }
}

TEST_CASE("if the player opens a menu just as a co-op battle starts, the player still joins the battle") {
    CoopLobby lobby(2);
    // The three cases are the character menu with a refused battle, the character menu with a
    // normal battle, and the other player's details with a normal battle.
    for (const auto& [is_style, is_refused] : {std::pair(true, true), {true, false}, {false, false}}) {
        CAPTURE(is_style);
        CAPTURE(is_refused);
        if (is_refused) lobby.Server().api.InjectFault({.path = "/coop/createCoopKey", .code = "1002"});
        lobby.ChooseStage(0);
        lobby.OpenRoom(0);
        lobby.ChooseStage(1);
        lobby.JoinRoom(1);
        GetReady(lobby, 0);
        GetReady(lobby, 1);
        const auto& start = *lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button;
        // The start button becomes usable only after both players are ready and the host's client
        // has heard of it.
        REQUIRE(lobby.Until([&] { return (lobby.At(0), start.IsActiveAndInteractable()); }));
        // The guest presses a button just as the host starts the battle, so neither client knows yet what the
        // other player has pressed.
        const auto& room = lobby.WaitForScreen<CreateTeamMain>(1);
        // The first button opens the guest's own choice of character, and the second shows details
        // about the host.
        const auto& button = is_style ? room.teams[1]->change_button : room.teams[0]->user_detail_button;
        // The place is worked out beforehand, so that nothing has to be waited for between the
        // press, the host's click and the release.
        const glm::vec2 place = Fingers::MiddleOf(button->object());
        lobby.At(1).fingers.Press(place);
        lobby.At(0).fingers.Click(start);
        // The guest's finger went down before the host's click and is lifted after it, so the menu
        // opens when the start is already on its way.
        lobby.At(1).fingers.Move(place, false);
        if (is_refused) {
            // The server has refused the battle, and the host sees a message. The guest can choose another
            // character before the host closes the message.
            lobby.WaitForWindow<CommonWindow>(0);
            // The refused case uses the character button, so the guest is already in the menu
            // where 2001 can be chosen.
            lobby.ChooseMember(1, 2001);
            lobby.Answer(0);
            CHECK(lobby.ReturnToLobby(0));
            CHECK(lobby.ReturnToLobby(1));
            continue;
        }
        // Both clients must leave the lobby within the short limit. The guest's open menu may not
        // hold its client back.
        for (const size_t player : {0, 1})
            CHECK(lobby.Until([&] { return !lobby.IsInLobby(player); }, 10));
        REQUIRE(lobby.Until([&] { return lobby.Room(1).current_time_value > 0; }));
        lobby.BeatBoss();
        // Both players must be back in the lobby before the next case chooses a stage again.
        for (const size_t player : {0, 1})
            CHECK(lobby.ReturnToLobby(player));
    }
}

TEST_CASE(
    "if the player tries to join a full room, a message is shown and the room disappears from the list") {
    CoopLobby lobby(4);
    lobby.ChooseStage(0);
    lobby.OpenRoom(0);
    // Three guests load the list while the room still has free places. Player 3 doesn't load it
    // again, so this list still shows the room after players 1 and 2 have filled it.
    for (size_t i = 1; i < 4; ++i)
        lobby.ChooseStage(i);
    CHECK(lobby.WaitForScreen<StageInfoMain>(3).scroll_view->Items().size() == 1);
    lobby.JoinRoom(1);
    lobby.JoinRoom(2);
    lobby.Press(3, *lobby.WaitForScreen<StageInfoMain>(3).scroll_view->CellAt(0)->_button);
    CHECK(lobby.WaitForWindow<CommonWindow>(3)._bodyLabel->text.starts_with(
        "このルームには参加できませんでした。"));
    lobby.Answer(3);
    // Closing the message must bring a fresh list, without the full room.
    CHECK(lobby.WaitForScreen<StageInfoMain>(3).scroll_view->Items().empty());
    CHECK_FALSE(MultiManager::instance()->GetRoom());
    CHECK(lobby.Room(0).Party->size() == 3);
}

// Player 0 opens a room, and players 1 and 2 join it.
static void FillRoom(CoopLobby& lobby) {
    lobby.ChooseStage(0);
    lobby.OpenRoom(0);
    // The guests join one after the other, so guest 1 gets the second place and guest 2 the third.
    // The tests below depend on this order.
    for (const size_t guest : {1, 2}) {
        lobby.ChooseStage(guest);
        lobby.JoinRoom(guest);
    }
}

TEST_CASE("repeated presses on a member's removal button remove only that member") {
    CoopLobby lobby(3);
    FillRoom(lobby);
    // The button belongs to the second place, not to a member. When guest 1 is gone, guest 2 moves
    // up and stands under the same button.
    const auto& removal = *lobby.WaitForScreen<CreateTeamMain>(0).teams[1]->expulsion_button;
    const auto are_there = [&] {
        return (lobby.At(0), removal.IsActive()) && lobby.Room(0).Party->size() == 3;
    };
    REQUIRE(lobby.Until(are_there));
    // The condition is never true, so this only lets some time pass while the clients run.
    lobby.Until([] { return false; }, 1);
    const std::string friends_id = (*lobby.Room(0).Party)[2].user_id.Text();
    // The first press removes guest 1. The other two may come when guest 2 has already moved up,
    // and must have no effect.
    for (int presses = 0; presses < 3; ++presses)
        lobby.Press(0, removal);
    CHECK(lobby.WaitForWindow<CommonWindow>(1)._bodyLabel->text ==
          "ホストの操作により、ルームから退出しました。");
    lobby.WaitForScreen<CreateTeamMain>(0);
    // The size is required first, because the next line reads the second entry.
    REQUIRE(lobby.Room(0).Party->size() == 2);
    CHECK((*lobby.Room(0).Party)[1].user_id.Text() == friends_id);
    // A moment later, the member who has moved up to the removed member's place can be removed as well.
    lobby.Until([] { return false; }, 1);
    lobby.Press(0, removal);
    CHECK(lobby.Until([&] { return lobby.Room(0).Party->size() == 1; }));
}

TEST_CASE("if a member leaves just before the host presses the removal button, no other member is removed") {
    CoopLobby lobby(3);
    FillRoom(lobby);
    const auto& page = lobby.WaitForScreen<CreateTeamMain>(0);
    const auto is_at = [&](size_t place, size_t guest) {
        // Guest 0 stands for an empty place here, not for the host, because an empty place has an
        // empty user ID.
        const std::string id = guest > 0 ? lobby.Account(guest).userId : "";
        return (lobby.At(0), page.teams[place]->UserID() == id);
    };
    const auto leave = [&](size_t guest) {
        lobby.At(guest).fingers.Click(*lobby.WaitForScreen<CreateTeamMain>(guest)._backButton->GetButton());
    };
    // The host's page must show both guests at their places first, or the later move from the
    // third place to the second couldn't be recognised.
    REQUIRE(lobby.Until([&] { return is_at(1, 1) && is_at(2, 2); }));
    leave(1);
    // Guest 2 moves up to the place that guest 1 has left. If the host presses this place's remove button
    // just then, guest 2 must stay.
    REQUIRE(lobby.Until([&] { return is_at(1, 2); }));
    lobby.Press(0, *page.teams[1]->expulsion_button);
    // Some time passes before the count, so that a wrong removal would have reached the room: the
    // host and guest 2 must remain.
    lobby.Until([] { return false; }, 2);
    CHECK(lobby.Room(0).Party->size() == 2);

    // Guest 1 comes back and now gets the third place, because guest 2 has kept the second.
    lobby.ChooseStage(1);
    lobby.JoinRoom(1);
    REQUIRE(lobby.Until([&] { return is_at(2, 1); }));
    PressKey(lobby.At(0), "<Keyboard>/upArrow");
    auto& cursor = page.object().GetRequired<PageCursor>();
    // The cursor stands on the button of the member who is about to leave. When the place becomes
    // empty, the focus must move to a button that can still be used.
    cursor.MoveTo(page.teams[2]->expulsion_button);
    leave(1);
    REQUIRE(lobby.Until([&] { return is_at(2, 0); }));
    CHECK(cursor.Focused() == &page.preparation_button->object());
}

TEST_CASE("a player who plays co-op alone has a room that other players can't see") {
    CoopLobby lobby(1);
    // The player has a story quest in progress.
    lobby.Account(0).info.currentQuestList = {{1002, int(QuestTypes::Main), 3, 0}};
    lobby.Press(0, *lobby.WaitForScreen<MenuTopMain>(0).solo_play_button);
    lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button);
    auto& room = lobby.WaitForScreen<CreateTeamMain>(0);
    // The room is hidden from the start, although two places are free.
    CHECK_FALSE(MultiManager::instance()->GetSessionInfo()->isVisible);
    // A lone player starts the battle directly, without pressing the ready button first.
    lobby.Press(0, *room.gamestart_button);
    REQUIRE(lobby.Until([&] { return !lobby.IsInLobby(0) && lobby.Room(0).current_time_value > 0; }));
    lobby.BeatBoss();
    CHECK(lobby.ReturnToLobby(0));
    // The co-op battle must not replace or advance the story quest: the same quest is still at
    // step 3.
    const auto& quests = GameDataAccessor::instance()->system->current_quest;
    REQUIRE(quests.size() == 1);
    CHECK(quests[0].questId == 1002);
    CHECK(quests[0].step == 3);
    // The tickets that the battle has cost begin to recover.
    const auto& next_ticket = lobby.Scene(0).stamina_info->ticket_info->_recoverTimeUI;
    // The recovery time is shown through its group's alpha, so 1 means fully visible.
    CHECK(lobby.Until([&] { return next_ticket->canvas_group->alpha == 1; }, 1));
    // A lone player goes back to the choice of stages, not to a list of rooms.
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0)._backButton->GetButton());
    lobby.WaitForScreen<StageSelectMain>(0);
}

TEST_CASE("the bonus on a member's badge is added to the event's points, also for two pieces of equipment") {
    constexpr int event = 602, style = 4001, equipment = 102005;
    CoopLobby lobby(1, event);
    auto& account = lobby.Account(0);
    account.Give(int(ItemType::Style), style, 1);
    for (int i = 0; i < 2; ++i)
        account.Give(int(ItemType::Equip), equipment, 1);
    // The server adds what belongs to the new style before the account is read again below.
    lobby.Server().CompleteStyles(account);
    auto& pieces = account.info.equipList;
    REQUIRE(pieces.size() == 2);
    // The two pieces are the same equipment, but this one has released abilities, so their bonuses
    // differ.
    pieces[1].extraAbilityReleaseNum = 5;
    account.coop.styles = {
        {.styleId = style, .slot1EquipInsId = pieces[0].equipInsId, .slot2EquipInsId = pieces[1].equipInsId}};
    Refresh(lobby.At(0));
    lobby.Press(0, *lobby.WaitForScreen<MenuTopMain>(0).solo_play_button);
    lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button);
    const auto& room = lobby.WaitForScreen<CreateTeamMain>(0);
    // The conversion reads the leading digits and ignores what follows them.
    const int percent = std::stoi(room.teams[0]->bonus_badge1->_bonusNumLabel->text);
    // The style and the two pieces bring three separate bonuses, and the badge must show their
    // sum, 80.
    CHECK(percent == 50 + 10 + 20);
    lobby.Press(0, *room.gamestart_button);
    REQUIRE(lobby.Until([&] { return !lobby.IsInLobby(0) && lobby.Room(0).current_time_value > 0; }));
    lobby.BeatBoss();
    const auto has_result = [] { return Game::Find<EventMultiQuestResultPopup>() != nullptr; };
    REQUIRE(lobby.Until(has_result));
    constexpr int boss = 25, time = 60;
    // Here (25 + 60) * 180 / 100 gives 153. The bonus applies to the boss and time points
    // together, and whole-number division drops a fraction.
    const int points = (boss + time) * (100 + percent) / 100;
    const auto& shown = Game::Find<EventMultiQuestResultPopup>()->_pointView->_label;
    // The label is polled because the popup may need time until it shows the final number, and the
    // number may stand inside a longer text.
    CHECK(lobby.Until([&] { return shown->text.find(std::to_string(points)) != std::string::npos; }, 5));
}

TEST_CASE("with a developers' option, two dummy players join a battle and are always ready") {
    CoopLobby lobby(1);
    // The option is set before the room is opened, so that the dummies can join it.
    GameDataAccessor::instance()->temp->debug_parameter.open_multiplay_dummy = true;
    lobby.ChooseStage(0);
    lobby.OpenRoom(0);
    // Only the real player presses the button, so the battle can start only if both dummies count
    // as ready.
    GetReady(lobby, 0);
    REQUIRE(lobby.Until([&] { return !lobby.IsInLobby(0) && lobby.Room(0).current_time_value > 0; }));
    // This is the server's record of the team: the real player must be its host, and a dummy must
    // be listed as the other member.
    const auto& party = lobby.Account(0).coop.teams.front().party;
    CHECK(party.hostUser.userId == PlayerData().user.user_id);
    CHECK(party.tgt2User.userId.ends_with("2"));
}

TEST_CASE("a boss that is missing in the master table is still shown, and an error is logged") {
    constexpr const char* groups = "mcegId,enemyGroupId,enemyId,isBoss\n1,50006,99999,1\n";
    CoopLobby lobby(1);
    // The stage's only enemy group now has a single boss, 99999. The table must be replaced before
    // the stage is chosen, because the icons are filled then.
    SetMasterRows("MultiCoopEnemyGroupMaster", groups);
    const LoggedErrors errors;
    const auto& icons = lobby.ChooseStage(0).stage_detail->boss_icons;
    CHECK(lobby.Until([&] { return icons[0]->_thumbnail->IsActive(); }));
    // There is one boss, so the second icon stays hidden.
    CHECK_FALSE(icons[1]->IsActive());
    // The list must match exactly, so the error may be logged only once, and no other error may
    // appear.
    CHECK(errors.texts == std::vector<std::string>{"the boss 99999 is not in the master data"});
}

TEST_CASE("a room can be found by its number, by its channel and at random") {
    CoopLobby lobby(2);
    lobby.ChooseStage(0);
    lobby.OpenRoom(0);
    lobby.At(0);
    const std::string number = MultiManager::instance()->GetSessionInfo()->name;
    lobby.ChooseStage(1);
    const auto found = [&] { return lobby.WaitForScreen<StageInfoMain>(1).scroll_view->Items().size(); };
    REQUIRE(found() == 1);
    const auto& room = *lobby.WaitForScreen<StageInfoMain>(1).scroll_view->CellAt(0);
    // The room was opened without a demand, and the text says that there is no limit on combat
    // power. The cast throws if the cell has another type.
    CHECK(dynamic_cast<const MultiCoopRecruitmentTeamListItem&>(room).condition->text == "戦闘力：制限なし");
    std::string capitals = number;
    // The number must be found even if it is typed in capital letters.
    std::ranges::transform(capitals, capitals.begin(), [](char c) { return char(std::toupper(c)); });
    for (const auto& [text, rooms] : {std::pair(std::string("none"), 0), {capitals, 1}}) {
        lobby.Press(1, *lobby.WaitForScreen<StageInfoMain>(1).search_room_button);
        auto& search = lobby.WaitForWindow<MultiCoopSearchRoomWindow>(1);
        // The field is emptied first, so that text from an earlier search can't mix with the typed
        // text.
        search.passward_input_field->SetText("");
        search.passward_input_field->Type(text);
        lobby.Press(1, *search._button2);
        CHECK(found() == size_t(rooms));
    }
    // The room was opened in channel 0, so channel 1 shows none. Channel 0 comes last, which
    // leaves the guest where the random join can find the room.
    for (const auto& [channel, rooms] : {std::pair(1, 0), {0, 1}}) {
        lobby.Press(1, *lobby.WaitForScreen<StageInfoMain>(1).channel_button);
        auto& channels = lobby.WaitForWindow<MultiCoopChannelMenu>(1);
        lobby.Press(1, *channels.channelButtons->_common_tab_bar_cell_list.at(size_t(channel))->GetButton());
        lobby.Press(1, *channels._button2);
        CHECK(found() == size_t(rooms));
    }
    lobby.Press(1, *lobby.WaitForScreen<StageInfoMain>(1).random_join_button);
    lobby.WaitForScreen<CreateTeamMain>(1);
    CHECK(lobby.Room(1).Party->size() == 2);
    // A player who leaves the room gets no message about it.
    lobby.Press(1, *lobby.WaitForScreen<CreateTeamMain>(1)._backButton->GetButton());
    lobby.WaitForScreen<StageInfoMain>(1);
    CHECK_FALSE(Game::Find<CommonWindow>());
}
