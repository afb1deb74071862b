/*
 * Runs the data link as a state machine. Each step shows its window or notice, may send a request,
 * and returns the next step, which `Run` awaits until it gets an empty one. Steps share their
 * state through the members: `popup_` is the window that requests lock, `data_` carries the
 * account found by `Find` to `TakeOver`, and `error_code` with `afterError_` carries a failure to
 * `DataLinkError`. A path that ends the flow calls one of the menu's callbacks or quits the game
 * before it returns the empty step.
 */
#include "game/title/DataLink.h"

#include "engine/device/LocalDevice.h"
#include "engine/ui/TextInput.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/StatusCode.h"
#include "game/title/Title2PlatformState.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

using ClientAPI::ClientAPIManager;
using ClientAPI::LinkageType;

Task<> DataLink::Run() {
    // Steps return their successor instead of calling it, so going back and forth between windows
    // doesn't pile up coroutines.
    for (Next next = {&DataLink::DataLinkInfo}; next.step;) {
        next = co_await (this->*next.step)();
        // The window is closed only after its step has finished, so it stays open under the
        // requests and notices of that step. Steps that only show a notice leave `popup_` as it
        // was.
        if (popup_) popup_->Close();
    }
}

template <class Popup, class Data> Task<Ref<Popup>> DataLink::Create(Data data) {
    // The asset path is built from the class name, so a popup class and its asset must be renamed
    // together.
    auto popup = co_await CreatePopup<Popup>("Title/Popup/" + ClassName(typeid(Popup)), menu_.popupParent,
                                             std::move(data));
    // `popup_` has the common base type, which is enough to lock and close the window. The caller
    // gets the exact type, to read its fields.
    popup_ = popup;
    co_return popup;
}

template <class Popup, class Data> Task<Choice> DataLink::Ask(Data data) {
    auto popup = co_await Create<Popup>(std::move(data));
    co_return co_await popup->Ask();
}

// Sends a request. The window can't be closed meanwhile, as the request can't be cancelled.
Task<ClientAPIManager::Answer> DataLink::Send(ClientAPI::EndpointPtr api) {
    // Needs a window in `popup_`, so only steps that have created one, or functions called
    // directly from them, may send.
    auto lock = popup_->LockWindow();
    co_return co_await ClientAPIManager::instance()->SendRequest(std::move(api), true);
}

Task<DataLink::Next> DataLink::DataLinkInfo() {
    Choice choice = co_await Ask<DataLinkPopup2>();
    if (choice == Choice::Other) co_return {&DataLink::DataLinkWebView};
    if (choice == Choice::Cancel) {
        menu_.back();
        co_return {};
    }
    // The status is asked for once and then remembered, so coming back to this window doesn't send
    // the request again. `TakeOver` sets the flag again, as the answer belongs to the old account.
    if (is_check_linked_api) {
        auto status = std::make_shared<ClientAPI::DataLinkStatusCheckAPI>();
        if (!co_await Send(status)) {
            menu_.leave();
            co_return {};
        }
        is_check_linked_api = false;
        is_linked = status->response()->dataLink;
    }
    co_return {&DataLink::DataLinkSelect};
}

Task<DataLink::Next> DataLink::DataLinkWebView() {
    co_await WebViewPopup::ShowInBrowser(WebViewPopup::WebID::DataLinkInfomation);
    co_return {&DataLink::DataLinkInfo};
}

Task<DataLink::Next> DataLink::DataLinkSelect() {
    Choice choice = co_await Ask<DataLinkSelectPopup2>(DataLinkSelectPopup2Data{{}, is_linked});
    if (choice == Choice::Cancel) co_return {&DataLink::DataLinkInfo};
    // OK leads to taking over an account, the other button to setting a password for the current
    // one.
    co_return {choice == Choice::Ok ? &DataLink::DataLinkSelectRecieve
                                    : &DataLink::DataLinkSelectSettingInfo};
}

Task<DataLink::Next> DataLink::DataLinkSelectRecieve() {
    Choice choice = co_await Ask<DataLinkMethodPopup2>();
    if (choice == Choice::Cancel) co_return {&DataLink::DataLinkSelect};
    if (choice == Choice::Ok) co_return {&DataLink::DataLinkSelectRecieveId};
    // The platform button has two meanings: for a linked account it leads to ending the link,
    // otherwise to signing in and looking for an account.
    if (is_linked) co_return {&DataLink::DataLinkSVRescission};
    co_return co_await DataLinkSelectRecieveStore();
}

