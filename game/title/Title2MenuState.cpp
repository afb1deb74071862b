/*
 * Builds the menu's inner state machine anew on each Enter and hands every Update on to it.
 * Title2MenuMainState is the hub: each item's event leads from it to one state, and Back leads
 * from there to the hub again. Which account items have a transition depends on the mode in
 * TitleContext at the moment of entering.
 */
#include "game/title/Title2MenuState.h"

#include "game/core/UIManager.h"
#include "game/title/Title2MenuServices.h"

namespace solvane {

void Title2MenuState::Enter() {
    TitleState::Enter();
    menu_state_machine = Make<Title2MenuStateMachine>(*this);
    // The null pointer only lets the compiler deduce Service; it is never dereferenced.
    auto add = [this]<class Service>(Service*, MenuEventState item) {
        menu_state_machine->AddTransition<Title2MenuMainState, Service>(item);
        menu_state_machine->AddTransition<Service, Title2MenuMainState>(Back);
    };
    add((Title2MenuNoticeState*)nullptr, Notice);
    add((Title2MenuInquiryState*)nullptr, Inquiry);
    add((Title2MenuXState*)nullptr, Web);
    add((Title2MenuLicenseState*)nullptr, License);
    add((Title2MenuDownloadState*)nullptr, BatchDownload);
    add((Title2MenuDataDeleteState*)nullptr, DataDelete);
    add((Title2MenuDataRecoveryState*)nullptr, DataRecovery);
    if (title().title_context.mode == TitleContext::Mode::Normal) {
        add((Title2MenuDataLinkState*)nullptr, DataLink);
        add((Title2MenuAccountDeleteState*)nullptr, AccountDelete);
    }
    // In this mode the same item leads to the offer to cancel the deletion. In Mode::Restriction,
    // AccountDelete and DataLink have no transition.
    if (title().title_context.mode == TitleContext::Mode::RequestingDeletion)
        add((Title2MenuAccountReserveState*)nullptr, AccountDelete);
    menu_state_machine->SetStartState<Title2MenuMainState>();
}

void Title2MenuState::Update() { menu_state_machine->Update(); }

Task<> Title2MenuState::OpenWebPage(WebViewPopup::WebID in_web_id, Callback<> in_close_callback) {
    co_await WebViewPopup::Show(in_web_id, title().popup_parent);
    in_close_callback();
}

void Title2MenuState::OpenWebBrowser(WebViewPopup::WebID in_web_id, Callback<> in_close_callback) {
    UIManager::instance()->OpenWebBrowser(WebViewPopup::GetURL(in_web_id).url, std::move(in_close_callback));
}

}
