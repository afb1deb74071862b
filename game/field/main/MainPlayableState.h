#pragma once

#include "game/field/main/MainScene.h"

namespace solvane {

enum class MainStateEvent;
struct ContinuedGameData;

// The player plays: here the field with all in it is stepped.
class MainPlayableState : public MainState {
protected:
    void Enter() override { Run(Begin()).Forget(); }
    void Update() override;
    void Exit() override;

    // The display as it is without a fight, and the party in the field.
    Task<> Prepare();

    bool is_enter_proc = false;

private:
    Task<> Begin();
    Task<> CreateParty();
    static const ContinuedGameData& GetContinuedGameData();
    static void ReturnFromMenu();
    void ShowButtons() const;
    void ExplainFreeMode() const;
    static bool IsFightHeld();
    // Where an event has led.
    void Leave(MainStateEvent way);
    void FadeInWhenSettled();
    static void LookAhead();
    void BackButtonCallBack();
    Task<> AskToLeave();

    // Since the party stands in the field.
    int fadeWaitTime = 0;
    // Also once the player has agreed.
    bool is_asking = false;
};

}
