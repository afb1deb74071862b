/*
 * Runs the sign-in as a task and reports its end through one of two callbacks. A failure first
 * shows a message, if the scene has a window for it, and `error` runs only after the player has
 * answered it.
 */
#include "game/title/PlatformSignIn.h"

#include "engine/device/PlatformServices.h"

namespace solvane {

void PlatformSignIn::SignInPlatform(Callback<> successCallback, Callback<> errorCallback) {
    Authenticate(std::move(successCallback), std::move(errorCallback)).Forget();
}

Task<> PlatformSignIn::Authenticate(Callback<> success, Callback<> error) {
    bool signedIn = false;
    try {
        // An empty result counts as a failure, just like an exception.
        signedIn = (co_await SignIn::Start("google")).has_value();
    } catch (const Cancelled&) {
        // A cancelled task calls neither callback and shows no message.
        throw;
    } catch (const std::exception& failure) {
        log::Warning("{}", failure.what());
    }
    log::Info("Signin {}()", signedIn ? "Success" : "Failed");
    if (signedIn) co_return success();
    if (_commonWindow) co_await ShowFailure();
    error();
}

Task<> PlatformSignIn::ShowFailure() {
    CommonWindowInitData data("Title", "SIGNIN_FAILED_TITLE", "SIGNIN_FAILED_BODY");
    data._button1Parameter = {._tableName = "Title", ._key = "CLOSE", ._cueName = "se_sys_menu_close"};
    data._button2Parameter._enable = false;
    _commonWindow->Initialize(data);
    co_await _commonWindow->Ask();
}

}
