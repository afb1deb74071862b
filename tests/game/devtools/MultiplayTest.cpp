#include "engine/device/Phone.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/devtools/multiplayer/MultiplayCreateTeam.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplayManager.h"
#include "game/devtools/multiplayer/MultiplayQuestList.h"
#include "game/devtools/multiplayer/MultiplayStageDetail.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/world/ObjectManager.h"
#include "tests/support/CoopLobby.h"

using namespace solvane;

namespace {

// Whole games in the lobby of the first generation.
struct FirstLobby : CoopLobby {
    explicit FirstLobby(int players) : CoopLobby(players, 0, SceneManager::Scene::DEBUG_MULTIPLAY) {}

    MultiplayGame& Session(size_t index) {
        At(index);
        return *MultiplayGame::Current();
    }
    MultiplayStageDetail& ChooseQuest(size_t index) {
        Press(index, *Shown<MultiplayQuestList>(index).quest_list->CellAt(0)->_button);
        return Shown<MultiplayStageDetail>(index);
    }
    void OpenTeam(size_t index, const std::string& password = "") {
        Press(index, *ChooseQuest(index).create_team);
        auto& conditions = Opened<MultiplayConditionSetting>(index);
        conditions.passward_input_field->SetText(password);
        Press(index, *conditions._button2);
        Shown<MultiplayCreateTeam>(index);
    }
    void JoinTeam(size_t index) {
        Press(index, *ChooseQuest(index).recruitment_list->CellAt(0)->_button);
        Shown<MultiplayCreateTeam>(index);
    }
    void GetReady(size_t index) {
        Press(index, *Shown<MultiplayCreateTeam>(index).preparation_state_button);
    }
    bool Fights(size_t index) { return MultiplayGame::Current() && Session(index).current_time_value > 0; }
    // With one blow each.
    void BeatAll(size_t host) {
        At(host);
        for (const auto& enemy :
             ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy))
            if (!enemy->GetBattleParameter()->IsDead()) {
                enemy->GetBattleParameter()->current_hp_gauge = 1;
                enemy->ReceiveCurrentHPCalculation(1000000, 0);
            }
    }
    bool Wins(size_t host) {
        return Until(
            [&] {
                At(host);
                if (Game::Find<MultiQuestResultPopup>()) return true;
                if (Fights(host)) BeatAll(host);
                return false;
            },
            60);
    }
};

}

TEST_CASE("two developers fight together in the first generation, and meet in their room again") {
    FirstLobby lobby(2);
    lobby.OpenTeam(0);
    lobby.JoinTeam(1);
    lobby.GetReady(0);
    lobby.GetReady(1);
    for (size_t i = 0; i < 2; ++i)
        REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    CHECK(lobby.Wins(0));
    for (size_t i = 0; i < 2; ++i)
        lobby.CloseResult(i);
    for (size_t i = 0; i < 2; ++i) {
        auto& room = lobby.Shown<MultiplayCreateTeam>(i);
        CHECK(room.create_team_member_infos[1]->UserID() != "");
        CHECK(lobby.Account(i).coop.history.size() == 1);
    }
}

TEST_CASE("a battle goes on when its host leaves") {
    FirstLobby lobby(3);
    lobby.OpenTeam(0);
    lobby.JoinTeam(1);
    lobby.JoinTeam(2);
    lobby.GetReady(0);
    lobby.GetReady(1);
    for (size_t i = 0; i < 3; ++i)
        REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    lobby.At(0);
    MultiplayManager::instance()->DestroyMultiplayGame().Forget();
    const auto goes_on = [&] {
        return (lobby.At(1), lobby.Fights(1)) && (lobby.At(2), lobby.Fights(2));
    };
    CHECK(lobby.Until([&] { return !goes_on(); }));
    CHECK(lobby.Until(goes_on));
    const size_t host = lobby.Session(1).HasStateAuthority() ? 1 : 2;
    CHECK(lobby.Session(host).Members().size() == 2);
    CHECK(lobby.Wins(host));
    for (size_t i = 1; i < 3; ++i)
        lobby.CloseResult(i);
    for (size_t i = 1; i < 3; ++i)
        lobby.Shown<MultiplayCreateTeam>(i);
}

TEST_CASE("who was silent is told so, and finds back into the battle") {
    FirstLobby lobby(2);
    lobby.OpenTeam(0);
    lobby.JoinTeam(1);
    lobby.GetReady(0);
    lobby.GetReady(1);
    for (size_t i = 0; i < 2; ++i)
        REQUIRE(lobby.Until([&] { return (lobby.At(i), lobby.Fights(i)); }, 60));
    lobby.silent = {1};
    CHECK(lobby.Until([&] { return lobby.Session(0).Members().size() == 1; }));
    lobby.silent.clear();
    lobby.Answer(1);
    CHECK(lobby.Until([&] { return lobby.Session(0).Members().size() == 2; }, 60));
    CHECK(lobby.Until([&] { return (lobby.At(1), lobby.Fights(1)); }, 60));
    CHECK(lobby.Wins(0));
    for (size_t i = 0; i < 2; ++i)
        lobby.CloseResult(i);
}
