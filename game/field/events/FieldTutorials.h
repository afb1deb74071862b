#pragma once

#include "game/field/events/TutorialBaseEvent.h"

namespace solvane {

class MoveTutorialEvent final : public TutorialBaseEvent {
public:
    MoveTutorialEvent();

private:
    Task<> RunTutorial() override;
};

// Explains where to read what to do next: the quest notice, the story panel and the map. The panel and the
// map appear during this tutorial.
class QuestNoticeTutorialEvent final : public TutorialBaseEvent {
public:
    QuestNoticeTutorialEvent();

private:
    Task<> RunTutorial() override;
    Task<> ExplainNotice();
};

// Explains the home button, and ends when the player goes to the home screen.
class HomeTutorialEvent final : public TutorialBaseEvent {
public:
    HomeTutorialEvent();
    static bool IsRunning();
    // Returns `Playable`, which doesn't pause the field, while the player is to press the home button: that
    // button doesn't work in a paused field.
    EventType GetEventType() const override;

private:
    Task<> RunTutorial() override;
    bool is_awaiting_home = false;
};

}
