#pragma once

#include "game/net/api/AccountServiceAPI.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/title/DataLinkPopups.h"

namespace solvane {

// Moves accounts between devices: sets a password for the current account, takes over another one, and ends
// the link with the phone's game services.
class DataLink final : public Object {
public:
    // The menu that offers the data link.
    struct Menu {
        Ref<SceneObject> popupParent;
        Callback<> back;
        // Closes the menu. Called if the server doesn't say whether the account is linked.
        Callback<> leave;
        // Goes back to the title, which signs in again.
        Callback<> restart;
    };

    explicit DataLink(Menu menu) : menu_(std::move(menu)) {}
    // Leads the player through linking the account or taking over another account. Then calls `back`, `leave`
    // or `restart` of the Menu.
    Task<> Run();

private:
    // Each step is a window, a notice or a page, and returns the next step. After a step that returns an
    // empty Next, Run ends.
    struct Next {
        Task<Next> (DataLink::*step)() = nullptr;
    };
    Task<Next> DataLinkInfo();
    Task<Next> DataLinkWebView();
    Task<Next> DataLinkSelect();
    Task<Next> DataLinkSelectRecieve();
    Task<Next> DataLinkSelectRecieveStore();
    Task<Next> DataLinkSelectRecieveId();
    Task<Next> DataLinkCheck();
    Task<Next> DataLinkSelectRecieveOverride();
    Task<Next> DataLinkSelectRecieveSuccess();
    Task<Next> DataLinkSVRescission();
    Task<Next> DataLinkRescissionSuccess();
    Task<Next> DataLinkSelectSettingInfo();
    Task<Next> DataLinkSelectSettingPassword();
    Task<Next> DataLinkSelectSettingPasswordPolicy();
    Task<Next> DataLinkSelectSettingSuccess();
    Task<Next> DataLinkError();

    // Creates the window for the current step of the data link, and stores the window in `popup_`.
    template <class Popup, class Data = WindowInitDataBase> Task<Ref<Popup>> Create(Data data = {});
    template <class Popup, class Data = WindowInitDataBase> Task<Choice> Ask(Data data = {});
    Task<ClientAPI::ClientAPIManager::Answer> Send(ClientAPI::EndpointPtr api);
    // Asks the server which account this token or password belongs to.
    Task<Next> Find(ClientAPI::LinkageType type, std::string token, int64_t playerId, Next ifRefused);
    Task<Next> TakeOver(Next ifRefused);
    Next Fail(const ClientAPI::ClientAPIManager::Answer& answer, Next goOn);
    Next Restart();

    const Menu menu_;
    // The window of the current step.
    Ref<TitleQuestionPopup> popup_;
    bool is_check_linked_api = true;
    bool is_linked = false;
    // The account to take over.
    DataLinkCheckPopupInitData data_;
    // The id as it was typed, so that the player needn't type it again after an error.
    std::string typedId_;
    ClientAPI::LinkageType platform_type = ClientAPI::LinkageType::Password;
    std::string error_code;
    Next afterError_;
};

}
