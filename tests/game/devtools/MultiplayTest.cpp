/*
 * Takes one to three game instances through the developers' co-op lobby and session test scene,
 * from the quest list to the room, the battle and the way back. FirstLobby holds the shared steps:
 * a host chooses a quest and opens a team, guests join it, players get ready, and the host's
 * instance wins the battle. Game::Find and the singletons answer for the instance that was
 * selected last, so a case must call At, or a helper that does, before it reads them. Where one
 * player's action must reach another instance, the result is polled with Until.
 */
#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/data/GameDataAccessor.h"
#include "game/devtools/multiplayer/MultiplayCreateTeam.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplayManager.h"
#include "game/devtools/multiplayer/MultiplayQuestList.h"
#include "game/devtools/multiplayer/MultiplaySelectMenuScene.h"
#include "game/devtools/multiplayer/MultiplayStageDetail.h"
#include "game/devtools/multiplayer/MultiplayTestScene.h"
#include "game/devtools/multiplayer/MultiTestScene.h"
#include "game/devtools/SceneJump.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"
#include "game/multiplayer/menus/MultiplayPartyMemberSelect.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"
#include "game/multiplayer/menus/QuestHistory.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/world/ObjectManager.h"
#include "tests/support/CoopLobby.h"

using namespace solvane;

namespace {

// Several players in the co-op lobby that only developers can open. Each player runs a separate instance of
// the game.
struct FirstLobby : CoopLobby {
    // With DEBUG_MULTIPLAY the players begin at the list of quests, where ChooseQuest expects
    // them. The cases that use CoopLobby with its defaults wait for MenuTopMain instead.
    explicit FirstLobby(int players) : CoopLobby(players, 0, SceneManager::Scene::DEBUG_MULTIPLAY) {}

    // Leaves the given player selected. The player must be in a session, because the current game
    // is dereferenced without a check; callers that can't be sure test Current first.
    MultiplayGame& Session(size_t index) {
        At(index);
        return *MultiplayGame::Current();
    }
    // The player must be on the list of quests. The first cell is quest 60001, which is the number
    // that the invitation link is expected to carry.
    MultiplayStageDetail& ChooseQuest(size_t index) {
        Press(index, *WaitForScreen<MultiplayQuestList>(index).quest_list->CellAt(0)->_button);
        return WaitForScreen<MultiplayStageDetail>(index);
    }
    // Starts from the list of quests and returns when the host's team screen is shown. If a
    // password is passed here, guests must use JoinWith; otherwise they use JoinTeam.
    void OpenTeam(size_t index, const std::string& password = "") {
        Press(index, *ChooseQuest(index).create_team);
        auto& conditions = WaitForWindow<MultiplayConditionSetting>(index);
        conditions.passward_input_field->SetText(password);
        Press(index, *conditions._button2);
        WaitForScreen<MultiplayCreateTeam>(index);
    }
    // Reloads the list of rooms until a room appears, and presses that room.
    void PressFirstRoom(size_t index) {
        // CellAt(0) converts to false while the list has no room, so Until keeps pressing reload.
        // The screen is looked up again after the press instead of being held while frames pass.
        const auto is_listed = [&] {
            Press(index, *WaitForScreen<MultiplayStageDetail>(index).reload);
            return WaitForScreen<MultiplayStageDetail>(index).recruitment_list->CellAt(0);
        };
        REQUIRE(Until(is_listed));
        Press(index, *WaitForScreen<MultiplayStageDetail>(index).recruitment_list->CellAt(0)->_button);
    }
    // Succeeds only if the room lets the player in without asking for a password, because it waits
    // for the team screen directly.
    void JoinTeam(size_t index) {
        PressFirstRoom(index);
        WaitForScreen<MultiplayCreateTeam>(index);
    }
    // Returns right after the password is confirmed and doesn't wait for a screen. A right
    // password leads to the team screen and a wrong one back to the stage's details, so the caller
    // waits for the one it expects.
    void JoinWith(size_t index, const char* password) {
        PressFirstRoom(index);
        auto& popup = WaitForWindow<MultiplayInputPassward>(index);
        popup.passward_input_field->SetText(password);
        Press(index, *popup._button2);
    }
    // Waits for the team screen first, so it can be called straight after a result screen has been
    // closed.
    void GetReady(size_t index) {
        Press(index, *WaitForScreen<MultiplayCreateTeam>(index).preparation_state_button);
    }
    // The player must already be selected, because Current is read before Session calls At. That
    // is why callers write (lobby.At(i), lobby.Fights(i)). The check of Current also keeps Session
    // from dereferencing a missing game.
    bool Fights(size_t index) { return MultiplayGame::Current() && Session(index).current_time_value > 0; }
    // Defeats all enemies in the host's game, each with a single hit.
    void BeatAll(size_t host) {
        At(host);
        for (const auto& enemy :
             ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy))
            if (!enemy->GetBattleParameter()->IsDead()) {
                // The order matters: the gauge must already be at 1 when the damage of 1000000 is
                // applied. Enemies that are already dead are skipped above.
                enemy->GetBattleParameter()->current_hp_gauge = 1;
                enemy->ReceiveCurrentHPCalculation(1000000, 0);
            }
    }
    // Beats the enemies again on each poll until the result popup appears, so enemies that arrive
    // later are defeated too. Returns false if there is no result within the limit of 60.
    bool Wins(size_t host) {
        return Until(
            [&] {
                // Selected anew on each poll, so the checks don't depend on which instance was
                // used last.
                At(host);
                if (Game::Find<MultiQuestResultPopup>()) return true;
                if (Fights(host)) BeatAll(host);
                return false;
            },
            60);
    }
};

}

