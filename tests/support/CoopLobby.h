#pragma once

#include "game/core/SceneManager.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "tests/support/CoopQuest.h"

// Several players in the co-op lobby of an event. Each has a whole game, and all share one game server.
//
//     CoopLobby lobby(2);
//     lobby.OpenRoom(0);
//     lobby.JoinRoom(1);
struct CoopLobby : CoopGames {
    explicit CoopLobby(int players, int event = 601,
                       solvane::SceneManager::Scene scene = solvane::SceneManager::Scene::MULTI_COOP);

    // The game server that all players share.
    localserver::GameServer& Server() { return games.front()->server; }
    localserver::PlayerAccount& Account(size_t index);
    solvane::MultiCoopScene& Scene(size_t index);
    // Waits until player `index` can use the screen of this type.
    template <class Screen> Screen& WaitForScreen(size_t index) {
        Await(index, &engine::FoundBehaviour::Test<Screen>);
        return *Game::Find<Screen>();
    }
    // Waits until a pop-up of this type has fully opened for player `index`.
    template <class Popup> Popup& WaitForWindow(size_t index) {
        AwaitPopup(index, &engine::FoundBehaviour::Test<Popup>);
        return *Game::Find<Popup>();
    }
    // Presses a control in a player's game.
    void Press(size_t index, const engine::Behaviour& control);
    // Presses the first button of the message that player `index` sees.
    void Answer(size_t index);

    // Lets a player return to the lobby: closes messages, wins the battle and takes its rewards. False if the
    // player can't use the lobby again within a minute.
    bool ReturnToLobby(size_t index);
    // Takes player `index` from any page of the lobby to the page with the rooms of the first stage.
    solvane::StageInfoMain& ChooseStage(size_t index);
    // Open or join a room, beginning on the page with the rooms of a stage. Both wait until the player is in
    // the room.
    void OpenRoom(size_t index, const std::string& power = "", const std::string& password = "");
    void JoinRoom(size_t index);
    // Player `index` chooses the first room in the list. Returns before the player has joined the room.
    void ChooseRoom(size_t index);
    // Gives player `index` another character, whose style has the id `style`.
    void ChangeCharacter(size_t index, int style);
    // In the list of party members of player `index`, chooses the character with this style id. The list must
    // be open.
    void ChooseMember(size_t index, int style);

private:
    void PlayOn(size_t index);
    void Await(size_t index, engine::FoundBehaviour::Tester kind);
    void AwaitPopup(size_t index, engine::FoundBehaviour::Tester kind);
};
