#pragma once

#include "game/core/SceneManager.h"
#include "game/title/Title2Scene.h"

namespace solvane {

// The states in this file run after the player has tapped the title. They load the master data, ask the
// player to agree to the terms, and load or create the player's data and name.
struct Title2MasterState final : TitleState {
    void Enter() override;

private:
    Task<> Run();
};

// Asks the player to agree again if the terms or the privacy policy have a new version.
class Title2AgreementState : public TitleState {
protected:
    void Enter() override;
    virtual bool IsTerms() const = 0;

private:
    Task<> Ask();
};

struct Title2TermsState final : Title2AgreementState {
    bool IsTerms() const override { return true; }
};

struct Title2PolicyState final : Title2AgreementState {
    bool IsTerms() const override { return false; }
};

struct Title2TutorialSkipState final : TitleState {
    void Enter() override;

private:
    Task<> Offer();
};

struct Title2CreateStartingDataState final : TitleState {
    void Enter() override;

private:
    Task<> Create();
};

struct Title2GetUserInfoState final : TitleState {
    void Enter() override;

private:
    Task<> Fetch();
};

struct Title2UserNameState final : TitleState {
    void Enter() override;

private:
    Task<> Ask();
    Task<> ShowMessage();
};

// Offers to download the rest of the game in the background, while a new player plays the tutorial.
struct Title2BackgroundDownloadState final : TitleState {
    void Enter() override;

private:
    Task<> Offer();
};

// Leaves the title: for the home screen, for the tutorial's quest, or for a new game.
struct Title2ExitState final : TitleState {
    void Enter() override { Run().Forget(); }

private:
    Task<> Run();
};

}