TEST_CASE("after winning a battle, two players return to their room in the developers' co-op lobby") {
    FirstLobby lobby(2);
    // The first player has begun a story quest, which must be in `current_quest` again after the battle.
    lobby.Account(0).info.currentQuestList = {{1002, int(QuestTypes::Main), 3, 0}};
    lobby.OpenTeam(0);
    lobby.ChooseQuest(1);
    lobby.JoinTeam(1);
    lobby.GetReady(0);
    lobby.GetReady(1);
    // Each instance must have a running battle timer before the enemies are beaten. The limit of
    // 60 leaves time to load the battle.
    for (size_t i = 0; i < 2; ++i)
        REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    CHECK(lobby.Wins(0));
    for (size_t i = 0; i < 2; ++i)
        lobby.CloseResult(i);
    for (size_t i = 0; i < 2; ++i) {
        auto& room = lobby.WaitForScreen<MultiplayCreateTeam>(i);
        // Slot 1 still has a user, so the guest is back in the same room as the host.
        CHECK(room.create_team_member_infos[1]->UserID() != "");
        CHECK(lobby.Account(i).coop.history.size() == 1);
    }
    // The loop above ended with player 1, but the story quest belongs to player 0.
    lobby.At(0);
    REQUIRE(GameDataAccessor::instance()->system->current_quest.size() == 1);
    CHECK(GameDataAccessor::instance()->system->current_quest[0].questId == 1002);
}

