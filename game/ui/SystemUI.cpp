/*
 * Loads the shared sprite atlases and the key guide, and controls the pop-ups, the tips window,
 * the loading screens and the connection indicator. A pop-up request goes into the queue of its
 * type, from which ServePopups takes one after another and waits in ShowPopup until the window has
 * closed. Loading suspends these methods, so they compare deleteAllCount_ before and after it to
 * notice that DeleteAllPopup was called meanwhile. Initialize has to run before pop-ups open,
 * because it records the canvas order that is restored later.
 */
#include "game/ui/SystemUI.h"

#include "engine/core/CatchAndLog.h"
#include "game/data/GameDataAccessor.h"
#include "game/ui/Notices.h"

namespace solvane {
namespace {

// ShowPopup looks paths up with `at`, which throws for a type that has no entry here.
const std::map<CommonWindow::WindowType, std::string> COMMON_POPUP_PATHS = {
    {CommonWindow::WindowType::Small, "UI/CommonPopup_Small"},
    {CommonWindow::WindowType::Middle, "UI/CommonPopup"},
    {CommonWindow::WindowType::Large, "UI/CommonPopup_Large"}};

}

Task<> SystemUI::Initialize() {
    // KeepOnTop overwrites the canvas's order, so the original value must be saved before that.
    _popupCanvasSortingOrder = _popupCanvas->sortingOrder;
    co_await LoadSpriteAtlas(SpriteAtlasNameEnum::CommonSpriteAtlas);
    auto made = co_await LoadAsset<Template>("UI/KeyGuide").WhenLoaded();
    keyGuide_ = &made->Instantiate(_keyGuideCanvas->object()).GetRequired<KeyGuideController>();
    co_await keyGuide_->Initialize();
}

Task<> SystemUI::LoadSpriteAtlas(SpriteAtlasNameEnum tag) {
    log::Info("LoadSpriteAtlas {0}", EnumName(tag));
    SpriteAtlasLoadData& data = _spriteAtlasLoadDataList[tag];
    // Counted before the load has finished, so that an unload during the load is matched too. A
    // failed load also counts.
    ++data._loadCount;
    // Later loads share the first handle. Only a missing or failed one starts a new load.
    if (!data._handle.IsValid() || data._handle.Status() == LoadStatus::Failed)
        data._handle = LoadAsset<SpriteAtlas>("atlas/" + EnumName(tag));
    co_await data._handle.WhenLoaded();
}

void SystemUI::UnLoadSpriteAtlas(SpriteAtlasNameEnum tag) {
    auto found = _spriteAtlasLoadDataList.find(tag);
    // After two loads, the first unload leaves a count of 1 and keeps the atlas; the second
    // removes the entry. Tags without an entry are ignored.
    if (found != _spriteAtlasLoadDataList.end() && --found->second._loadCount <= 0)
        _spriteAtlasLoadDataList.erase(found);
}

std::shared_ptr<const SpriteAtlas> SystemUI::GetSpriteAtlas(SpriteAtlasNameEnum tag) const {
    auto found = _spriteAtlasLoadDataList.find(tag);
    bool there =
        found != _spriteAtlasLoadDataList.end() && found->second._handle.Status() == LoadStatus::Succeeded;
    return there ? found->second._handle.Result() : nullptr;
}

void SystemUI::OpenPopup(CommonWindowInitData data, CommonWindow::WindowType type) {
    CommonPopupLoadData& popup = _commonPopupLoadDatas[type];
    popup.waiting.push_back(std::move(data));
    // A running ServePopups finds the new request by itself. Starting a second one would let two
    // requests use the same window at once.
    if (!popup.serving) ServePopups(type).Forget();
}

Task<> SystemUI::ServePopups(CommonWindow::WindowType type) {
    CommonPopupLoadData& popup = _commonPopupLoadDatas[type];
    popup.serving = true;
    while (!popup.waiting.empty()) {
        CommonWindowInitData data = std::move(popup.waiting.front());
        popup.waiting.pop_front();
        // A pop-up that fails is logged and the next one is still served. Cancellation is passed
        // on and ends the loop.
        try {
            co_await ShowPopup(type, std::move(data));
        } catch (const Cancelled&) {
            throw;
        } catch (const std::exception&) {
            LogCurrentException("SystemUI");
        }
    }
    popup.serving = false;
}

// Keeps the open pop-up above everything else, and lets the player answer it even if input is disabled.
static void KeepOnTop(SystemUI& ui, const Ref<CommonWindow>& window, CustomButton::InputLock& asks) {
    ui._popupCanvas->sortingOrder = ui._overridePopupCanvasSortingOrder;
    const bool moves = window->IsOpening() || window->IsClosing();
    // Input stays as it is while the window is opening or closing. The lock is kept in the
    // caller's `asks`, so the permission lasts beyond this call.
    if (!moves && !CustomButton::InputEnabled()) asks = CustomButton::AllowInput(window);
}

Task<> SystemUI::ShowPopup(CommonWindow::WindowType type, CommonWindowInitData data) {
    const int earlierCount = deleteAllCount_;
    CommonPopupLoadData& popup = _commonPopupLoadDatas[type];
    if (!popup._commonPopupHandle.IsValid() || popup._commonPopupHandle.Status() == LoadStatus::Failed)
        popup._commonPopupHandle = LoadAsset<Template>(COMMON_POPUP_PATHS.at(type));
    // Blocks input just for the load, so that the player can't trigger anything else before the
    // pop-up appears.
    auto lock = CustomButton::LockInput(this);
    auto made = co_await popup._commonPopupHandle.WhenLoaded();
    lock = nullptr;
    if (earlierCount != deleteAllCount_) co_return;
    // The window is created on first use and then shared by later pop-ups of this type, which fill
    // it through Initialize.
    if (!popup._commonPopup)
        popup._commonPopup = &made->Instantiate(_popupCanvas->object()).GetRequired<CommonWindow>();
    Ref<CommonWindow> window = popup._commonPopup;
    // Each size of pop-up has its own window. Move this window above the others.
    window->object().SetSiblingIndex(int(_popupCanvas->object().Children().size()) - 1);
    data._is_shared = true;
    window->Initialize(data);
    const auto is_urgent = &CommonWindowInitData::_override_sorting_order;
    // Read now, because `data` is cleared in the next step. The coroutine lasts until the window
    // closes, and would otherwise hold on to the contents of `data` until then.
    const bool rises = data.*is_urgent;
    data = {};
    auto asks = CustomButton::AllowInput(window);
    window->Open();
    // Polled while the pop-up is shown. A window that DeleteAllPopup has removed counts as closed,
    // so the wait ends and the queue can go on.
    const auto is_closed = [&] {
        if (!window || !window->object().ActiveSelf()) return true;
        // Keep this pop-up on top if it is urgent, or if an urgent pop-up can't open before the player has
        // closed this pop-up.
        if (rises || std::ranges::any_of(popup.waiting, is_urgent)) KeepOnTop(*this, window, asks);
        return false;
    };
    co_await Until(is_closed);
}

void SystemUI::DeleteAllPopup() {
    // Covers requests that have already left the queue and are still loading. Clearing the queues
    // below covers those that haven't been started.
    ++deleteAllCount_;
    for (auto& [type, popup] : _commonPopupLoadDatas)
        popup.waiting.clear();
    // The loop ends only because RemoveNow takes the child out at once. With a deferred removal
    // the list would never become empty.
    for (const Ref<Canvas>& canvas : {_popupCanvas, _windowCanvas})
        while (!canvas->object().Children().empty())
            SceneObject::RemoveNow(canvas->object().Children().back().Get());
    ResetPopupCanvasSortingOrder();
}

void SystemUI::OpenTipsWindow(TipsWindowInitData data) { ShowTipsWindow(std::move(data)).Forget(); }

Task<> SystemUI::ShowTipsWindow(TipsWindowInitData data) {
    const int earlierCount = deleteAllCount_;
    const auto isRead = [&data] { return GameDataAccessor::instance()->IsEndTutorial(data.tips_group_id); };
    // Recorded at the time of the request, so tips that were already read then can be shown again
    // on purpose. Only tips that become read during the waits below are skipped, and their close
    // event still runs.
    const bool wasRead = isRead();
    auto lock = CustomButton::LockInput(this);
    auto made = co_await LoadAsset<Template>("UI/TutorialTips").WhenLoaded();
    // Input must be free again before the next wait, because the player may have to close the
    // previous window.
    lock = nullptr;
    while (_tipsWindow)
        co_await NextFrame();
    // Checked after both waits, as DeleteAllPopup may be called during either.
    if (earlierCount != deleteAllCount_) co_return;
    // Skip this window if the previous one has just explained the same.
    if (!wasRead && isRead()) co_return data.set_close_button_event();
    _tipsWindow = &made->Instantiate(_windowCanvas->object()).GetRequired<TipsWindow>();
    _tipsWindow->Initialize(data);
}

void SystemUI::CloseTipsWindow() {
    if (!_tipsWindow) return;
    if (_tipsWindow->IsActive()) return _tipsWindow->Close();
    // The window's pages are still loading, so the window is hidden and Close would do nothing. Remove the
    // window instead.
    SceneObject::Remove(&_tipsWindow->object());
}

void SystemUI::DisplayLoadScreen(bool disp, Callback<> callBack, bool ignoreNotice,
                                 bool alreadyDispWipeSkip) {
    _loadUICtrl->Display(disp, std::move(callBack), alreadyDispWipeSkip);
    if (!disp && !ignoreNotice) NoticeManager::instance()->StartNotice();
}

void SystemUI::DisplayDownLoadUI(bool disp) {
    // Reset on showing and on hiding, so no earlier progress remains visible.
    _backDownloadUICtrl->ResetProgressGauge();
    _backDownloadUICtrl->DispDownload(disp);
}

void SystemUI::ConnectUIDisp(bool disp, ConnectType type, bool isError) {
    if (isError) _connectList.clear();
    // A set holds each type once, so two pending connections of the same type are finished by one
    // call.
    disp ? void(_connectList.insert(type)) : void(_connectList.erase(type));
    // If api finishes while net is pending, the set isn't empty and the indicator stays on. With
    // isError the set was cleared first, so the indicator goes off.
    if (disp || _connectList.empty()) ConnectUIDisp(disp);
}

}