// Called directly and not returned as a step, because `Run` would then close the method window,
// whose lock is needed here and in `Send`.
Task<DataLink::Next> DataLink::DataLinkSelectRecieveStore() {
    if (co_await AskOnTitle("PLATFORM_TITLE_ANDROID", "PLATFORM_BODY_ANDROID") != Choice::Ok)
        co_return {&DataLink::DataLinkSelectRecieve};
    auto lock = popup_->LockWindow();
    auto account = co_await Title2PlatformState::SignInOnce();
    // The platform's token identifies the account by itself, so the player id is passed as 0.
    if (account)
        co_return co_await Find(LinkageType::Android, account->idToken, 0, {&DataLink::DataLinkSelect});
    co_await AskOnTitle("SIGNIN_FAILED_TITLE", "SIGNIN_FAILED_BODY", false);
    co_return Restart();
}

Task<DataLink::Next> DataLink::DataLinkSelectRecieveId() {
    auto popup = co_await Create<DataLinkInputPopup2>();
    popup->_input1Field->SetText(typedId_);
    Choice choice = co_await popup->Ask();
    // The id is stored before the choice is looked at, so it survives a Cancel as well as a
    // refusal. Each visit creates a new window, which is filled from `typedId_`. The password
    // isn't kept.
    typedId_ = popup->_input1Field->Text();
    if (choice == Choice::Cancel) co_return {&DataLink::DataLinkSelectRecieve};
    co_return co_await Find(LinkageType::Password, popup->token(), popup->playerId(),
                            {&DataLink::DataLinkSelectRecieveId});
}

Task<DataLink::Next> DataLink::Find(LinkageType type, std::string token, int64_t playerId, Next ifRefused) {
    auto api = std::make_shared<ClientAPI::DataLinkCheckAPI>();
    api->SetRequestParam(int(type), std::move(token), playerId);
    auto answer = co_await Send(api);
    // If the server refuses, the error is shown first where needed, and then `ifRefused` follows.
    if (!answer) co_return Fail(answer, ifRefused);
    platform_type = type;
    const auto& found = *api->response();
    // The token from the response replaces the one that was typed or came from the sign-in;
    // `TakeOver` sends this one.
    data_ = {{}, found.playerId, found.playerName, found.token};
    co_return {&DataLink::DataLinkCheck};
}

Task<DataLink::Next> DataLink::DataLinkCheck() {
    // The way back depends on how the account was found: by id to the input window, by platform to
    // the choice of method.
    Next back = {platform_type == LinkageType::Password ? &DataLink::DataLinkSelectRecieveId
                                                        : &DataLink::DataLinkSelectRecieve};
    const UserParameter& user = GameDataAccessor::instance()->system->user;
    // Taking over the account that is already in use would change nothing, so it's refused without
    // a request. The empty error has no code, which makes `DataLinkError` show the text for the
    // same player.
    if (data_._playerId == user.player_id) co_return Fail({ClientAPI::ErrorResponce()}, back);
    if (co_await Ask<DataLinkCheckPopup>(data_) == Choice::Cancel) co_return back;
    // If there is user data already, one more window asks about overwriting it. Otherwise the
    // takeover starts right away.
    if (user.IsCreateUserData()) co_return {&DataLink::DataLinkSelectRecieveOverride};
    co_return co_await TakeOver(back);
}

Task<DataLink::Next> DataLink::DataLinkSelectRecieveOverride() {
    // `data_` is still filled after a Cancel or a refusal, so the check window can be shown again.
    Next back = {&DataLink::DataLinkCheck};
    if (co_await Ask<DataLinkOverwriteCheckPopup2>() == Choice::Cancel) co_return back;
    co_return co_await TakeOver(back);
}

Task<DataLink::Next> DataLink::TakeOver(Next ifRefused) {
    auto api = std::make_shared<ClientAPI::DataLinkExecutionAPI>();
    api->SetRequestParam(int(platform_type), data_._token, data_._playerId);
    auto answer = co_await Send(api);
    if (!answer) co_return Fail(answer, ifRefused);
    // The name has to be copied and saved before `data_` is cleared below.
    GameDataAccessor::instance()->system->user.user_name = data_._userName;
    SaveDataManager::instance()->Save();
    data_ = {};
    is_check_linked_api = true;
    co_return {&DataLink::DataLinkSelectRecieveSuccess};
}

Task<DataLink::Next> DataLink::DataLinkSelectRecieveSuccess() {
    co_await AskOnTitle("DATALINKRESULT_TITLE", "DATALINKRESULT_BODY", false);
    co_return Restart();
}

Task<DataLink::Next> DataLink::DataLinkSVRescission() {
    if (co_await Ask<DataLinkRescissionPopup>() == Choice::Cancel)
        co_return {&DataLink::DataLinkSelectRecieve};
    auto answer = co_await Send(std::make_shared<ClientAPI::DataLinkRescissionAPI>());
    if (answer) co_return {&DataLink::DataLinkRescissionSuccess};
    // If the player already knows of the error, `Fail` returns the given step at once and the
    // question is asked again. Otherwise the error window comes first, and then the choice of
    // method.
    co_return Fail(
        answer, {answer.playerInformed ? &DataLink::DataLinkSVRescission : &DataLink::DataLinkSelectRecieve});
}