TEST_CASE("a player in the developers' co-op lobby can choose a different character for the battle") {
    FirstLobby lobby(2);
    // Opening and closing the history first shows that the list of quests still works afterwards.
    lobby.Press(0, *lobby.WaitForScreen<MultiplayQuestList>(0).history_button);
    lobby.Press(0, *lobby.WaitForScreen<MultiPlayUIQuestHistoryPopUp>(0)._backButton->GetButton());
    lobby.Press(0, *lobby.WaitForScreen<MultiplayQuestList>(0).chara_change_button);
    // The character is chosen before a room exists, so the room must take the choice over when it
    // is opened.
    lobby.ChooseMember(0, 2001);
    lobby.OpenTeam(0);
    lobby.ChooseQuest(1);
    lobby.JoinTeam(1);
    // Reads the first member as player 1 sees it, so the host's choice must have travelled through
    // the session. It is polled because that takes time.
    const auto brings = [&](int style) {
        return lobby.Until([&] { return lobby.Session(1).Members().at(0).style_id == style; });
    };
    CHECK(brings(2001));
    // The character is changed a second time from inside the room, and the guest must see 1001
    // instead of 2001.
    lobby.Press(0, *lobby.WaitForScreen<MultiplayCreateTeam>(0).create_team_member_infos[0]->change_button);
    lobby.ChooseMember(0, 1001);
    CHECK(brings(1001));
    lobby.Press(1,
                *lobby.WaitForScreen<MultiplayCreateTeam>(1).create_team_member_infos[0]->user_detail_button);
    CHECK(lobby.WaitForWindow<MultiplayFriendUserInfoPopup>(1).IsActive());
}

TEST_CASE("the members of a developers' co-op room can be managed with the gamepad") {
    FirstLobby lobby(2);
    lobby.OpenTeam(0);
    lobby.ChooseQuest(1);
    lobby.JoinTeam(1);
    // Sends the press and the release to player 0's instance, which is selected again each time
    // because frames pass in between. The condition that is never true turns Until into a plain
    // wait.
    const auto press = [&](const char* button) {
        for (const float value : {1, 0}) {
            lobby.At(0);
            Input::Set(fmt::format("<Gamepad>/{}", button), value);
            lobby.Until([] { return false; }, 0.1);
        }
    };
    auto& room = lobby.WaitForScreen<MultiplayCreateTeam>(0);
    // The guest's slot must be filled before the buttons that act on the guest are tried.
    REQUIRE(lobby.Until([&] { return room.create_team_member_infos[1]->UserID() != ""; }));
    lobby.At(0);
    Input::ConnectGamepad(true);
    lobby.Until([] { return false; }, 0.5);
    // Puts the cursor on a button and returns the key guide that the game then shows. Waiting for
    // the team screen first makes sure that the room is there to receive the cursor.
    const auto frame = [&](const Ref<CustomButton>& button) {
        lobby.WaitForScreen<MultiplayCreateTeam>(0);
        room.object().GetRequired<PageCursor>().MoveTo(button);
        lobby.Until([] { return false; }, 0.1);
        lobby.At(0);
        return SolvaneActionsAssessor::instance()->GetCurrentControllerData()->KeyGuideType_();
    };
    const MultiCoopStyleView& guest = *room.create_team_member_infos[1];
    // The guide depends on the framed button: a guest's button gives the Client variant, and the
    // ready button further down gives the plain one.
    CHECK(frame(guest.user_detail_button) == KeyGuideType::MultiPlayMenuCreateTeamClient);
    press("buttonWest");
    lobby.WaitForWindow<MultiplayFriendUserInfoPopup>(0);
    press("buttonEast");
    // The cursor is placed again after the popup, because the next button acts on whatever is
    // framed.
    frame(guest.user_detail_button);
    press("buttonNorth");
    // The guest's name in the message proves that the button acted on the framed guest and not on
    // the host.
    CHECK(lobby.WaitForWindow<CommonWindow>(0)._bodyLabel->text.find("友だち2") != std::string::npos);
    press("buttonEast");
    CHECK(frame(room.preparation_state_button) == KeyGuideType::MultiPlayMenuCreateTeam);
    // The same button that opened a message about the guest now opens the selection of party
    // members, because the ready button is framed.
    press("buttonNorth");
    lobby.WaitForScreen<MultiplayPartyMemberSelect>(0);
}

