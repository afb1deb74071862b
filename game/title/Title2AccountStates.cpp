/*
 * Implements the title's states for the account, the session, the title screen itself and its
 * popups. Enter starts a coroutine where a state has to wait for a reply or an answer, and the
 * state ends by sending an event to the state machine. The states share the scene's
 * `title_context`: the account and session states fill in the player's id, and `is_entering`
 * remembers across states that a tap began the login.
 */
#include "game/title/Title2AccountStates.h"

#include "engine/device/LocalDevice.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/SystemAPI.h"
#include "game/title/AccountDeletion.h"
#include "game/title/TitlePopups.h"

namespace solvane {

using ClientAPI::ClientAPIManager;

namespace {

constexpr const char *accountDeletedCode = "1007", *accountMovedCode = "908";

}

void Title2AccountState::Enter() {
    TitleState::Enter();
    // During maintenance, don't send another request until the player taps the title screen. The tap sets
    // `is_entering`.
    if (ClientAPIManager::instance()->isMaintenance && !context().title_context.is_entering)
        return ShowRestrictedTitle();
    // A device that already has an account goes on without a request.
    if (!GameDataAccessor::instance()->system->IsActiveAccount()) return Create().Forget();
    Send(Title2Scene::Success);
}

Task<> Title2AccountState::Create() {
    if (!creation_) creation_ = std::make_shared<ClientAPI::CreateAccountAPI>();
    if (!co_await ClientAPIManager::instance()->SendRequest(creation_)) co_return ShowRestrictedTitle();
    // Taking the request out of `creation_` makes a later creation start with a new one. The
    // temporary pointer keeps the request alive while its response is read.
    context().title_context.player_id = std::exchange(creation_, nullptr)->response()->playerId;
    Send(Title2Scene::Success);
}

void Title2SessionState::Enter() {
    TitleState::Enter();
    Open().Forget();
}

Task<> Title2SessionState::Open() {
    auto api = std::make_shared<ClientAPI::GenerateSessionAPI>();
    auto answer = co_await ClientAPIManager::instance()->SendRequest(api);
    if (!answer) co_return co_await Fail(answer.error->code);
    const auto& session = *api->response();
    TitleContext& title = context().title_context;
    // A date of 0 means that no deletion is scheduled.
    bool leaving = session.accountDeleteDate >= 1;
    title.mode = leaving ? TitleContext::Mode::RequestingDeletion : TitleContext::Mode::Normal;
    title.player_id = session.playerId;
    title.account_delete_date = session.accountDeleteDate;
    // An account awaiting deletion goes to the offer to keep it, before `is_entering` is read or
    // cleared.
    if (leaving) co_return Send(Title2Scene::Restriction);
    // If a tap began this login, Tap carries it on, so the player needn't tap again. The exchange
    // clears the flag, so that it counts only once.
    Send(std::exchange(title.is_entering, false) ? Title2Scene::Tap : Title2Scene::Success);
}

Task<> Title2SessionState::Fail(std::string code) {
    // Only two cases go on to delete the local data: a deleted account, after a plain message, and
    // a moved account, if the player chooses to start anew. Any other error, or a refusal, returns
    // to the title with the data untouched.
    if (code == accountDeletedCode)
        co_await AskOnTitle("ACCOUNTDELETED_TITLE", "ACCOUNTDELETED_BODY", false);
    else if (code != accountMovedCode ||
             co_await AskOnTitleText("ACCOUNTMOVED_TITLE", TitleText("ACCOUNTMOVED_BODY"), true,
                                     "BUTTON_STARTANEW") != Choice::Ok)
        co_return ShowRestrictedTitle();
    // If the deletion fails, the player is told, and the title restarts all the same.
    if (!context().DeleteLocalData())
        co_await AskOnTitle("DATADELETERESULT_TITLE", "DATARECOVERY_FAILED_BODY", false);
    Send(Title2Scene::Restart);
}

void Title2MainState::Enter() {
    TitleState::Enter();
    Title2Scene& title = context();
    // Back on the title screen, an earlier tap no longer counts.
    title.title_context.is_entering = false;
    title.information->SetApplicationVersion(title.title_context.application_version);
    title.information->SetResourceVersion(title.title_context.resource_version);
    auto keys = AndroidBackKeyManager::instance();
    // Clear the list first, so that this state's handler is the only one left when the back key is
    // pressed.
    keys->RemoveAll();
    keys->AddEvent({this, [this] { Send(Title2Scene::Back); }});
    SetController();
    // Comes last, after the handlers that Exit removes have been registered.
    if (GameDataAccessor::instance()->system->is_all_download) Send(Title2Scene::Menu);
}

void Title2MainState::ShowTexts() {
    Title2Scene& title = context();
    // The id button is interactable until the id is shown. After that, the text is left alone, so
    // that a change of input device doesn't replace the visible id.
    if (title.player_id_button->interactable) title.information->SetPlayerID(0);
    title.information->SetTapText();
}

void Title2MainState::SetController() {
    using Type = ControllerData::UICommonType;
    Title2Scene& title = context();
    auto data = ControllerData::New(KeyGuideType::None, FullClassName(*this));
    data->SetUICommonButton(Type::Decide, title.information->tap_button);
    data->SetUICommonButton(Type::North, title.menu_button, &title.menu_button->object());
    // The first press shows the player's id, and the next one copies it.
    data->SetUICommonAction(Type::West,
                            {this,
                             [this] {
                                 // Looks the buttons up at each press, because the first press
                                 // changes which of the two applies.
                                 const auto& id = context().player_id_button;
                                 const auto& copy = context().information->copyIdButton;
                                 (id->interactable ? id : copy)->ClickEventController();
                             }},
                            &title.information->copyIdButton->object());
    data->SetUICommonButton(Type::Option, title.dmm_menu_button, &title.dmm_menu_button->object());
    data->AddOnControllerEvent({this, &Title2MainState::ShowTexts});
    data->AddOffControllerEvent({this, &Title2MainState::ShowTexts});
    data->SetFinished();
}

void Title2MainState::Exit() {
    // Both removals use the keys given at registration, `this` and the class name. With other
    // keys, the handlers would stay and keep sending events for a state that has been left.
    AndroidBackKeyManager::instance()->RemoveEvent(this);
    SolvaneActionsAssessor::instance()->RemoveControllerData(FullClassName(*this));
}

void Title2AccountReserveState::Enter() {
    log::Info("アカウント削除依頼中");
    Offer().Forget();
}

Task<> Title2AccountReserveState::Offer() {
    // The player's answer isn't read here; the new login shows its effect.
    co_await OfferToKeepAccount(context().title_context.account_delete_date);
    // Log in again: the server then reports whether the account is still scheduled for deletion.
    Send(Title2Scene::Restart);
}

void Title2DmmMenuState::Enter() {
    TitleState::Enter();
    Open().Forget();
}

Task<> Title2DmmMenuState::Open() {
    auto popup = co_await machine().CreatePopup<TitleDmmMenuPopup>("Title/Popup/TitleDmmMenuPopup",
                                                                   WindowInitDataBase());
    // Waits only for the popup to be closed. Any answer leads back.
    co_await popup->Ask();
    Send(Title2Scene::Back);
}

void Title2ExitGameState::Enter() {
    TitleState::Enter();
    Ask().Forget();
}

Task<> Title2ExitGameState::Ask() {
    if (co_await AskOnTitle("END_OF_GAME_POPUP_TITLE", "END_OF_GAME_POPUP_BODY") == Choice::Ok)
        LocalDevice::Quit();
    // Also sent after Quit, so this state is left whatever the player chose.
    Send(Title2Scene::Back);
}

void Title2FouceExitGameState::Enter() {
    TitleState::Enter();
    ShowMessage().Forget();
}

Task<> Title2FouceExitGameState::ShowMessage() {
    CommonWindowInitData data("Title", "FOUCE_END_OF_GAME_POPUP_TITLE", "FOUCE_END_OF_GAME_POPUP_BODY");
    // Without the first button and the background tap, the second button is the way out of the
    // message, and the game then quits without looking at the answer.
    data._button1Parameter._enable = data._backgroundButtonEventEnabled = false;
    data._button2Parameter._tableName = "Title";
    co_await UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small);
    LocalDevice::Quit();
}

}