Task<DataLink::Next> DataLink::DataLinkRescissionSuccess() {
    // The status isn't requested again at this point, so the flag must be corrected by hand, or a
    // later run would offer to end a link that is gone.
    is_linked = false;
    co_await AskOnTitle("DATALINKRESCISSIONRESULT_TITLE", "DATALINKRESCISSIONRESULT_BODY", false);
    menu_.back();
    co_return {};
}

Task<DataLink::Next> DataLink::DataLinkSelectSettingInfo() {
    co_await AskOnTitle("DATALINKSETTING_TITLE", "DATALINKINFO_BODY", false,
                        CommonWindow::WindowType::Middle);
    co_return {&DataLink::DataLinkSelectSettingPassword};
}

Task<DataLink::Next> DataLink::DataLinkSelectSettingPassword() {
    auto popup = co_await Create<DataLinkPasswordSettingPopup2>();
    Choice choice = co_await popup->Ask();
    if (choice == Choice::Cancel) co_return {&DataLink::DataLinkSelect};
    if (choice == Choice::Other) co_return {&DataLink::DataLinkSelectSettingPasswordPolicy};
    auto api = std::make_shared<ClientAPI::DataLinkSettingsAPI>();
    api->SetRequestParam(int(LinkageType::Password), popup->password());
    auto answer = co_await Send(api);
    if (answer) co_return {&DataLink::DataLinkSelectSettingSuccess};
    // After an error that the player has already seen, the password can be entered again in a new,
    // empty window. Any other failure shows a notice and restarts from the title.
    if (answer.playerInformed) co_return {&DataLink::DataLinkSelectSettingPassword};
    co_await AskOnTitle("DATASETTING_FAILED_TITLE", "PASSWORD_SETTING_FAILED_BODY", false);
    co_return Restart();
}

Task<DataLink::Next> DataLink::DataLinkSelectSettingPasswordPolicy() {
    co_await WebViewPopup::Show(WebViewPopup::WebID::PrivacyPolicy, menu_.popupParent);
    co_return {&DataLink::DataLinkSelectSettingPassword};
}

Task<DataLink::Next> DataLink::DataLinkSelectSettingSuccess() {
    co_await AskOnTitle("DATALINKSETTINGRESULT_TITLE", "DATALINKSETTINGRESULT_BODY", false);
    menu_.back();
    co_return {};
}

DataLink::Next DataLink::Restart() {
    menu_.restart();
    return {};
}

// Shows an error with a single button, which closes it. The button and the back key play the sound `cue`.
static Task<Choice> ShowError(CommonWindowInitData data, const char* table, const char* close,
                              const char* cue = "se_sys_menu_close") {
    data._button1Parameter._enable = false;
    data._button2Parameter = {._tableName = table, ._key = close, ._cueName = cue};
    data._backButtonParameter._cueName = cue;
    return UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small);
}

// Returns the step that shows the error, or `goOn` if the player has already seen the error.
DataLink::Next DataLink::Fail(const ClientAPIManager::Answer& answer, Next goOn) {
    // From here on `answer.error` is read, so an answer that failed without informing the player
    // must carry an error.
    if (answer.playerInformed) return goOn;
    error_code = answer.error->code;
    afterError_ = goOn;
    return {&DataLink::DataLinkError};
}

Task<DataLink::Next> DataLink::DataLinkError() {
    // The code is kept as text, so the status is turned into text for the comparison. This error
    // can't be recovered from within the game: closing the window quits.
    if (error_code == std::to_string(int(ClientAPI::StatusCode::DMMSignatureVerificationFailed))) {
        co_await ShowError({"System", "ERROR", "DMM_ERROR_ONE_TIME_TOKEN"}, "Menu", "APPLICATION_CLOSE");
        LocalDevice::Quit();
        co_return {};
    }
    // An error without a code means that this device already has the account.
    if (error_code.empty()) {
        co_await ShowError({"Title", "DATALINKERROR_TITLE", "SAME_PLAYER_ID_ERROR"}, "Title", "OK");
    } else {
        CommonWindowInitData data("Title", "DATALINKERROR_TITLE", "");
        data._bodyText = TitleText("DATALINKERROR_BODY_1") + "\n\n" + error_code + "\n\n" +
                         TitleText("DATALINKERROR_BODY_2");
        co_await ShowError(std::move(data), "Title", "OK", "se_sys_menu_decide_01");
    }
    // The step chosen in `Fail` follows. For example, an id refused by `Find` leads to this window
    // and then back to the id input, with the id still filled in.
    co_return afterError_;
}

}