TEST_CASE("a battle continues when its host leaves, and the former host can join again") {
    FirstLobby lobby(3);
    lobby.OpenTeam(0);
    for (size_t i = 1; i < 3; ++i) {
        lobby.ChooseQuest(i);
        lobby.JoinTeam(i);
    }
    // Only two of the three players get ready, yet the loop below expects all three to fight.
    lobby.GetReady(0);
    lobby.GetReady(1);
    for (size_t i = 0; i < 3; ++i)
        REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    lobby.At(0);
    // The host leaves without waiting for the task to finish; the polls below observe the effect.
    MultiplayManager::instance()->DestroyMultiplayGame().Forget();
    const auto goes_on = [&] { return (lobby.At(1), lobby.Fights(1)) && (lobby.At(2), lobby.Fights(2)); };
    // The battle must first be seen to stop for at least one guest. Without this wait, the next
    // check could pass on the state from before the host left.
    CHECK(lobby.Until([&] { return !goes_on(); }));
    CHECK(lobby.Until(goes_on));
    // Either remaining player may take over, so the new host is looked up. If it isn't player 1,
    // it must be player 2.
    const size_t host = lobby.Session(1).HasStateAuthority() ? 1 : 2;
    CHECK(lobby.Session(host).Members().size() == 2);
    // The former host joins again.
    lobby.At(0);
    // Entering the lobby again is enough: the former host must reach the battle without choosing a
    // room.
    SceneManager::instance()->SetNextScene(SceneManager::Scene::DEBUG_MULTIPLAY);
    CHECK(lobby.Until([&] { return (lobby.At(0), lobby.Fights(0)); }, 60));
    CHECK(lobby.Session(host).Members().size() == 3);
    // The enemies must be beaten in the new host's instance, not in player 0's.
    CHECK(lobby.Wins(host));
    for (size_t i = 0; i < 3; ++i)
        lobby.CloseResult(i);
    for (size_t i = 0; i < 3; ++i)
        lobby.WaitForScreen<MultiplayCreateTeam>(i);
    // The place of a player who has left the room can be taken again.
    lobby.Press(0, *lobby.WaitForScreen<MultiplayCreateTeam>(0)._backButton->GetButton());
    lobby.JoinTeam(0);
}

TEST_CASE("a guest becomes host if the host leaves after a battle, and can start another battle") {
    FirstLobby lobby(2);
    lobby.OpenTeam(0);
    lobby.ChooseQuest(1);
    lobby.JoinTeam(1);
    // Used for both battles, before and after the change of host, so it must not depend on who the
    // host is.
    const auto fight = [&] {
        for (size_t i = 0; i < 2; ++i)
            lobby.GetReady(i);
        for (size_t i = 0; i < 2; ++i)
            REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    };
    fight();
    lobby.At(1);
    // The guest's pause menu is left open on purpose. When the host wins, it must close by itself.
    PlayerUI::instance()->PushMenuButton(PlayerUI::MenuButtonID::Pause);
    REQUIRE(lobby.Until([&] { return (lobby.At(1), Game::Find<BattleSubMenu>()); }));
    CHECK(lobby.Wins(0));
    CHECK(lobby.Until([&] { return (lobby.At(1), !Game::Find<BattleSubMenu>()); }));

    // Only the guest closes the result. The host leaves the session from the result screen
    // instead.
    lobby.CloseResult(1);
    lobby.WaitForScreen<MultiplayCreateTeam>(1);
    lobby.At(0);
    MultiplayManager::instance()->DestroyMultiplayGame().Forget();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::DEBUG_MULTIPLAY);
    // Current is tested before Session, because the guest may have no game for a while during the
    // change of host.
    REQUIRE(lobby.Until(
        [&] { return (lobby.At(1), MultiplayGame::Current() && lobby.Session(1).HasStateAuthority()); }));
    // Player 1 is still selected from the poll above, so this is the room as the new host sees it.
    const SessionInfo& room = *MultiplayManager::instance()->GetSessionInfo();
    // The room's first name must now be the new host's, since the former host's name would be out
    // of date in the list of rooms.
    CHECK(room.Text("user1Name") == GameDataAccessor::instance()->system->user.user_name);
    // The former host starts from the list of quests again and joins as a guest, so the second
    // fight has the roles reversed.
    lobby.ChooseQuest(0);
    lobby.JoinTeam(0);
    fight();
}

