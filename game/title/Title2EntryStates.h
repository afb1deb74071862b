#pragma once

#include "game/core/SceneManager.h"
#include "game/title/Title2Scene.h"

namespace solvane {

// From the tap into the game: master data, agreements, starting data, the player's data and name.
struct Title2MasterState final : TitleState {
    void Enter() override;

private:
    Task<> Run();
};

// Asks again whenever the master data names another version than was agreed to.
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
    Task<> Tell();
};

// Offers to fetch the rest of the game while a newcomer plays.
struct Title2BackgroundDownloadState final : TitleState {
    void Enter() override;

private:
    Task<> Offer();
};

// Leads home, back into the tutorial's quest, or into a new game.
struct Title2ExitState final : TitleState {
    void Enter() override { Run().Forget(); }

private:
    Task<> Run();
};

}
