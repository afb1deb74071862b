#pragma once

#include "game/core/SceneManager.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "tests/support/CoopQuest.h"

// Whole games of players with one game server, in the co-op lobby of an event.
//
//     CoopLobby lobby(2);
//     lobby.OpenRoom(0);
//     lobby.JoinRoom(1);
struct CoopLobby : CoopGames {
    explicit CoopLobby(int players, int event = 601,
                       solvane::SceneManager::Scene scene = solvane::SceneManager::Scene::MULTI_COOP);

    // The game server of all.
    localserver::GameServer& Server() { return games.front()->server; }
    localserver::PlayerAccount& Account(size_t index);
    solvane::MultiCoopScene& Scene(size_t index);
    // Waits until the screen of that kind can be used.
    template <class Screen> Screen& Shown(size_t index) {
        Await(index, &engine::FoundBehaviour::Test<Screen>);
        return *Game::Find<Screen>();
    }
    // Waits for a pop-up that has fully opened.
    template <class Popup> Popup& Opened(size_t index) {
        AwaitPopup(index, &engine::FoundBehaviour::Test<Popup>);
        return *Game::Find<Popup>();
    }
    // On the screen that shows there.
    void Press(size_t index, const engine::Behaviour& control);
    // Closes what he is told.
    void Answer(size_t index);

    // He does whatever leads on, as a patient player: closes what he is told, wins his fight and takes its
    // rewards. False when he can't use the lobby again within a minute.
    bool ComesBack(size_t index);
    // From wherever he is in the lobby to the rooms of its first stage.
    solvane::StageInfoMain& ChooseStage(size_t index);
    // From there into one.
    void OpenRoom(size_t index, const std::string& power = "", const std::string& password = "");
    void JoinRoom(size_t index);
    // Without waiting until he is in it.
    void ChooseRoom(size_t index);
    // In his room he chooses another style.
    void BringAnother(size_t index, int style);
    // In the menu for that, which is open.
    void ChooseMember(size_t index, int style);

private:
    void GoOn(size_t index);
    void Await(size_t index, engine::FoundBehaviour::Tester kind);
    void AwaitPopup(size_t index, engine::FoundBehaviour::Tester kind);
};
