#include "engine/core/Values.h"
#include "engine/device/LocalDevice.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/APIUtility.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/StatusCode.h"
#include "game/platform/SceneHelpers.h"

// The messages for the player when the game server refuses a request or can't be reached.
namespace solvane::ClientAPI {
namespace {

// Errors that concern only one request. The code that sent the request has to show the error.
constexpr StatusCode callersCodes[] = {
    StatusCode(-1),
    StatusCode::BlockUser,
    StatusCode::TheMaximumNumberOfFriendsHasBeenReached,
    StatusCode::TheMaximumNumberOfFriendRequestsHasBeenReached,
    StatusCode::ThUserYouSearchedForCouldNotBeFound,
    StatusCode::AlreadyFriends,
    StatusCode::AlreadyAppliedAsAriend,
    StatusCode::TheOtherPartyIsBlockedUser,
    StatusCode::TheNumberOfFriendsOfTheOtherPartyHasReachedTheLimit,
    StatusCode::TheMaximumNumberOfFriendsWaitingToBeApprovedHasBeenReached,
    StatusCode::AlreadyFriendsWithTheOtherParty,
    StatusCode::FriendRequestHasBeenMadeByTheOtherParty,
    StatusCode::BirthMonthNotRegistered,
    StatusCode::ExceededMonthlyBillingLimit,
    StatusCode::GooglePlayOrderIDAlreadyUse,
    StatusCode::AppStoreOrderIDAlreadyUse,
    StatusCode::PassportAlreadyPurchased,
    StatusCode::StoneOver,
    StatusCode::DMMSignatureVerificationFailed,
};

// The error's code as a number. If the code isn't a number, the reply counts as unreadable.
int NumberOf(const ErrorResponce& error) {
    int number = 0;
    return StoreText(TypeInfoOf<int>::type, &number, error.code) ? number : int(ClientError::Unreadable);
}

bool IsMaintenance(int code) { return code >= 100 && code < 200; }

std::string MenuText(const std::string& key, TextArguments arguments = {}) {
    return LocalizeManager::instance()->GetLocalizedString("Menu", key, std::move(arguments));
}

// A window with the text `body`, and a button that closes the window.
CommonWindowInitData ErrorWindow(std::string body) {
    CommonWindowInitData data;
    data._titleTableName = "Menu";
    data._titleKey = "COMMUNICATION_ERROR";
    data._bodyText = std::move(body);
    data._bodyTextAlignment = CommonWindowInitData::MiddleLine;
    data._override_sorting_order = true;
    data._button1Parameter._key = "CLOSE";
    data._button1Parameter._cueName = "se_sys_menu_choose_01";
    data._button2Parameter._enable = false;
    return data;
}

CommonWindowInitData MaintenanceWindow(const std::string& message) {
    auto data = ErrorWindow(message);
    data._titleTableName = data._bodyTableName = "Title";
    data._titleKey = "MAINTENANCE_TITLE";
    data._bodyKey = "MAINTENANCE_BODY";
    return data;
}

// The window that tells the player to restart the game because the game's resources are outdated. The
// window's button quits the game.
CommonWindowInitData EndWindow() {
    auto data = ErrorWindow("");
    data._bodyTableName = "Title";
    data._bodyKey = "FOUCE_END_OF_GAME_POPUP_BODY";
    data._button1Parameter._enable = false;
    data._button2Parameter._enable = true;
    data._button2Parameter._tableName = "Title";
    data._backgroundButtonEventEnabled = false;
    data._selectButtonEvent = [](int) { LocalDevice::Quit(); };
    return data;
}

CommonWindowInitData UpdateWindow() {
    auto data = ErrorWindow(MenuText("STATUS_CODE_903"));
    data._button1Parameter._key = "VERSION_UP";
    data._selectButtonEvent = [](int) { LocalDevice::OpenBrowser(ApiSettings::Get().storePage); };
    return data;
}

std::string StatusText(const std::string& code) {
    std::string text = MenuText("STATUS_CODE_" + code);
    return text.empty() ? MenuText("STATUS_CODE_UNKNOWN", {code}) : text;
}

struct Message {
    CommonWindowInitData window;
    // Whether the game goes to the title when the player has closed the window.
    bool leadsToTitle = false;
};

Message MessageOf(const ErrorResponce& error, bool toTitleError) {
    int code = NumberOf(error);
    if (IsMaintenance(code)) return {MaintenanceWindow(error.message), true};
    switch (code) {
    case int(ClientError::NewResourceData):
        return {EndWindow()};
    case int(ClientError::NewMasterData):
        return {ErrorWindow(MenuText("NEW_MASTER_DATA")), true};
    case int(StatusCode::OldRomVersion):
        return {UpdateWindow()};
    case int(StatusCode::CertificationError):
        return {ErrorWindow(StatusText(error.code)), true};
    }
    if (code < 100) return {ErrorWindow(MenuText("ERROR_OCCURRED_DURING_COMMUNICATION", {error.code})), true};
    return {ErrorWindow(StatusText(error.code)), toTitleError};
}

}

bool LeadsToTitle(const ErrorResponce& error) { return MessageOf(error, false).leadsToTitle; }

bool ClientAPIManager::IsTitleScene() {
    auto scenes = SceneManager::instance();
    if (!scenes) return true;
    SceneManager::Scene scene = scenes->GetCurentSceneHistory().scene_design_.scene_;
    return scene == SceneManager::Scene::TITLE || scene == SceneManager::Scene::TITLE2;
}

bool ClientAPIManager::IsLeftToCaller(const Endpoint& api, int code) {
    // Outdated data concerns the whole game, so these errors are never left to the caller.
    if (code == int(ClientError::NewMasterData) || code == int(ClientError::NewResourceData)) return false;
    auto isIn = [code](auto& codes) { return std::ranges::find(codes, StatusCode(code)) != std::end(codes); };
    return !api.traits().errorPopup || isIn(callersCodes) || isIn(api.traits().callersErrors);
}

Task<bool> ClientAPIManager::CommonError(EndpointPtr api, ErrorResponce error, bool toTitleError) {
    log::Warning("エラーコード:{},メッセージ:\n{}", error.code, error.message);
    int code = NumberOf(error);
    SystemParameters& system = *GameDataAccessor::instance()->system;
    if (system.isLink && StatusCode(code) == StatusCode::CertificationError) system.isError = true;
    if (IsLeftToCaller(*api, code)) co_return false;
    const bool is_new_data =
        code == int(ClientError::NewMasterData) || code == int(ClientError::NewResourceData);
    if (code < 200 && !is_new_data) SetMaintenance();
    Message message = MessageOf(error, toTitleError);
    if (message.leadsToTitle && !IsTitleScene()) {
        message.window._button1Parameter._key = "TO_TITLE";
        message.window._selectButtonEvent = [](int) { SystemUtility::ToTitle(); };
    }
    co_await OpenErrorPopup(std::move(message.window));
    co_return true;
}

Task<bool> ClientAPIManager::OpenFailurePopup() {
    bool title = IsTitleScene();
    auto data = ErrorWindow(MenuText(title ? "CONNECTION_FAILED" : "CONNECTION_FAILED_TO_TITLE"));
    data._button1Parameter._key = "TO_TITLE";
    data._button1Parameter._enable = !title;
    data._button2Parameter._enable = true;
    data._button2Parameter._key = "RETRY";
    // A tap outside the pop-up would count as an answer and could send the player to the title.
    data._backgroundButtonEventEnabled = false;
    data._selectButtonEvent = [title](int button) {
        log::Info("{}", button == 1 ? "リトライ押下" : "タイトル遷移押下");
        if (button != 1 && !title) SystemUtility::ToTitle();
    };
    bool again = co_await OpenErrorPopup(std::move(data)) == 1;
    co_return again;
}

// Waits until the player answers a pop-up that is already open. Unlocks the buttons, as they may have been
// locked since the pop-up opened.
static Task<int> HearAnswer(Ref<Object> asker, TaskSource<int> answer) {
    const auto asks = CustomButton::AllowInput(asker);
    co_return co_await answer.task();
}

Task<int> ClientAPIManager::OpenErrorPopup(CommonWindowInitData data) {
    std::string text = data._bodyText + data._bodyKey;
    auto [place, isNew] = popupAnswers_.try_emplace(text);
    TaskSource<int> answer = place->second;
    if (!isNew) return HearAnswer(this, answer);
    // Runs when the pop-up is destroyed. The answer is 0 if the player hasn't pressed a button. Otherwise the
    // answer is already set, and SetResult does nothing.
    auto end = std::shared_ptr<void>(nullptr, [self = Ref(this), text, answer](void*) {
        if (self) self->popupAnswers_.erase(text);
        answer.SetResult(0);
    });
    data._selectButtonEvent = [choose = data._selectButtonEvent, end, answer](int button) {
        choose(button);
        answer.SetResult(button);
    };
    if (auto ui = UIManager::instance()) ui->OpenPopup(std::move(data));
    return answer.task();
}

}
