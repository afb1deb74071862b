#pragma once

#include "game/data/GameDataAccessor.h"
#include "tests/support/Player.h"

// Runs the whole game with its server, and plays quests in small test fields. Each quest step lasts until the
// test ends it.
struct QuestWalk : Game {
    // `quests` are the player's current quests on the server. Without any, the player is in free mode.
    // `known_story` is a quest of the story that counts as cleared.
    explicit QuestWalk(std::vector<localserver::CurrentQuestData> quests, engine::EngineOptions options = {},
                       int known_story = 0);

    // Waits for the next step and returns its name, such as "1001-2". `Played` returns all steps so far.
    std::string WaitForStep();
    static const std::vector<std::string>& Played();
    // From now on, only the steps of this sub quest start, and those of the story don't. With `all` the steps
    // of all quests start, and with `none` no steps start.
    static void SetAllowedQuest(int quest_id);
    static constexpr int none = -1, all = -2;
    // Ends the current step. If the step `fails`, the quest repeats it.
    void EndStep(bool fails = false);
    std::string GoToNextStep() {
        EndStep();
        return WaitForStep();
    }
    // Enters the field with the quest that the server has saved for the player, like the title screen does.
    void Enter();
    void WaitForScene(solvane::SceneManager::Scene scene);
    // Sets whether each quest step gets a reference to the field object that started the step. Without this
    // reference, the game loads the field again before the next step.
    static void PassFieldObjects(bool passes);

    localserver::PlayerAccount& account;
};
