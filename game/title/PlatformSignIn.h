#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

// Signs the player in to the phone's game services, in scenes that have this component.
class PlatformSignIn final : public Behaviour {
public:
    // Shows the message after a failure; may be missing.
    Ref<CommonWindow> _commonWindow;

    // Calls one of the two callbacks; after a failure, once the player has closed the message.
    void SignInPlatform(Callback<> successCallback, Callback<> errorCallback);

private:
    Task<> Authenticate(Callback<> success, Callback<> error);
    Task<> ShowFailure();
};

}