TEST_CASE("a player who stays on the result screen for long can still join the others' next battle") {
    FirstLobby lobby(3);
    lobby.OpenTeam(0);
    for (size_t i = 1; i < 3; ++i) {
        lobby.ChooseQuest(i);
        lobby.JoinTeam(i);
    }
    // Players 0 and 1 are enough to start a battle, so the second one can begin while player 2 is
    // still on the result screen.
    const auto begin = [&] {
        lobby.GetReady(0);
        lobby.GetReady(1);
    };
    begin();
    for (size_t i = 0; i < 3; ++i)
        REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    CHECK(lobby.Wins(0));
    for (size_t i = 0; i < 2; ++i)
        lobby.CloseResult(i);
    begin();
    // Only the host is waited for, so that player 2 closes the result when the second battle is
    // already running.
    REQUIRE(lobby.Until([&] { return (lobby.At(0), lobby.Fights(0)); }, 60));
    lobby.CloseResult(2);
    const auto is_in_lobby = [&] { return (lobby.At(2), Game::Find<MultiplayTestScene>()); };
    // Player 2 must be seen in the lobby first, because `sees_enemies` could otherwise be true
    // from the finished battle.
    REQUIRE(lobby.Until(is_in_lobby));
    // The call to `is_in_lobby` comes first because it also selects player 2. ObjectManager is
    // tested because it may be missing while the battle loads.
    const auto sees_enemies = [&] {
        return !is_in_lobby() && ObjectManager::instance() &&
               !ObjectManager::instance()
                    ->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy)
                    .empty();
    };
    CHECK(lobby.Until(sees_enemies, 60));
    CHECK(lobby.Wins(0));
    for (size_t i = 0; i < 3; ++i) {
        lobby.CloseResult(i);
        // Two entries for each player, so the one who came late has the second battle recorded
        // too.
        CHECK(lobby.Account(i).coop.history.size() == 2);
    }
}

TEST_CASE("if the server refuses the session's key, only one message is shown") {
    FirstLobby lobby(1);
    // A window that is already closing doesn't count, or the message that was just answered could
    // be taken for a second one.
    const auto is_told = [] {
        return Game::Find<CommonWindow>() && !Game::Find<CommonWindow>()->IsClosing();
    };
    lobby.Press(0, *lobby.ChooseQuest(0).create_team);
    auto& conditions = lobby.WaitForWindow<MultiplayConditionSetting>(0);
    // Injected only after the window for the conditions is open, so that the refusal meets the
    // creation of the room.
    lobby.Server().api.InjectFault({.path = "/coop/getPhotonAuthkey", .code = "1002"});
    lobby.Press(0, *conditions._button2);
    lobby.Answer(0);
    // The wait must run its full 2 seconds without finding another message.
    CHECK_FALSE(lobby.Until(is_told, 2));
    lobby.Server().api.InjectFault({.path = "/coop/getPhotonAuthkey", .code = "1002"});
    // The first refusal leaves the player on the stage's details, so the same fault can be tried
    // with a reload. After that one, the player ends on the list of quests.
    lobby.Press(0, *lobby.WaitForScreen<MultiplayStageDetail>(0).reload);
    lobby.Answer(0);
    CHECK_FALSE(lobby.Until(is_told, 2));
    lobby.WaitForScreen<MultiplayQuestList>(0);
}

