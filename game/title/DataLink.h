#pragma once

#include "game/net/api/AccountServiceAPI.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/title/DataLinkPopups.h"

namespace solvane {

// Moves accounts from device to device: sets the password for this one, takes another one over, and ends the
// link with the phone's game services.
class DataLink final : public Object {
public:
    // Who offers it.
    struct Menu {
        Ref<SceneObject> popupParent;
        Callback<> back;
        // When the server can't tell how the account stands.
        Callback<> leave;
        // To the title, which signs in anew.
        Callback<> restart;
    };

    explicit DataLink(Menu menu) : menu_(std::move(menu)) {}
    // Ends with one of the menu's callbacks.
    Task<> Run();

private:
    // Each step is a window, a notice or a page, and gives the step after it; none at the end.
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

    // The step's window.
    template <class Popup, class Data = WindowInitDataBase> Task<Ref<Popup>> Create(Data data = {});
    template <class Popup, class Data = WindowInitDataBase> Task<Choice> Ask(Data data = {});
    Task<ClientAPI::ClientAPIManager::Answer> Send(ClientAPI::EndpointRef api);
    // Learns whose account that is.
    Task<Next> Find(ClientAPI::LinkageType type, std::string token, int64_t playerId, Next ifRefused);
    Task<Next> TakeOver(Next ifRefused);
    Next Fail(const ClientAPI::ClientAPIManager::Answer& answer, Next goOn);
    Next Restart();

    const Menu menu_;
    // Of the present step.
    Ref<TitleQuestionPopup> popup_;
    bool is_check_linked_api = true;
    bool is_linked = false;
    // The account to take over, and how it was found.
    DataLinkCheckPopupInitData data_;
    // As it was typed; only what was wrong is asked for again.
    std::string typedId_;
    ClientAPI::LinkageType platform_type = ClientAPI::LinkageType::Password;
    std::string error_code;
    Next afterError_;
};

}
