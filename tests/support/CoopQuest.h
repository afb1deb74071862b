#pragma once

#include "game/multiplayer/core/MultiRoom.h"
#include "tests/support/FieldGame.h"

// Several games whose players can meet in a co-op room. For `Meet` and `BeatBoss`, the player of the first
// game is the host.
struct CoopGames {
    virtual ~CoopGames() = default;

    // Returns a player's game and makes it the current one.
    Game& At(size_t index);
    solvane::MultiRoom& Room(size_t index);
    // Runs one frame of each game.
    void Step();
    // Steps all games until the condition is true. False if that takes longer than `seconds` of game time.
    bool Until(engine::FunctionRef<bool()> condition, double seconds = 20);

    // The boss in the current game.
    static engine::Ref<solvane::BattleController> Boss();
    // Defeats the boss with one blow from the host.
    void BeatBoss();
    // Skips through the result of the quest in a player's game, and closes it.
    void CloseResult(size_t index);
    bool IsInLobby(size_t index);
    // From now on this remote call arrives `times` times in a player's game. With 0 the call is lost.
    void Disturb(size_t index, const engine::RemoteCallBase& call, int times);
    // How often a player's game has reported the end of the quest to its server.
    size_t CountEndReports(size_t index) { return games.at(index)->server.api.CountRequests("/coop/end"); }

    // A shared_ptr calls the destructor of the derived class, although ~Game isn't virtual.
    std::vector<std::shared_ptr<Game>> games;
    // The indices of the players whose games `Step` skips, to imitate a crash or a lost connection.
    std::set<size_t> skippedGames;

protected:
    virtual void StepGame(size_t index) { At(index).engine.Step(); }
    // Starts the quest for all players and brings the players into one room, with the user ids "player0",
    // "player1" and so on. Returns the character of each player.
    std::vector<solvane::ClientAPI::MultiCoopNetworkCharacterData> Meet(int quest_id);
};

// A co-op quest against a boss and two other enemies in a small test field. One second after the battle has
// begun, two more enemies join them.
//
//     CoopQuest quest(2);
//     quest.Begin();
//     quest.BeatBoss();
//     CHECK(quest.Until([&] { return quest.IsInLobby(1); }));
struct CoopQuest : CoopGames {
    explicit CoopQuest(int players, const char* place = "Battle/MultiCoopBattle", int quest_id = 60002);

    // The same as At.
    FieldGame& operator[](size_t index);
    template <class T> T& Place(size_t index) {
        (*this)[index];
        return places.at(index)->template GetRequired<T>();
    }
    // Starts the battle in all games. Wave numbers may have gaps: the first wave of enemies has the number 1,
    // and the second has the number `second_wave`. `second_group` is the enemy group of the second wave.
    void Begin(uint8_t second_wave = 2, int second_group = 50002);

    std::vector<engine::Ref<engine::SceneObject>> places;

private:
    void StepGame(size_t index) override { (*this)[index].Play(); }
    void AddPlayers();
};
