#pragma once

#include "game/multiplayer/core/MultiRoom.h"
#include "tests/support/FieldGame.h"

// Whole games, each with a server of its own, in one room: their players are "player0", "player1" and so on,
// and the first is the host.
struct CoopGames {
    virtual ~CoopGames() = default;

    // This player's game, which is the current one from now on.
    Game& At(size_t index);
    solvane::MultiRoom& Room(size_t index);
    // One frame of each.
    void Step();
    // False when it takes longer than that in the games.
    bool Until(engine::FunctionRef<bool()> condition, double seconds = 20);

    // In the current game.
    static engine::Ref<solvane::BattleController> Boss();
    // With one blow of the host.
    void BeatBoss();
    // He looks at what the quest brought, and closes it.
    void CloseResult(size_t index);
    bool IsInLobby(size_t index);
    // From now on such a call of the room arrives there so many times: 0 when it is lost.
    void Disturb(size_t index, const engine::RemoteCallBase& call, int times);
    // How often the game told its server of the end.
    size_t Reports(size_t index) { return games.at(index)->server.api.CountAsked("/coop/end"); }

    // They remember their own class.
    std::vector<std::shared_ptr<Game>> games;
    // Their games stand still, as if they had crashed or were in a tunnel.
    std::set<size_t> silent;

protected:
    virtual void StepGame(size_t index) { At(index).engine.Step(); }
    // From the beginning of the quest into one room. Answers with whom they bring; the enemies, as the host's
    // server drew them, are known to all rooms.
    std::vector<solvane::ClientAPI::MultiCoopNetworkCharacterData> Meet(int quest_id);
};

// In small fields, in which they fight a co-op quest together: a boss at first, and a second later two more
// enemies.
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
        return places.at(index)->template Need<T>();
    }
    // Everybody goes to the place, and the battle begins for all. The numbers of its waves may have a gap.
    void Begin(uint8_t second_wave = 2);

    std::vector<engine::Ref<engine::SceneObject>> places;

private:
    void StepGame(size_t index) override { (*this)[index].Play(); }
    void AddPlayers();
};
