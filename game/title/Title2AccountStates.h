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
    // Kept until the request succeeds: if the server created an account but its reply was lost, sending the
    // same request again returns that account.
    std::shared_ptr<ClientAPI::CreateAccountAPI> creation_;
};

// Opens the session. The reply also says whether the account is scheduled for deletion, or deleted.
struct Title2SessionState final : TitleState {
    void Enter() override;

private:
    Task<> Open();
    // Handles the server's error `code`, for example if the account was deleted or moved to another device.
    Task<> Fail(std::string code);
};

// The title screen itself, to which every failure and cancellation leads back.
struct Title2MainState final : TitleState {
    void Enter() override;
    void Exit() override;

private:
    void SetController();
    // Updates the texts that tell players with gamepad or keyboard which button to press.
    void ShowTexts();
};

// Offers to keep an account that is scheduled for deletion.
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
    Task<> ShowMessage();
};

struct Title2DmmMenuState final : TitleState {
    void Enter() override;

private:
    Task<> Open();
};

}
