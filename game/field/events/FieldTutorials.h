#pragma once

#include "game/field/events/TutorialBaseEvent.h"

// The lessons about what the player sees in the field.
namespace solvane {

// How to walk.
class MoveTutorialEvent final : public TutorialBaseEvent {
public:
    MoveTutorialEvent();

private:
    Task<> Teach() override;
};

// Where he reads what to do next: the banner of quests, the story's panel and the map, which appear with it.
class QuestNoticeTutorialEvent final : public TutorialBaseEvent {
public:
    QuestNoticeTutorialEvent();

private:
    Task<> Teach() override;
    Task<> ExplainNotice();
};

// The way home. The player takes it himself at the end, and the quest waits there for him.
class HomeTutorialEvent final : public TutorialBaseEvent {
public:
    HomeTutorialEvent();
    static bool IsTaught();
    // The button works only while the world goes on.
    EventType GetEventType() const override;

private:
    Task<> Teach() override;
    bool is_awaiting_home = false;
};

}