TEST_CASE("if a guest loses the connection during a battle, the guest can return to the battle") {
    FirstLobby lobby(2);
    lobby.OpenTeam(0, "0417");
    lobby.ChooseQuest(1);
    lobby.JoinWith(1, "0417");
    lobby.WaitForScreen<MultiplayCreateTeam>(1);
    lobby.GetReady(0);
    lobby.GetReady(1);
    for (size_t i = 0; i < 2; ++i)
        REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    // Player 1's game stays in this list until the host counts one member instead of two. If it
    // were cleared earlier, the guest might never have been dropped.
    lobby.skippedGames = {1};
    CHECK(lobby.Until([&] { return lobby.Session(0).Members().size() == 1; }));
    lobby.skippedGames.clear();
    lobby.Answer(1);
    // Being a member again comes before fighting again, so the guest's own timer is checked
    // separately afterwards.
    CHECK(lobby.Until([&] { return lobby.Session(0).Members().size() == 2; }, 60));
    CHECK(lobby.Until([&] { return (lobby.At(1), lobby.Fights(1)); }, 60));
    CHECK(lobby.Wins(0));
    for (size_t i = 0; i < 2; ++i)
        lobby.CloseResult(i);
}

TEST_CASE("if the host loses the connection during a battle, the host can finish the battle alone") {
    FirstLobby lobby(2);
    lobby.OpenTeam(0);
    lobby.ChooseQuest(1);
    lobby.JoinTeam(1);
    lobby.GetReady(0);
    lobby.GetReady(1);
    for (size_t i = 0; i < 2; ++i)
        REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    // This time the host's game is skipped, while the guest answers the message and goes on.
    lobby.skippedGames = {0};
    lobby.Answer(1);
    // A plain wait of 20 seconds, long enough for the guest to end on the list of quests before
    // the host's game resumes.
    lobby.Until([] { return false; }, 20);
    lobby.WaitForScreen<MultiplayQuestList>(1);
    lobby.skippedGames.clear();
    // No enemy is beaten here. With the timer cut to half a second, the battle runs out by itself,
    // which is why the history must show it as not cleared.
    lobby.Session(0).ChangeTimer(0.5f);
    lobby.CloseResult(0);
    lobby.WaitForScreen<MultiplayCreateTeam>(0);
    CHECK_FALSE(lobby.Account(0).coop.history.at(0).clear);
}

TEST_CASE("an invitation link leads the invited player into the host's room and into the battle") {
    FirstLobby lobby(3);
    lobby.OpenTeam(0);
    lobby.Press(0, *lobby.WaitForScreen<MultiplayCreateTeam>(0).invite_button);
    lobby.At(0);
    std::string link;
    // The link is the text after the last space of the note. Without a space, rfind gives npos,
    // and adding 1 wraps to 0, so the whole note is taken. If several notes match, the last one
    // wins.
    for (const std::string& note : ServiceStubs::Notes())
        if (note.starts_with("share")) link = note.substr(note.rfind(' ') + 1);
    const std::string name = MultiplayManager::instance()->GetSessionInfo()->name;
    CHECK(link == "solvanedeeplink://?SessionName=" + name + "&QuestId=60001");
    // Enters the lobby as if the game had been launched with the link. It waits until the stored
    // link has been emptied, so that the next call doesn't replace one that is still unread.
    const auto opens = [&](size_t i, const std::string& url) {
        lobby.At(i);
        LocalDevice::SetLaunchUrl(url);
        SceneManager::instance()->SetNextScene(SceneManager::Scene::DEBUG_MULTIPLAY);
        lobby.Until([&] { return (lobby.At(i), LocalDevice::LaunchUrl().empty()); });
    };
    // The link's parameters can be in any order, and unknown parameters such as `From` are ignored. If the
    // link names another quest than the room's, the room's quest is played.
    opens(1, "solvanedeeplink://?QuestId=60002&From=friend&SessionName=" + name);
    CHECK(lobby.WaitForScreen<MultiplayCreateTeam>(1).create_team_member_infos[1]->UserID() != "");
    CHECK(MultiplayManager::instance()->quest_id == 60001);
    // The first link names no session and the second names quest 7. With either, the player must
    // simply arrive at the list of quests.
    for (const char* useless :
         {"solvanedeeplink://?QuestId=60001", "solvanedeeplink://?SessionName=a&QuestId=7"}) {
        opens(2, useless);
        lobby.WaitForScreen<MultiplayQuestList>(2);
    }
    // A room that no longer exists is opened again under the same name.
    opens(2, "solvanedeeplink://?SessionName=abcdef&QuestId=60002");
    CHECK(lobby.WaitForScreen<MultiplayCreateTeam>(2).room_num_text->text == "abcdef");
    // Player 2 is in another room by now, so only players 0 and 1 are expected to fight.
    lobby.GetReady(0);
    lobby.GetReady(1);
    for (size_t i = 0; i < 2; ++i)
        CHECK(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
}

TEST_CASE("an invited player must enter the password of a locked room") {
    FirstLobby lobby(2);
    lobby.OpenTeam(0, "0417");
    // The number shown in the room is also the session's name, so it can be put into the link.
    const std::string name = lobby.WaitForScreen<MultiplayCreateTeam>(0).room_num_text->text;
    lobby.At(1);
    LocalDevice::SetLaunchUrl("solvanedeeplink://?QuestId=60001&SessionName=" + name);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::DEBUG_MULTIPLAY);
    // The first password is wrong, so the popup must be there again for the second pass. The right
    // one then leads into the room.
    for (const char* password : {"0418", "0417"}) {
        auto& popup = lobby.WaitForWindow<MultiplayInputPassward>(1);
        popup.passward_input_field->SetText(password);
        lobby.Press(1, *popup._button2);
    }
    CHECK(lobby.WaitForScreen<MultiplayCreateTeam>(1).room_num_text->text == name);
}

