#pragma once

#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "tests/support/Arena.h"

// What leads sessions, in a scene without the game's system, for a player of this user id. It asks no game
// server.
solvane::MultiManager& AddSessions(engine::Scene& scene, std::string user_id);

// Games in one room, each with an arena of its own, stepped in turn. The first is the host.
//
//     Coop coop(2);
//     coop[0].Room().RpcBattleStart();
//     CHECK(coop.Until([&] { return coop[1].battle.IsBattle(); }));
struct Coop {
    struct Player : Arena {
        explicit Player(std::string user_id);
        // Somebody's character, as he or others have it.
        solvane::PlayerController& AddPlayer(int style_id, glm::vec3 position, std::string user_id);
        solvane::MultiManager& sessions;
        std::map<size_t, engine::Ref<solvane::PlayerController>> members;
        // Throws when there is none.
        solvane::MultiRoom& Room() const { return *sessions.GetRoom(); }
    };

    // "player0", "player1" and so on, all in the room.
    explicit Coop(int players = 2);

    // This player's game, which is the current one from now on. What comes from it must not be used in
    // another's turn.
    Player& operator[](size_t index);
    // Everybody's character into every game. Each is steered in his own and followed in the others.
    void AddMembers();
    solvane::PlayerController& Member(size_t game, size_t player) {
        return *(*this)[game].members.at(player);
    }

    // One frame of each.
    void Step();
    void Play(double seconds);
    // False when it takes longer than that in the games.
    bool Until(engine::FunctionRef<bool()> condition, double seconds = 20);

    std::vector<std::unique_ptr<Player>> players;
};
