#pragma once

#include "engine/device/PlatformServices.h"
#include "game/title/Title2Scene.h"

namespace solvane {

// Signs the player in to the phone's game services, once in each run, and offers to link the account with
// them. The player can enter the game without signing in. But if a request to the game server fails, the flow
// returns to Title2AccountState.
struct Title2PlatformState final : TitleState {
    void Enter() override;

    // Whether the player has been asked to sign in since the game started.
    static bool& authenticate_check();
    // Signs the player in to the phone's game services, and returns the player's account with them. A player
    // who has declined isn't asked again in the same run.
    static Task<std::optional<SignIn::Account>> SignInOnce();

private:
    Task<> Run();
    Task<> Link(std::string idToken);
};

}