TEST_CASE("the host of a developers' co-op room can change the conditions for joining and remove a guest") {
    FirstLobby lobby(3);
    lobby.OpenTeam(0, "0417");
    lobby.ChooseQuest(1);
    lobby.JoinWith(1, "0417");
    lobby.WaitForScreen<MultiplayCreateTeam>(1);
    lobby.ChooseQuest(2);
    lobby.JoinWith(2, "0418");
    // The wrong password brings player 2 back to the stage's details. This also selects player 2
    // for the check of the session below.
    lobby.WaitForScreen<MultiplayStageDetail>(2);
    CHECK_FALSE(MultiplayManager::instance()->IsInSession());

    lobby.Press(0, *lobby.WaitForScreen<MultiplayCreateTeam>(0).condition_change_button);
    auto& conditions = lobby.WaitForWindow<MultiplayConditionSetting>(0);
    conditions.terms_input_field->SetText("90000");
    conditions.passward_input_field->SetText("");
    lobby.Press(0, *conditions._button2);
    auto& guest = lobby.WaitForScreen<MultiplayCreateTeam>(1);
    // Read on the guest's screen, so the host's change must arrive there without the guest
    // reloading anything.
    CHECK(lobby.Until([&] { return guest.password_num_text->text == "----"; }));
    CHECK(guest.join_condition_text->text == "90000以上");
    // PressFirstRoom is used instead of JoinTeam because the room must refuse this player, who
    // doesn't meet the condition of 90000.
    lobby.PressFirstRoom(2);
    lobby.WaitForScreen<MultiplayStageDetail>(2);
    CHECK_FALSE(MultiplayManager::instance()->IsInSession());

    lobby.Press(0,
                *lobby.WaitForScreen<MultiplayCreateTeam>(0).create_team_member_infos[1]->expulsion_button);
    lobby.Press(0, *lobby.WaitForWindow<CommonWindow>(0)._button2);
    // The message must appear in the removed guest's instance, although the host pressed the
    // button.
    CHECK(lobby.WaitForWindow<CommonWindow>(1)._bodyLabel->text ==
          "ホストの操作により、ルームから退出しました。");
    lobby.Answer(1);
    lobby.WaitForScreen<MultiplayStageDetail>(1);

    // The conditions belong to the host's session, so player 0 must be selected. They are reset so
    // that both guests can join.
    lobby.At(0);
    MultiplayManager::instance()->SetConditions(0, "");
    for (size_t i = 1; i < 3; ++i)
        lobby.JoinTeam(i);
    lobby.Press(0, *lobby.WaitForScreen<MultiplayCreateTeam>(0)._backButton->GetButton());
    lobby.WaitForScreen<MultiplayStageDetail>(0);
    // The host left by choice, so no message may appear, unlike after the removal above.
    CHECK_FALSE(Game::Find<CommonWindow>());
    // The comma in the condition selects the player before Current is read. It doesn't matter
    // which guest takes over.
    const auto has_host = [&] {
        for (size_t i = 1; i < 3; ++i)
            if (lobby.At(i), MultiplayGame::Current() && MultiplayGame::Current()->HasStateAuthority())
                return true;
        return false;
    };
    CHECK(lobby.Until(has_host));
    // Both guests must agree that two members remain.
    for (size_t i = 1; i < 3; ++i)
        CHECK(lobby.Until([&] {
            return (lobby.At(i), MultiplayGame::Current() && lobby.Session(i).Members().size() == 2);
        }));
    lobby.JoinTeam(0);
}

