#pragma once

#include "game/title/Title2Scene.h"

namespace solvane {

// Signs the player in to the phone's game services, once in a run, and offers to link the account to them.
// Whatever comes of it, the way into the game goes on; only a refused link leads back to the account.
struct Title2PlatformState final : TitleState {
    void Enter() override;

    // Also set by an account transfer that has signed in.
    static bool& authenticate_check();

private:
    Task<> Run();
    Task<bool> SignInWithin(double seconds);
    Task<> Link();
};

}
