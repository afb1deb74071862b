#include "engine/core/Values.h"
#include "engine/device/Phone.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/APIUtility.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/StatusCode.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/SystemUI.h"

// What the player sees, and the caller hears, when the game server refuses or can't be reached.
namespace solvane::ClientAPI {
namespace {

// Errors that belong to what the caller asked for.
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

constexpr const char* chooseCue = "se_sys_menu_choose_01";

// One that is no number is an error of the connection.
int NumberOf(const ErrorResponce& error) {
    int number = 0;
    return StoreText(FieldTypeOf<int>::type, &number, error.code) ? number : -2;
}

CommonWindowInitData ErrorWindow(std::string bodyTable, std::string bodyKey) {
    CommonWindowInitData data;
    data._titleTableName = "Menu";
    data._titleKey = "COMMUNICATION_ERROR";
    data._bodyTableName = std::move(bodyTable);
    data._bodyKey = std::move(bodyKey);
    data._bodyTextAlignment = CommonWindowInitData::MiddleLine;
    data._override_sorting_order = true;
    data._button1Parameter._cueName = chooseCue;
    data._button2Parameter._enable = false;
    return data;
}

}

bool ClientAPIManager::IsTitleScene() {
    auto scenes = SceneManager::instance();
    if (!scenes) return true;
    SceneManager::Scene scene = scenes->GetCurentSceneHistory().scene_design_.scene_;
    return scene == SceneManager::Scene::TITLE || scene == SceneManager::Scene::TITLE2;
}

void ClientAPIManager::ToTitleScene() {
    if (!IsTitleScene()) SystemUtility::ToTitle();
}

void ClientAPIManager::ExecuteErrorCallBack(const Endpoint& api, const ErrorResponce& error) {
    for (auto& callback : std::vector(api.errorCalback))
        callback(error);
}

bool ClientAPIManager::IsForCaller(const ErrorResponce& error) {
    return std::ranges::find(callersCodes, StatusCode(NumberOf(error))) != std::end(callersCodes);
}

void ClientAPIManager::CommonError(EndpointRef api, const ErrorResponce& error) {
    if (IsForCaller(error)) return ExecuteErrorCallBack(*api, error);
    SystemParameters& system = *GameDataAccessor::instance()->system;
    if (system.isLink && StatusCode(NumberOf(error)) == StatusCode::CertificationError) system.isError = true;
    if (api->traits().errorsToCaller) ExecuteErrorCallBack(*api, error);
    if (api->traits().errorPopup) OpenErrorPopup(api, error);
}

void ClientAPIManager::OpenErrorPopup(EndpointRef api, const ErrorResponce& error) {
    auto ui = UIManager::instance();
    if (!ui) return;
    log::Warning("エラーコード:{},メッセージ:\n{}", error.code, error.message);
    int code = NumberOf(error);
    // On the title the caller's flow goes on from there; elsewhere the title begins anew.
    bool tellCaller = IsTitleScene() && !api->traits().errorsToCaller;
    auto toTitle = [api, error, tellCaller](int) {
        if (tellCaller) ExecuteErrorCallBack(*api, error);
        ToTitleScene();
    };
    if (code < 200) {
        bool maintenance = code >= 100;
        auto data = ErrorWindow("Menu", "ERROR_OCCURRED_DURING_COMMUNICATION");
        if (maintenance) {
            data._titleTableName = data._bodyTableName = "Title";
            data._titleKey = "MAINTENANCE_TITLE";
            data._bodyKey = "MAINTENANCE_BODY";
            data._bodyText = error.message;
        }
        data._button1Parameter._key = "CLOSE";
        data._selectButtonEvent = toTitle;
        SetMaintenance();
        return ui->OpenPopup(std::move(data));
    }
    auto data = ErrorWindow("Menu", "STATUS_CODE_" + error.code);
    if (code == int(StatusCode::OldRomVersion)) {
        data._button1Parameter._key = "VERSION_UP";
        data._selectButtonEvent = [](int) { Phone::OpenBrowser(ApiSettings::Get().storePage); };
    } else if (api->_toTitle) {
        data._button1Parameter._key = "TO_TITLE";
        data._selectButtonEvent = [toTitle, removeAll = api->_deleteSystemPopup](int button) {
            if (removeAll) UIManager::instance()->SystemUI()->DeleteAllPopup();
            toTitle(button);
        };
    } else {
        data._button1Parameter._key = "CLOSE";
        data._selectButtonEvent = [api, error](int) {
            if (!api->traits().errorsToCaller) ExecuteErrorCallBack(*api, error);
        };
    }
    ui->OpenPopup(std::move(data));
}

Task<bool> ClientAPIManager::OpenFailurePopup() {
    auto ui = UIManager::instance();
    if (!ui) co_return false;
    if (!retryAnswer_) {
        retryAnswer_.emplace();
        // Given once: by a button, or by the end of a pop-up that is removed on the way to the title.
        auto answer = std::shared_ptr<void>(nullptr, [self = Ref(this), source = *retryAnswer_](void*) {
            if (self) self->retryAnswer_.reset();
            source.SetResult(false);
        });
        auto data = ErrorWindow("Menu", "ERROR_OCCURRED_DURING_COMMUNICATION");
        data._button1Parameter._key = "TO_TITLE";
        data._button1Parameter._enable = !IsTitleScene();
        data._button2Parameter._enable = true;
        data._button2Parameter._key = "RETRY";
        data._selectButtonEvent = [this, answer](int button) {
            log::Info("{}", button == 1 ? "リトライ押下" : "タイトル遷移押下");
            TaskSource<bool> source = *std::exchange(retryAnswer_, std::nullopt);
            if (button != 1) {
                ToTitleScene();
                UIManager::instance()->CloseTipsWindow();
            }
            source.SetResult(button == 1);
        };
        ui->OpenPopup(std::move(data));
    }
    Task<bool> again = retryAnswer_->task();
    co_return co_await again;
}

void ClientAPIManager::OpenUpdatePopUp(const Endpoint& api, const std::string& key) {
    auto ui = UIManager::instance();
    if (!ui) return;
    if (key == "NEW_RESOURCE_DATA") {
        auto data = ErrorWindow("Title", "FOUCE_END_OF_GAME_POPUP_BODY");
        data._button1Parameter._enable = false;
        data._button2Parameter._enable = true;
        data._button2Parameter._tableName = "Title";
        data._backgroundButtonEventEnabled = false;
        data._selectButtonEvent = [](int) { Phone::Quit(); };
        return ui->OpenPopup(std::move(data));
    }
    auto data = ErrorWindow("Menu", key);
    data._button1Parameter._key = "TO_TITLE";
    // The endpoint is made ready for its next request before the player answers.
    data._selectButtonEvent = [key, title = IsTitleScene(), callers = api.errorCalback](int) {
        if (title)
            for (auto& callback : callers)
                callback({.code = "-1", .message = key});
        ToTitleScene();
    };
    ui->OpenPopup(std::move(data));
}

}
