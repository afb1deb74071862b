#include "game/ui/WindowBase.h"

#include "engine/device/LocalDevice.h"
#include "engine/ui/TextInput.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"

namespace solvane {

std::string TextOrEntry(const std::string& text, const std::string& tableName, const std::string& key) {
    return !text.empty() || tableName.empty()
               ? text
               : LocalizeManager::instance()->GetLocalizedString(tableName, key);
}

void WindowTransition::PlayAnimation(std::string_view state) {
    if (!_animationPlayer) return;
    _isPlayAnim = true;
    // The callback must run even if the interface is hidden meanwhile, or the window's buttons would stay
    // disabled.
    _animationPlayer->Play(state, {this, [this] { _isPlayAnim = false; }}, true);
}

// If another animation interrupts "In" or "Out", `_isPlayAnim` stays true. Also check isPlaying(), so that
// the window doesn't count as animated forever.
bool WindowTransition::IsAnimated() const { return _isPlayAnim && _animationPlayer->isPlaying(); }

void WindowTransition::Open() {
    object().SetActive(true);
    PlayAnimation("In");
    // If the parent is hidden, the window appears only together with the parent, so it must not disable input
    // yet.
    if (IsActive()) animationLock_ = CustomButton::LockInput(this);
    _open_event.Raise();
    BindController();
    _is_open = true;
    _is_close = closesAfterwards_ = false;
    UpdateInteractable();
}

void WindowTransition::BindController() {
    OnController();
    if (_controllerData && !_controllerData->HasCursor())
        object().GetOrAdd<PageCursor>().BindInputs(*_controllerData);
}

void WindowTransition::Close() {
    if (!RequestClose()) return;
    PlayAnimation("Out");
    animationLock_ = CustomButton::LockInput(this);
    _close_event.Raise();
    _is_close = true;
}

bool WindowTransition::RequestClose() {
    if (!IsActive() || _is_close) return false;
    closesAfterwards_ = locks_ > 0;
    return !closesAfterwards_;
}

void WindowTransition::OnFrame() {
    if (locks_ == 0 && std::exchange(closesAfterwards_, false)) Close();
    if (_is_open && IsFinishOpenAnimation()) FinishOpen();
    if (_is_close && IsFinishCloseAnimation()) FinishClose();
    if (!pressLock_) return;
    if (debounce_->IsOver()) pressLock_ = nullptr;
    UpdateInteractable();
}

void WindowTransition::IgnoreHastyPresses(InputDebounce::Patience patience) {
    pressLock_ = CustomButton::LockInput(this);
    debounce_.emplace(patience);
}

void WindowTransition::FinishOpen() {
    animationLock_ = nullptr;
    _is_open = false;
    // Focus the text field, so that the player can type at once. Not on a phone: its screen keyboard would
    // cover the window.
    const auto field = object().GetInChildren<TextInput>();
    if (field && LocalDevice::CurrentPlatform() == LocalDevice::Platform::Desktop &&
        !SolvaneActionsAssessor::GetIsControllerMode())
        field->OnSubmit();
    _finish_open_event.Raise();
}

void WindowTransition::FinishClose() {
    object().SetActive(false);
    OffController();
    _is_close = false;
    _finish_close_event.Raise();
}

// Releases the input locks, because OnFrame can't release them while the window is disabled.
void WindowTransition::OnDisable() {
    animationLock_ = pressLock_ = nullptr;
    UpdateInteractable();
}

WindowLock::WindowLock(WindowTransition& window) : window_(&window) { window.AddLocks(1); }

WindowLock::~WindowLock() {
    if (window_) window_->AddLocks(-1);
}

void WindowTransition::AddLocks(int by) {
    locks_ += by;
    // A request locks the window. End the typing, so that the player can't change the text that was sent.
    if (locks_ > 0 && TextInput::Focused()) Selection::Select(nullptr);
    UpdateInteractable();
}

void WindowTransition::UpdateInteractable() {
    // If presses are ignored for longer than usual, the buttons look disabled, so that the player sees why
    // nothing happens. They don't flash for players who press nothing.
    const bool ignoresPresses = pressLock_ && debounce_->IsProlonged();
    // If the window closes next, its controls stay disabled.
    const bool usable = locks_ == 0 && !closesAfterwards_ && !ignoresPresses;
    auto group = object().Get<CanvasGroup>();
    if (!group && usable) return;
    (group ? *group : object().Add<CanvasGroup>()).interactable = usable;
}

void WindowTransition::RemoveControllerData(bool removeOnly) {
    auto data = std::exchange(_controllerData, nullptr);
    if (auto owner = SolvaneActionsAssessor::instance(); owner && data)
        owner->RemoveControllerData(data, removeOnly);
}

void WindowTransition::RemoveAllEvent() {
    for (Event<>* event : {&_open_event, &_close_event, &_finish_open_event, &_finish_close_event})
        event->Clear();
}

void WindowTransition::InitializeButton(const Ref<CustomButton>& button,
                                        const WindowButtonParameter& parameter) {
    if (!button) return;
    UIManager::instance()->OpenPopupKeyGuide(&object());
    button->object().SetActive(parameter._enable);
    if (!parameter._enable) return;
    if (Rect* rect = Rect::Of(button->object()); rect && glm::length(parameter._size) >= 1e-5f)
        rect->size = parameter._size;
    if (auto label = button->object().GetInChildren<Label>())
        label->text = TextOrEntry(parameter._text, parameter._tableName, parameter._key);
    button->acbAssetAddress = parameter._cueSheetAddress;
    button->cueName = parameter._cueName;
}

Task<Choice> PopupTransition::Ask() {
    // If an earlier caller still waits, it gets `Cancel` and not the answer to this question.
    Answer(Choice::Cancel);
    choice_ = {};
    inputPermit_ = CustomButton::AllowInput(this);
    if (!IsActive() || IsClosing()) Open();
    return choice_.task();
}

void PopupTransition::SetAnswer(const Ref<CustomButton>& button, Choice choice) {
    if (button)
        button->AddClickEvent({this, [this, choice] {
                                   if (!IsOpening() && !IsClosing()) Answer(choice);
                               }});
}

void PopupTransition::HearBackKey() {
    auto keys = AndroidBackKeyManager::instance();
    // If the callback is registered already, remove it first, so that it isn't registered twice.
    keys->RemoveEvent({this, &PopupTransition::PressBackKey});
    keys->AddEvent({this, &PopupTransition::PressBackKey}, LiesOnTop());
}

void PopupTransition::Open() {
    HearBackKey();
    WindowTransition::Open();
}

void PopupTransition::Close() {
    if (!RequestClose()) return;
    AndroidBackKeyManager::instance()->RemoveEvent({this, &PopupTransition::PressBackKey});
    // Remove this pop-up's controls now, so that gamepad and keyboard control the screen below during the
    // closing animation.
    OffController();
    WindowTransition::Close();
}

// While the pop-up opens or a request runs, the key does nothing. The pop-up still takes it, so that the
// screen below doesn't react.
void PopupTransition::PressBackKey() {
    if (!IsOpening() && !IsWindowLocked()) OnBackKey();
}

void PopupTransition::FinishClose() {
    // Answer this question before WindowTransition::FinishClose runs the listeners, because a listener may
    // ask the next question.
    inputPermit_ = nullptr;
    Answer(Choice::Cancel);
    WindowTransition::FinishClose();
}

void PopupTransition::OnRemove() {
    choice_.SetError(std::make_exception_ptr(Cancelled()));
    WindowTransition::OnRemove();
}

}
