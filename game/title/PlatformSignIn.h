#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

// Signs the player in to the phone's game services, for scenes that have one.
class PlatformSignIn final : public Behaviour {
public:
    // Tells of a failure; may be missing.
    Ref<CommonWindow> _commonWindow;

    // One of the two is called, after a failure once the player has read of it.
    void SignInPlatform(Callback<> successCallback, Callback<> errorCallback);

private:
    Task<> Authenticate(Callback<> success, Callback<> error);
    Task<> TellFailure();
};

}
