#pragma once

#include "game/field/main/MainScene.h"

namespace solvane {

enum class MainStateEvent;
struct ContinuedGameData;

// The state in which the player plays: it updates events, battles and objects of the field in every frame.
class MainPlayableState : public MainState {
protected:
    void Enter() override { Run(Begin()).Forget(); }
    void Update() override;
    void Exit() override;

    // Sets up the HUD as it is outside battles, and creates the party in the field.
    Task<> Prepare();

    bool is_enter_proc = false;

private:
    Task<> Begin();
    Task<> CreateParty();
    static const ContinuedGameData& GetContinuedGameData();
    static void ReopenMenu();
    void ShowButtons() const;
    void ExplainFreeMode() const;
    static bool IsFightHeld();
    // Leaves this state for the state that `way` selects. Does nothing if `way` is `None`.
    void Leave(MainStateEvent way);
    void FadeInWhenSettled();
    static void LookAhead();
    void BackButtonCallBack();
    Task<> AskToLeave();

    // Frames since the party was created; counts only until the screen fades in.
    int fadeWaitTime = 0;
    // Whether the player is being asked about leaving the field. Stays set if the player agrees.
    bool is_asking = false;
};

}
