#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

// Signs the player in to the phone's game services, in scenes that have this component.
class PlatformSignIn final : public Behaviour {
public:
    // Shows the message after a failure. May be null.
    Ref<CommonWindow> _commonWindow;

    // Calls `successCallback`, or `errorCallback` once the player has closed the error message.
    void SignInPlatform(Callback<> successCallback, Callback<> errorCallback);

private:
    Task<> Authenticate(Callback<> success, Callback<> error);
    Task<> ShowFailure();
};

}
