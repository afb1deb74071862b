/*
 * Loads a group of tips pages and lets the player leaf through them. Initialize stores the request
 * and starts LoadPages, which opens the window only after the rows, pictures and texts have
 * arrived. From then on `_now_data_index` decides what is visible: Turn changes it, and
 * UpdateWindow redraws everything from it. The close button, the back key and the controller's
 * cancel action all end in Finish, which may report to the server before it closes the window.
 */
#include "game/ui/TipsWindow.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/SystemAPI.h"

namespace solvane {

void TipsWindow::OnCreate() {
    _close_button->AddClickEvent({this, [this] { Finish().Forget(); }});
    _next_button->AddClickEvent({this, &TipsWindow::OnClickNextButton});
    _prev_button->AddClickEvent({this, &TipsWindow::OnClickPreviousButton});
}

void TipsWindow::Initialize(const TipsWindowInitData& data) {
    _init_data = data;
    auto texts = LocalizeManager::instance();
    _close_text->text = texts->GetLocalizedString("Menu", "CLOSE");
    _next_text->text = texts->GetLocalizedString("Menu", "NEXT");
    _prev_text->text = texts->GetLocalizedString("Menu", "PREV");
    LoadPages().Forget();
}

Task<> TipsWindow::LoadPages() {
    // The lock is a local of the coroutine, so it lasts across both waits below and ends with the
    // coroutine.
    const auto lock = CustomButton::LockInput(this);
    _tips_data_list = MasterDataAccessor::instance()->GetTipsMaster(_init_data.tips_group_id);
    // Sort before the handles are made: the picture of page i is found at position i of
    // `_texture_handles`, so both lists need the same order and length.
    _tips_data_list.SortBy<&TipsMasterData::pageNum>();
    for (auto page : _tips_data_list)
        _texture_handles.push_back(page->textureId.empty() ? AssetHandle<Picture>()
                                                           : LoadAsset<Picture>(page->textureId));
    co_await LocalizeManager::instance()->LoadStringTableAsync("TipsText");
    // A finished load may still have failed, which is why UpdateWindow checks each handle's status
    // before it shows the picture.
    co_await Until([this] {
        return std::ranges::all_of(_texture_handles,
                                   [](auto& load) { return !load.IsValid() || load.IsDone(); });
    });
    // The window may have been destroyed during the waits, and then it must not be opened.
    if (!IsDestroyed()) Open();
}

void TipsWindow::Open() {
    AndroidBackKeyManager::instance()->AddEvent({this, &TipsWindow::PressBack});
    WindowBase::Open();
    _page_icon->Initialize(int(_tips_data_list.size()), 0);
    UpdateWindow();
}

void TipsWindow::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::None, "TipsController", 1);
    _controllerData->SetUICommonAction(Type::Cancel, {this, &TipsWindow::PressBack},
                                       &_close_button->object());
    _controllerData->SetUICommonButton(Type::MoveRight, _next_button);
    _controllerData->SetUICommonButton(Type::MoveLeft, _prev_button);
    // By itself, the cursor never begins on a button that closes the window, so on the last page it would
    // begin on "previous". MoveCursor puts it on the close button there, and on "next" on all other pages.
    _controllerData->AddOnControllerEvent({this, &TipsWindow::MoveCursor});
    _controllerData->SetFinished();
}

// With three pages `last` is 2: page 0 shows "next" and a disabled "previous", page 2 shows
// "close" instead of "next". A single page shows only "close". Without pages `last` is -1, so
// "close" is shown as well and no list is accessed.
void TipsWindow::UpdateWindow() {
    int last = int(_tips_data_list.size()) - 1;
    bool isLast = _now_data_index >= last;
    _close_button->object().SetActive(isLast);
    _next_button->object().SetActive(!isLast);
    _prev_button->object().SetActive(last > 0);
    _prev_button->interactable = _now_data_index > 0;
    _page_icon->SetIndex(_now_data_index);
    // Call this after the buttons were switched, because MoveCursor looks at whether the close
    // button is active.
    MoveCursor();

    const auto none = AssetHandle<Picture>();
    auto& picture = last < 0 ? none : _texture_handles.at(size_t(_now_data_index));
    bool there = picture.Status() == LoadStatus::Succeeded;
    _tips_image->object().SetActive(there);
    if (there) _tips_image->sprite = {picture.Result()};
    std::string key = last < 0 ? "" : _tips_data_list.at(size_t(_now_data_index))->textId;
    _main_text->SetEnabled(!key.empty());
    if (!key.empty()) _main_text->text = LocalizeManager::instance()->GetLocalizedString("TipsText", key);
}

void TipsWindow::MoveCursor() {
    object().GetOrAdd<PageCursor>().MoveTo(_close_button->object().ActiveSelf() ? _close_button
                                                                                : _next_button);
}

// The index stays within the pages: with three pages, 2 + 1 is clamped back to 2. The inner max
// keeps the upper bound at 0 for an empty list, since std::clamp requires that the bounds are in
// order.
void TipsWindow::Turn(int by, const char* sound) {
    SoundManager::instance()->PlayCRI(sound, SoundManager::MENU_SHEET, false);
    _now_data_index = std::clamp(_now_data_index + by, 0, std::max(int(_tips_data_list.size()) - 1, 0));
    UpdateWindow();
}

// Raises the close button's own event, so that this way out runs the same steps as a click, even
// on pages where the button is hidden.
void TipsWindow::PressBack() {
    if (!IsOpening() && !IsClosing() && !IsWindowLocked()) _close_button->clicked.Raise();
}

Task<> TipsWindow::Finish() {
    _init_data.set_close_button_event();
    // The callback may have played a menu sound already.
    if (const auto sound = SoundManager::instance(); !sound->HasPlayedMenuSound())
        sound->CommonPlayCRI(SoundManager::CommonSEType::Close);
    // Held until the coroutine ends. PressBack checks for a locked window, so it can't start a
    // second Finish while the request is under way.
    auto lock = LockWindow();
    // Tips that the player's data already list as completed are not reported again.
    if (_init_data.connect && !GameDataAccessor::instance()->IsEndTutorial(_init_data.tips_group_id)) {
        auto seen = std::make_shared<ClientAPI::TutorialAPI>();
        seen->SetRequestParam({_init_data.tips_group_id});
        // Ignore an error: the window closes anyway.
        co_await ClientAPI::ClientAPIManager::instance()->SendRequest(seen, true);
    }
    if (!IsDestroyed()) Close();
}

void TipsWindow::FinishClose() {
    WindowBase::FinishClose();
    // Keep this last, because it removes the object that this window belongs to.
    SceneObject::Remove(&object());
}

void TipsWindow::OnRemove() {
    // The pair of object and method must be the same as in Open, as it identifies the event to
    // remove.
    if (const auto keys = AndroidBackKeyManager::instance())
        keys->RemoveEvent({this, &TipsWindow::PressBack});
    WindowBase::OnRemove();
}

}
