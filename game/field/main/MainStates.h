#pragma once

#include "game/field/main/MainScene.h"

namespace solvane {

struct CurrentQuestParameter;

// Chooses the field in which the current quest continues.
class MainInitializeState final : public MainState {
    void Enter() override { Run(Begin()).Forget(); }
    Task<> Begin();
    static void ChooseStart();
    static int StepOf(const CurrentQuestParameter& quest);
    static int GoOnWithStory();
};

// Closes the field and opens the home screen. If the player came from free mode, returns to free mode
// instead.
class MainMenuState final : public MainState {
    void Enter() override;
    Task<> Leave();
    static void ReturnToFreeMode();
};

// After the tutorial, opens the scene that downloads the remaining game data.
class MainDownloadState final : public MainState {
    void Enter() override;
};

}
