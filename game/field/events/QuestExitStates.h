#pragma once

#include "game/field/events/QuestStates.h"

// The states in which a finished quest step leads to what comes next: another field, the next step or the
// quest's result.
namespace solvane {

// Takes the player to another field.
class QuestBaseEvent::MapjumpState final : public TaskState {
    Task<> Run() override;
};

// Stays in this field, which is built again around the player.
class QuestBaseEvent::EventjumpState final : public TaskState {
    Task<> Run() override;
};

// The player stays in this field, which isn't loaded again. Only the template of the finished step is
// replaced by that of the next step.
class QuestBaseEvent::NotJumpState final : public TaskState {
    Task<> Run() override;
    static Task<> UpdateQuest(int quest_id);
};

// Shows the result of a main story quest, after which the player leaves the field.
class QuestBaseEvent::MainQuestCleartState final : public State {
    void Enter() override;
};

}
