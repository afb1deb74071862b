#include "game/title/Title2PlatformState.h"

#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "game/net/api/AccountServiceAPI.h"
#include "game/net/api/ClientAPIManager.h"

namespace solvane {

using ClientAPI::ClientAPIManager;

namespace {

constexpr const char* platform = "google";
constexpr double TIME_OUT = 10;
constexpr const char* linkedElsewhereCode = "13005";

// Returns no account if the player doesn't sign in within the time limit.
Task<std::optional<SignIn::Account>> SignInWithin(double seconds) {
    auto signIn = SignIn::Start(platform);
    double end = Time::UnscaledNow() + seconds;
    co_await Until([&] { return signIn.IsDone() || Time::UnscaledNow() >= end; });
    if (!signIn.IsDone()) log::Warning("Authenticate Timeout.");
    if (!signIn.IsDone() || signIn.HasFailed()) co_return std::nullopt;
    co_return signIn.Result();
}

}

bool& Title2PlatformState::authenticate_check() {
    static RunLocal<bool> checked;
    return *checked;
}

Task<std::optional<SignIn::Account>> Title2PlatformState::SignInOnce() {
    if (std::exchange(authenticate_check(), true) && !SignIn::IsSignedIn(platform)) co_return std::nullopt;
    // Here the player has chosen to sign in, so there is no time limit.
    co_return co_await SignInWithin(std::numeric_limits<double>::infinity());
}

void Title2PlatformState::Enter() {
    TitleState::Enter();
    if (std::exchange(authenticate_check(), true) || SignIn::IsSignedIn(platform)) {
        log::Info("The platform's sign-in is skipped.");
        return Send(Title2Scene::Success);
    }
    Run().Forget();
}

Task<> Title2PlatformState::Run() {
    auto account = co_await SignInWithin(TIME_OUT);
    log::Info("Signed in to the platform: {}", account.has_value());
    auto status = std::make_shared<ClientAPI::DataLinkStatusCheckAPI>();
    // If this request fails, the next requests would fail, too, so start the flow again. The flow then skips
    // this state, because the game asks the player to sign in only once per start of the game.
    if (!co_await ClientAPIManager::instance()->SendRequest(status, true))
        co_return Send(Title2Scene::Restart);
    // If the player declines, the game asks again after its next start.
    if (!status->response()->dataLink && account &&
        co_await AskOnTitle("DATA_LINK_CONFIRM_TITLE", "DATA_LINK_CONFIRM_ANDROID_BODY") == Choice::Ok)
        co_return co_await Link(account->idToken);
    Send(Title2Scene::Success);
}

Task<> Title2PlatformState::Link(std::string idToken) {
    auto api = std::make_shared<ClientAPI::DataLinkSettingsAPI>();
    api->SetRequestParam(int(ClientAPI::LinkageType::Android), std::move(idToken));
    auto answer = co_await ClientAPIManager::instance()->SendRequest(api);
    if (answer) {
        co_await AskOnTitle("DATASETTING_RESULT_TITLE", "DATASETTING_RESULT_BODY", false);
        co_return Send(Title2Scene::Success);
    }
    bool elsewhere = answer.error->code == linkedElsewhereCode;
    if (!answer.playerInformed)
        co_await AskOnTitle("DATASETTING_FAILED_TITLE",
                            elsewhere ? "DATASETTING_FAILED_BODY_CODE_13005" : "DATASETTING_FAILED_BODY",
                            false);
    context().HidePlayerId();
    Send(Title2Scene::Restart);
}

}
