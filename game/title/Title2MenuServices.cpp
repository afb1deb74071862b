/*
 * Runs the title menu as a set of states. The main state shows the menu, and a tapped button sends
 * the event that leads to the state for that item. Work that waits for the player or a download
 * runs in coroutines that Enter starts without waiting for them. A state ends by going back to the
 * menu, closing it or restarting the title; restarts follow steps that affect the account or the
 * local data. The shared context remembers the selected index between visits to the menu.
 */
#include "game/title/Title2MenuServices.h"

#include "engine/device/LocalDevice.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/DownloadManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataManager.h"
#include "game/data/SaveDataManager.h"
#include "game/input/PageCursor.h"
#include "game/platform/SceneHelpers.h"
#include "game/title/AccountDeletePopup.h"
#include "game/title/AccountDeletion.h"
#include "game/title/DownloadWindows.h"
#include "game/title/TitleMenuPopups.h"
#include "game/title/TitleScreenInformation.h"
#include "game/ui/InfoCheckWindow.h"

namespace solvane {

// Shows the named question popup and waits for the answer. Anything but Ok counts as a refusal,
// and the popup is closed before the caller goes on.
Task<bool> TitleMenuState::Agrees(std::string name) {
    auto popup = co_await machine().CreatePopup<TitleQuestionPopup>(name, WindowInitDataBase());
    bool agreed = co_await popup->Ask() == Choice::Ok;
    popup->Close();
    co_return agreed;
}

void Title2MenuMainState::Enter() {
    TitleMenuState::Enter();
    // `is_all_download` is set if the player has chosen the complete download in the options. Start the
    // download at once.
    if (std::exchange(GameDataAccessor::instance()->system->is_all_download, false)) {
        // The exchange has cleared the flag, so coming back from the download opens the menu
        // instead of starting the download again.
        machine().SendEvent(Title2MenuState::BatchDownload);
        return;
    }
    Open().Forget();
}

Task<> Title2MenuMainState::Open() {
    _popup = co_await machine().CreatePopup<Title2Menu>("Title/Title2Menu", InitSetButton());
    // The back key does the same as the close button. It is bound only once _popup is set, because
    // MenuExit uses _popup without checking it.
    SystemUtility::SetAndroidBackKeyEvent({this, &Title2MenuMainState::MenuExit});
    _popup->Open();
}

Title2MenuInitializeData Title2MenuMainState::InitSetButton() {
    Title2MenuInitializeData data;
    data._first = context().menu_last_select_index;
    for (int i = 0; i < int(Title2Menu::items.size()); ++i) {
        const auto event = Title2Menu::items[size_t(i)].event;
        // The index is stored before the event is sent, as the event leads away from this state.
        // After a tap on DataLink it is 5, and the next menu opens with the focus there.
        data._buttonEvent[event] = {this, [this, event, i] {
                                        context().menu_last_select_index = i;
                                        machine().SendEvent(event);
                                    }};
    }
    TitleContext::Mode mode = title().title_context.mode;
    // An erased event leaves its button disabled. Normal mode keeps all nine actions, Restriction
    // loses DataLink and AccountDelete and keeps seven, and any other mode loses only DataLink.
    if (mode != TitleContext::Mode::Normal) data._buttonEvent.erase(Title2MenuState::DataLink);
    if (mode == TitleContext::Mode::Restriction) data._buttonEvent.erase(Title2MenuState::AccountDelete);
    data._menuExit = {this, &Title2MenuMainState::MenuExit};
    return data;
}

// Remembers the focused item even if the player didn't choose it. The focus is matched by the
// address of its object; if it is on something other than a menu item, the search finds nothing
// and the earlier index stays.
void Title2MenuMainState::MenuExit() {
    const auto& items = _popup->select_button_items;
    const SceneObject* focused = _popup->object().GetRequired<PageCursor>().Focused();
    const auto at = std::ranges::find(items, focused, [](const auto& item) { return &item->object(); });
    if (at != items.end()) context().menu_last_select_index = int(at - items.begin());
    _popup->Close();
    machine().CloseMenu();
}

void Title2MenuMainState::Exit() {
    // _popup can be null here, as Enter may have gone straight to the download without opening the
    // menu.
    if (_popup) _popup->Close();
    // The event is removed by the same pair of object and method that Open registered, so both
    // places must change together.
    AndroidBackKeyManager::instance()->RemoveEvent({this, &Title2MenuMainState::MenuExit});
}

void Title2MenuNoticeState::Enter() {
    TitleMenuState::Enter();
    // On desktop the notices open through UIManager, so _infoCheckWindow isn't set and Exit has no
    // window to remove.
    if (LocalDevice::CurrentPlatform() == LocalDevice::Platform::Desktop) return OpenInfoWindowForPC();
    OpenInfoWindow().Forget();
}

Task<> Title2MenuNoticeState::OpenInfoWindow() {
    _infoCheckWindow = co_await SystemUtility::InstantiateAssetObject<InfoCheckWindow>(
        "System/InfoCheckPopup", title().popup_parent);
    _infoCheckWindow->Initialize(true);
    _infoCheckWindow->AddFinishCloseEvent(BackEvent());
    _infoCheckWindow->Open();
}

void Title2MenuNoticeState::OpenInfoWindowForPC() {
    UIManager::instance()->OpenWebBrowser(InfoCheckWindow::GetInfoUrl() + "update/", BackEvent());
}

void Title2MenuNoticeState::Exit() {
    // The member is emptied before the window is removed, so a repeated Exit finds null and does
    // nothing.
    if (auto window = std::exchange(_infoCheckWindow, nullptr)) SceneObject::Remove(&window->object());
}

void Title2MenuInquiryState::Enter() {
    TitleMenuState::Enter();
    context().OpenWebBrowser(WebViewPopup::WebID::Inquiry, BackEvent());
}

void Title2MenuXState::Enter() {
    TitleMenuState::Enter();
    context().OpenWebBrowser(WebViewPopup::WebID::Web, BackEvent());
}

void Title2MenuLicenseState::Enter() {
    TitleMenuState::Enter();
    context().OpenWebPage(WebViewPopup::WebID::License, BackEvent()).Forget();
}

void Title2MenuDownloadState::Enter() {
    TitleMenuState::Enter();
    Download().Forget();
}

void Title2MenuDownloadState::Update() {
    auto downloads = DownloadManager::instance();
    // The popup is set only from the moment it opens until the download ends; outside that time
    // there is no progress to show.
    if (downloading_popup)
        downloading_popup->ChangeProgress(double(downloads->downloadingBulkSize()),
                                          double(downloads->downloadBulkSize()));
}

Task<> Title2MenuDownloadState::Download() {
    const std::vector<std::string> labels = {"Download", "AllDl", "AllDL"};
    auto downloads = DownloadManager::instance();
    // Remember the version now. Resources that the server publishes during the download are for the next
    // download.
    int version = GameDataAccessor::instance()->system->version.server_resource_version;
    // The catalog is updated before the sizes are checked, because the amount to download is
    // worked out from the labels afterwards.
    if (!co_await DownloadManager::UpdateAssetCatalog()) co_return ShowError();
    downloads->CheckBulkDownloadSize(labels);
    if (downloads->isDownloadError()) co_return ShowError();
    if (downloads->downloadBulkSize() == 0) {
        co_await AskOnTitleText("DOWNLOAD_CHECK_TITLE", TitleText("DOWNLOAD_CHECK_BODY_ALL"), false, "CLOSE");
        co_return GoBack();
    }
    if (!co_await Agrees("Title/Popup/BatchDownloadPopup2")) co_return GoBack();
    // isFailure() decides after the download whether it worked, so a failure left from an earlier
    // attempt has to be cleared first.
    downloads->ResetFailure();
    // Start updating the master data now, so that the update runs during the download.
    MasterDataManager::instance()->RequestMasterDataIndex();
    // Created before the download starts, as the download can end while its popup is still
    // loading. The callback holds its own copy, so both copies must share one result.
    TaskSource<> ended;
    downloads->DownloadBulkResource(labels, [ended] { ended.SetResult(); });
    auto popup = co_await machine().CreatePopup<Downloading2>("Title/Downloading2", WindowInitDataBase());
    popup->tapLabel = title().information->tap_text;
    popup->Open();
    downloading_popup = popup;
    co_await ended.task();
    // Stops Update from writing progress to a popup that is about to be closed or to show
    // completion.
    downloading_popup = nullptr;
    // A failed download returns before the version is recorded or anything is saved.
    if (downloads->isDownloadError() || downloads->isFailure()) {
        popup->Close();
        co_await AskOnTitle("DOWNLOAD_FAILED", "DOWNLOAD_ERROR", false);
        co_return GoBack();
    }
    downloads->SaveUnCacheDataList();
    // If the version was 7 at the start and the server moved to 8 meanwhile, 7 is recorded here.
    GameDataAccessor::instance()->system->version.SetDownloadedVersion(version);
    SaveDataManager::instance()->Save();
    popup->DownloadComplete();
    co_await AskOnTitle("DOWNLOAD_COMPLETE", "DOWNLOAD_SUCCESS", false);
    GoBack();
}

// The state goes back to the menu through the popup's callback, so callers just return after this.
void Title2MenuDownloadState::ShowError() { DownloadManager::instance()->OpenErrorPopup(BackEvent()); }

void Title2MenuDataLinkState::Enter() {
    TitleMenuState::Enter();
    // The object is made on the first visit and kept; later visits call Run on the same one. Its
    // callbacks are its three ways out: back to the menu, out of the menu, or a restart of the
    // title.
    if (!data_link)
        data_link = Make<DataLink>(DataLink::Menu{.popupParent = title().popup_parent,
                                                  .back = BackEvent(),
                                                  .leave = {this, [this] { machine().CloseMenu(); }},
                                                  .restart = {this, [this] {
                                                                  title().HidePlayerId();
                                                                  machine().Restart();
                                                              }}});
    data_link->Run().Forget();
}

void Title2MenuAccountDeleteState::Enter() {
    TitleMenuState::Enter();
    Ask().Forget();
}

Task<> Title2MenuAccountDeleteState::Ask() {
    auto popup = co_await machine().CreatePopup<AccountDeletePopup>("Title/Popup/AccountDeletePopup",
                                                                    WindowInitDataBase());
    // Without a reservation the player returns to the menu; only a successful one leads to the
    // message and the restart.
    if (!co_await popup->Reserve()) co_return GoBack();
    co_await AskOnTitle("ACCOUNTDELETE_TITLE", "ACCOUNTDELETERESULT_BODY", false,
                        CommonWindow::WindowType::Middle);
    machine().Restart();
}

void Title2MenuAccountReserveState::Enter() {
    TitleMenuState::Enter();
    Offer().Forget();
}

Task<> Title2MenuAccountReserveState::Offer() {
    bool stays = co_await OfferToKeepAccount(title().title_context.account_delete_date);
    // A player who keeps the account gets a restart of the title; otherwise the menu comes back.
    stays ? machine().Restart() : GoBack();
}

void Title2MenuDataDeleteState::Enter() {
    TitleMenuState::Enter();
    Ask().Forget();
}

Task<> Title2MenuDataDeleteState::Ask() {
    // Both questions must be answered with Ok, in this order. The first refusal returns to the
    // menu before anything is deleted.
    for (const char* question :
         {"Title/Popup/UserDataDeletePopup2", "Title/Popup/UserDataDeleteFinalConfirmationPopup2"})
        if (!co_await Agrees(question)) co_return GoBack();
    // The result only selects the message; the title restarts in either case.
    const bool is_deleted = title().DeleteLocalData();
    co_await AskOnTitle("DATADELETERESULT_TITLE",
                        is_deleted ? "DATADELETERESULT_BODY" : "DATARECOVERY_FAILED_BODY", false);
    machine().Restart();
}

void Title2MenuDataRecoveryState::Enter() {
    TitleMenuState::Enter();
    Recover().Forget();
}

Task<> Title2MenuDataRecoveryState::Recover() {
    if (!co_await Agrees("Title/Popup/DataRecoveryPopup2")) co_return GoBack();
    auto popup =
        co_await machine().CreatePopup<DataRestoringPopup>("Title/Popup/DataRestoring", WindowInitDataBase());
    TaskSource<bool> ended;
    // Added before Open, so that the close can't be missed. The popup reports its outcome only
    // through HasFailed(), which is read as it closes and passed on to the waiting coroutine.
    popup->AddFinishCloseEvent([ended, popup] { ended.SetResult(popup->HasFailed()); });
    popup->Open();
    bool failed = co_await ended.task();
    co_await AskOnTitle("DATARECOVERY_TITLE", failed ? "DATARECOVERY_FAILED_BODY" : "DATARECIVERYRESULT_BODY",
                        false);
    // The restart follows a failed recovery as well as a successful one.
    machine().Restart();
}

}
