#pragma once

#include "engine/device/PlatformServices.h"
#include "game/title/Title2Scene.h"

namespace solvane {

// Asks the player once after each start of the game to sign in to the phone's game services, and offers to
// link the account there with the game. The player can enter the game without signing in.
struct Title2PlatformState final : TitleState {
    void Enter() override;

    // Whether the player has been asked to sign in since the game started.
    static bool& authenticate_check();
    // Signs the player in to the phone's game services, and returns the player's account there. A player who
    // has declined isn't asked again until the game is restarted.
    static Task<std::optional<SignIn::Account>> SignInOnce();

private:
    Task<> Run();
    Task<> Link(std::string idToken);
};

}
