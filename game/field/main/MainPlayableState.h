#pragma once

#include "game/field/main/MainScene.h"

namespace solvane {

enum class MainStateEvent;
struct ContinuedGameData;

// The player plays: here the field with all in it is stepped.
class MainPlayableState final : public MainState {
    void Enter() override { Run(Begin()).Forget(); }
    void Update() override;
    void Exit() override;

    Task<> Begin();
    Task<> CreateParty();
    static const ContinuedGameData& GetContinuedGameData();
    static void ReturnFromMenu();
    void ShowButtons() const;
    // Where an event has led.
    void Leave(MainStateEvent way);
    void FadeInWhenSettled();
    void BackButtonCallBack();
    Task<> AskToLeave();

    bool is_enter_proc = false;
    // Since the party stands in the field.
    int fadeWaitTime = 0;
    // Also once the player has agreed.
    bool is_asking = false;
};

}
