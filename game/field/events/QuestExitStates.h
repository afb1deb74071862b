#pragma once

#include "game/field/events/QuestStates.h"

// The states in which a finished quest step leads to what comes next: another field, the next step or the
// quest's result.
namespace solvane {

// Takes the player to another field.
class QuestBaseEvent::MapjumpState final : public TaskState {
    Task<> Run() override;
};

// Builds the current field again, for the quest's next step or for a new attempt at the failed step.
class QuestBaseEvent::EventjumpState final : public TaskState {
    Task<> Run() override;
};

// Begins the next step in the current field without building the field again. Only the objects of the
// finished step are replaced.
class QuestBaseEvent::NotJumpState final : public TaskState {
    Task<> Run() override;
    static Task<> UpdateQuest(int quest_id);
};

// Shows the result of a main story quest, after which the player leaves the field.
class QuestBaseEvent::MainQuestCleartState final : public State {
    void Enter() override;
};

}
