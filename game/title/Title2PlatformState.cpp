#include "game/title/Title2PlatformState.h"

#include "engine/core/Global.h"
#include "engine/core/Time.h"
#include "engine/device/Vendors.h"
#include "game/net/api/AccountServiceAPI.h"
#include "game/net/api/ClientAPIManager.h"

namespace solvane {

using ClientAPI::ClientAPIManager;

namespace {

constexpr const char* platform = "google";
constexpr double TIME_OUT = 10;
constexpr const char* linkedElsewhereCode = "13005";

}

bool& Title2PlatformState::authenticate_check() {
    static Global<bool> checked;
    return *checked;
}

void Title2PlatformState::Enter() {
    TitleState::Enter();
    if (std::exchange(authenticate_check(), true) || SignIn::IsSignedIn(platform)) {
        log::Info("The platform's sign-in is skipped.");
        return Send(Title2Scene::Success);
    }
    Run().Forget();
}

// An answer that comes later counts no more.
Task<bool> Title2PlatformState::SignInWithin(double seconds) {
    auto signIn = SignIn::Start(platform);
    double end = Time::UnscaledNow() + seconds;
    co_await Until([&] { return signIn.IsDone() || Time::UnscaledNow() >= end; });
    if (!signIn.IsDone()) log::Warning("Authenticate Timeout.");
    co_return signIn.IsDone() && !signIn.HasFailed() && signIn.Result();
}

Task<> Title2PlatformState::Run() {
    bool signedIn = co_await SignInWithin(TIME_OUT);
    log::Info("Signed in to the platform: {}", signedIn);
    auto status = co_await ClientAPIManager::instance()->Ask(
        std::make_shared<ClientAPI::DataLinkStatusCheckAPI>(), true);
    if (!status) {
        co_await AskOnTitle("DATA_STATUS_CHECK_FAILED_TITLE", "DATA_STATUS_CHECK_FAILED_BODY", false);
        co_return Send(Title2Scene::Success);
    }
    // Declined, the question comes back in the next run.
    if (!status->dataLink && signedIn &&
        co_await AskOnTitle("DATA_LINK_CONFIRM_TITLE", "DATA_LINK_CONFIRM_ANDROID_BODY") == 1)
        co_return co_await Link();
    Send(Title2Scene::Success);
}

Task<> Title2PlatformState::Link() {
    auto account = co_await SignIn::Start(platform);
    auto api = std::make_shared<ClientAPI::DataLinkSettingsAPI>();
    api->SetRequestParam(int(ClientAPI::LinkageType::Android), account ? account->idToken : "");
    auto answer = co_await ClientAPIManager::instance()->Ask(api);
    if (answer) {
        co_await AskOnTitle("DATASETTING_RESULT_TITLE", "DATASETTING_RESULT_BODY", false);
        co_return Send(Title2Scene::Success);
    }
    bool elsewhere = answer.error->code == linkedElsewhereCode;
    co_await AskOnTitle("DATASETTING_FAILED_TITLE",
                        elsewhere ? "DATASETTING_FAILED_BODY_CODE_13005" : "DATASETTING_FAILED_BODY", false);
    context().HidePlayerId();
    Send(Title2Scene::Restart);
}

}
