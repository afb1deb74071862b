#pragma once

#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "tests/support/Arena.h"

// Adds a session manager to a scene, for a player with this user id. It works without the rest of the game,
// and without a game server.
solvane::MultiManager& AddSessions(engine::Scene& scene, std::string user_id);

// Several games whose players are in the same co-op room. Each game has an arena of its own, and the first
// player is the host.
//
//     Coop coop(2);
//     coop[0].Room().RpcBattleStart();
//     CHECK(coop.Until([&] { return coop[1].battle.IsBattle(); }));
struct Coop {
    struct Player : Arena {
        explicit Player(std::string user_id);
        // Adds the character of any player in the room to this player's game.
        solvane::PlayerController& AddPlayer(int style_id, glm::vec3 position, std::string user_id);
        solvane::MultiManager& sessions;
        std::map<size_t, engine::Ref<solvane::PlayerController>> members;
        // Throws if the player is in no room.
        solvane::MultiRoom& Room() const { return *sessions.GetRoom(); }
    };

    // Brings this many players into one room. Their user ids are "player0", "player1" and so on.
    explicit Coop(int players = 2);

    // Returns a player's game and makes it the current one. Objects of one game must not be used while
    // another one is current.
    Player& operator[](size_t index);
    // Adds the characters of all players to every game. Each character is controlled in its own player's
    // game, and the other games show what it does there.
    void AddMembers();
    solvane::PlayerController& Member(size_t game, size_t player) {
        return *(*this)[game].members.at(player);
    }

    // Runs one frame of each game.
    void Step();
    void Play(double seconds);
    // Steps all games until the condition is true. False if that takes longer than `seconds` of game time.
    bool Until(engine::FunctionRef<bool()> condition, double seconds = 20);

    std::vector<std::unique_ptr<Player>> players;
};
