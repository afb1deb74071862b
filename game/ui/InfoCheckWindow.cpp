/*
 * Shows notice pages of a web site in a pop-up with two tabs. Show creates the window, initialises
 * it, waits for its answer and then removes it. No page is requested until FinishOpen selects a
 * tab, whose callback SetInfoURL uses the path from Initialize once and the tab's own page
 * afterwards. Close stores the state of the toggle in the save data before it ends the web view.
 */
#include "game/ui/InfoCheckWindow.h"

#include "engine/localisation/Localisation.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

static constexpr double TIMEOUT_COUNT = 5;

std::string InfoCheckWindow::GetInfoUrl() {
    std::string language = Localisation::SelectedLocale();
    std::ranges::transform(language, language.begin(), [](char c) { return char(tolower(c)); });
    // Japanese has no folder of its own: "ja" ends in "/info/", while "EN" ends in "/info/en/".
    return WebSettings::Get().productSite + "/info/" + (language == "ja" ? "" : language + "/");
}

Task<> InfoCheckWindow::Show(Ref<SceneObject> parent, bool toggleActive, std::string url) {
    const auto window =
        co_await SystemUtility::InstantiateAssetObject<InfoCheckWindow>("System/InfoCheckPopup", parent);
    // If the window couldn't be created, the task ends at once and the caller carries on as if it
    // had been closed.
    if (!window) co_return;
    // The empty braces stand for the base class of InitData, which comes before `_send_url`.
    window->Initialize(toggleActive, {{}, std::move(url)});
    co_await window->Ask();
    SceneObject::Remove(&window->object());
}

void InfoCheckWindow::OnCreate() {
    for (auto& button : {_button, _backgroundButton})
        button->AddClickEvent({this, &InfoCheckWindow::ClickToClose});
}

void InfoCheckWindow::Initialize(bool toggleActive, const InitData& data) {
    _information_url = data._send_url;
    _tilteLabel->text = SystemUtility::GetMenuName("INFO_CHECK_POPUP_TITLE");
    _toggle_label->text = SystemUtility::GetMenuName("INFO_CHECK_POPUP_TOGGLE_TEXT");
    InitializeButton(_button, {._tableName = "Menu", ._key = "CLOSE", ._cueName = "se_sys_menu_close"});
    _tab_bar->SetTextList({SystemUtility::GetMenuName("INFO_CHECK_POPUP_UPDATE_LABEL"),
                           SystemUtility::GetMenuName("INFO_CHECK_POPUP_BUG_LABEL")});
    // If the player has opened the window by hand, the toggle "Don't show again today" is hidden. Switch the
    // toggle on then: the player sees today's notices now, so the window needn't open automatically today.
    _toggle->SetOn(!toggleActive, false);
    toggleRow->SetActive(toggleActive);
    _error_log->object().SetActive(false);
}

void InfoCheckWindow::FinishOpen() {
    // A window that was closed while it was still opening has already left its web view in Close,
    // so no page may be loaded into it now.
    if (!IsClosing()) {
        // The callback is set before a tab is selected, so that the selection can load the first
        // page through it.
        _tab_bar->SetCallback({this, &InfoCheckWindow::SetInfoURL});
        // A path such as "bugs/12" selects the tab for known issues. As "update" is tested first,
        // a path with both words opens the tab for updates.
        if (_information_url.empty() || _information_url.find("update") != std::string::npos)
            _tab_bar->Select(int(StateEvent::UpdateInfo));
        else if (_information_url.find("bugs") != std::string::npos)
            _tab_bar->Select(int(StateEvent::BugInfo));
    }
    PopupTransition::FinishOpen();
    // The toggle is shown only if the window has opened automatically. Then hasty presses must not close the
    // window.
    if (toggleRow->ActiveSelf()) IgnoreHastyPresses();
}

void InfoCheckWindow::SetInfoURL(int tab) {
    // Taking the path also empties the member. With "bugs/12" the first address continues with
    // "bugs/12/?id=", and the next choice of a tab finds no path and falls back to "bugs" or
    // "update".
    std::string path = std::exchange(_information_url, "");
    if (path.empty()) path = tab == int(StateEvent::BugInfo) ? "bugs" : "update";
    _webView->Init();
    // The tab's callback can't wait for the page, so the task is left to run by itself.
    WebViewPopup::LoadPage(_webView, _error_log,
                           fmt::format("{}{}/?id={}&rom=sp", GetInfoUrl(), path,
                                       GameDataAccessor::instance()->system->user.player_id),
                           TIMEOUT_COUNT)
        .Forget();
}

void InfoCheckWindow::OnBackKey() {
    // The back key first steps back through the visited pages. The window closes only when GoBack
    // reports that it did nothing.
    if (!_webView->GoBack()) Close();
}

void InfoCheckWindow::Close() {
    // A second press while the window is closing must not save again or end the web view twice.
    if (!IsActive() || IsClosing()) return;
    GameDataAccessor::instance()->system->is_view_info = _toggle->IsOn();
    SaveDataManager::instance()->Save();
    _webView->Exit();
    PopupTransition::Close();
}

void InfoCheckWindow::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::Info, "solvane.InfoCheckWindow");
    _controllerData->SetUICommonButton(Type::Cancel, _button, &_button->object());
    // The setting is kept in a member because the callbacks below use it long after this method
    // has returned.
    tabs_ = Make<TabControllerSetting>(_tab_bar);
    for (auto input : {Type::ChangeTabRight, Type::MoveRight})
        _controllerData->SetUICommonAction(input, {this, [this] { tabs_->SelectNextTab(); }});
    for (auto input : {Type::ChangeTabLeft, Type::MoveLeft})
        _controllerData->SetUICommonAction(input, {this, [this] { tabs_->SelectBackTab(); }});
    object().GetOrAdd<PageCursor>().MoveTo(_button);
    _controllerData->SetScrollArea(_webView->ScrollArea());
    _controllerData->SetFinished();
}

}
