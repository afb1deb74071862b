#pragma once

#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

// A state that takes several frames. Its task chooses the next state.
class QuestBaseEvent::TaskState : public State {
protected:
    virtual Task<> Run() = 0;

private:
    void Enter() final { task = Run(); }
    // Throws the task's error, for `QuestBaseEvent::Proc` to handle.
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

// Reports the finished step to the server, and then chooses how the quest continues.
class QuestBaseEvent::ExitState final : public TaskState {
    Task<> Run() override;
    void ChooseExit();
};

}
