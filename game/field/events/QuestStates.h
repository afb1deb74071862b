#pragma once

#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

// What takes several frames, and then leads on by itself.
class QuestBaseEvent::TaskState : public State {
protected:
    virtual Task<> Run() = 0;

private:
    void Enter() final { task = Run(); }
    // Whoever steps the event hears what went wrong.
    void Update() final {
        if (task.IsDone()) task.Result();
    }
    Task<> task;
};

class QuestBaseEvent::WaitState final : public State {
    void Update() override;
};

class QuestBaseEvent::InitState final : public TaskState {
    Task<> Run() override;
};

class QuestBaseEvent::MainState final : public State {
    void Enter() override;
    void Update() override;
};

// The step is over: the server hears of it, and then it shows where the quest goes on.
class QuestBaseEvent::ExitState final : public TaskState {
    Task<> Run() override;
    void ChooseExit();
};

}
