#pragma once

#include "game/data/GameDataAccessor.h"
#include "tests/support/Player.h"

// A player whose quests lead through small fields, in the whole game with its server. Each step waits there
// until the test lets it end.
struct QuestWalk : Game {
    // Where the server has him; without quests he walks freely. He may have been through a story before.
    explicit QuestWalk(std::vector<localserver::CurrentQuestData> quests, engine::EngineOptions options = {},
                       int known_story = 0);

    // "1001-2" once that step is being played, and every one so far.
    std::string WaitForStep();
    static const std::vector<std::string>& Played();
    // A sub quest that is offered; the story then waits.
    static void Take(int quest_id);
    static constexpr int none = -1, all = -2;
    // The step that is being played is over.
    void EndStep(bool fails = false);
    // The same, as far as the next one begins.
    std::string GoOn() {
        EndStep();
        return WaitForStep();
    }
    // Goes on where the server has him, as from the title.
    void Enter();
    void WaitForScene(solvane::SceneManager::Scene scene);
    // Steps of places that know their templates.
    static void KnowPlaces(bool known);

    localserver::PlayerAccount& account;
};