TEST_CASE("the session test scene can create and join sessions, and start their quest") {
    CoopLobby lobby(2);
    // Calls the scene's button method directly instead of clicking, then waits one second for the
    // session to react.
    const auto push = [&](size_t i, void (MultiTestScene::*button)()) {
        lobby.At(i);
        (Game::Find<MultiTestScene>()->*button)();
        lobby.Until([] { return false; }, 1);
    };
    for (size_t i = 0; i < 2; ++i) {
        lobby.WaitForScreen<MenuTopMain>(i);
        SceneJump::Find("マルチのセッション").Go();
        REQUIRE(lobby.Until([&] { return (lobby.At(i), Game::Find<MultiTestScene>()); }));
    }
    // The session must exist before player 1 tries to join it. Starting and ending the lobby in
    // between must not prevent the join.
    push(0, &MultiTestScene::PushCreateSession);
    push(1, &MultiTestScene::PushStartLobby);
    push(1, &MultiTestScene::PushEndLobby);
    push(1, &MultiTestScene::PushJoinSession);
    lobby.At(0);
    // A reference to the text of player 0's scene, so each poll reads its current content. It
    // isn't used after the game starts.
    const std::string& room = Game::Find<MultiTestScene>()->room_text->text;
    CHECK(lobby.Until([&] { return room.find("メンバー1⇒友だち2") != std::string::npos; }));
    CHECK(room.find("パスワード⇒true") != std::string::npos);
    push(0, &MultiTestScene::PushGameStart);
    for (size_t i = 0; i < 2; ++i) {
        const auto fights = [&] { return lobby.Room(i).current_time_value > 0; };
        CHECK(lobby.Until(fights, 60));
        // Both games must play the quest that the test scene defines.
        CHECK(GameDataAccessor::instance()->game->quest_id == MultiTestScene::quest_id);
    }
}

TEST_CASE("from the developers' multiplayer menu, the player can open the co-op lobby or the home screen") {
    CoopLobby lobby(1);
    lobby.WaitForScreen<MenuTopMain>(0);
    // Jumps to the menu from wherever the player is, so it can be called again from the list of
    // quests.
    const auto open = [&]() -> MultiplaySelectMenuScene& {
        SceneJump::Find("マルチの選択").Go();
        auto& menu = lobby.WaitForScreen<MultiplaySelectMenuScene>(0);
        // Give the menu half a second to open.
        lobby.Until([] { return false; }, 0.5);
        return menu;
    };
    lobby.Press(0, *open()._stageSelectCoopButton);
    lobby.WaitForScreen<MultiplayQuestList>(0);
    // The menu's back button leads to the home screen, not back to the list of quests from which
    // the menu was opened.
    lobby.Press(0, *open()._backButton->GetButton());
    const auto is_home = [] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
               SceneManager::Scene::Home;
    };
    CHECK(lobby.Until(is_home));
}
