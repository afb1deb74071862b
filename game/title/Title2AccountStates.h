#pragma once

#include "game/title/Title2Scene.h"

namespace solvane {

namespace ClientAPI {
class CreateAccountAPI;
}

// Creates an account when the device has none.
struct Title2AccountState final : TitleState {
    void Enter() override;

private:
    Task<> Create();
    // Kept until it succeeds: an account that was made, but whose reply was lost, is found by it.
    std::shared_ptr<ClientAPI::CreateAccountAPI> creation_;
};

// Opens the session, and learns whether the account is going or gone.
struct Title2SessionState final : TitleState {
    void Enter() override;

private:
    Task<> Open();
    // The account is no longer this device's, or can't be reached.
    Task<> Fail(std::string code);
};

// The title screen itself, to which every failure and cancellation leads back.
struct Title2MainState final : TitleState {
    void Enter() override;
    void Exit() override;

private:
    void SetController();
    // They name the gamepad's buttons while there is one.
    void ShowTexts();
};

// Offers to keep an account that is reserved for deletion.
struct Title2AccountReserveState final : TitleState {
    void Enter() override;

private:
    Task<> Offer();
};

struct Title2ExitGameState final : TitleState {
    void Enter() override;

private:
    Task<> Ask();
};

struct Title2FouceExitGameState final : TitleState {
    void Enter() override;

private:
    Task<> Tell();
};

struct Title2DmmMenuState final : TitleState {
    void Enter() override;

private:
    Task<> Open();
};

}
