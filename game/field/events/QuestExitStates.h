#pragma once

#include "game/field/events/QuestStates.h"

// The ways on from a step of a quest.
namespace solvane {

// Into another field.
class QuestBaseEvent::MapjumpState final : public TaskState {
    Task<> Run() override;
};

// In this field, which is built anew around the player.
class QuestBaseEvent::EventjumpState final : public TaskState {
    Task<> Run() override;
};

// In this field as it is: the next step's place is put where the last one's was.
class QuestBaseEvent::NotJumpState final : public TaskState {
    Task<> Run() override;
    static Task<> UpdateQuest(int quest_id);
};

// With the result of a quest of the story, after which the player leaves the field.
class QuestBaseEvent::MainQuestCleartState final : public State {
    void Enter() override;
};

}
