#pragma once

#include "game/multiplayer/core/MultiRoom.h"
#include "tests/support/FieldGame.h"

// Whole games, each with a server of its own, whose players fight a co-op quest together: a boss at first,
// and a second later two more enemies. The first is the host.
//
//     CoopQuest quest(2);
//     quest.Begin();
//     quest.BeatBoss();
//     CHECK(quest.Until([&] { return quest.IsInLobby(1); }));
struct CoopQuest {
    explicit CoopQuest(int players, const char* place = "Battle/MultiCoopBattle", int quest_id = 60002);

    // This player's game, which is the current one from now on.
    FieldGame& operator[](size_t index);
    solvane::MultiRoom& Room(size_t index);
    template <class T> T& Place(size_t index) {
        (*this)[index];
        return places.at(index)->template Need<T>();
    }

    // One frame of each.
    void Step();
    // False when it takes longer than that in the games.
    bool Until(engine::FunctionRef<bool()> condition, double seconds = 20);

    // Everybody goes to the place, and the battle begins for all.
    void Begin();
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

    std::vector<std::unique_ptr<FieldGame>> games;
    std::vector<engine::Ref<engine::SceneObject>> places;

private:
    void AddPlayers();
};
