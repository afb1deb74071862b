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

// Leaves the field for home, or for the free field that the player came from.
class MainMenuState final : public MainState {
    void Enter() override;
    Task<> Leave();
    static void ReturnToFreeMode();
};

// Leads to the download of the remaining game data after the tutorial.
class MainDownloadState final : public MainState {
    void Enter() override;
};

}
