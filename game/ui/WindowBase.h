#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"
#include "game/input/InputDebounce.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class ControllerData;
class WindowTransition;

// The base of the data that a window is opened with. Each window derives its own type from it.
struct WindowInitDataBase {};

// The settings of one button in a window. Its label is `_text`, or if that is empty, the text `_key` of the
// string table `_tableName`.
struct WindowButtonParameter {
    std::string _tableName;
    std::string _key;
    std::string _text;
    // (0, 0) keeps the button's size.
    glm::vec2 _size = {406, 80};
    bool _enable = true;
    std::string _cueSheetAddress = "Sound/menu";
    std::string _cueName = "se_sys_menu_decide_01";
};

// Disables a window for as long as this object exists, for example during a request to the server. The object
// may outlive the window.
class [[nodiscard("the window waits only while this lives")]] WindowLock {
public:
    explicit WindowLock(WindowTransition& window);
    WindowLock(const WindowLock&) = delete;
    ~WindowLock();

private:
    Ref<WindowTransition> window_;
};

// Opens and closes a window. `Open` and `Close` start the animations "In" and "Out", and the first frame
// after their end calls `FinishOpen` or `FinishClose`. Buttons and the back key are disabled during the
// animations.
class WindowTransition : public Behaviour {
public:
    // May be null. The window then appears and disappears without an animation.
    Ref<UISimpleAnimationPlayer> _animationPlayer;

    // If the window is closing, it opens again.
    virtual void Open();
    virtual void Close();
    // Whether the window is still opening, and ignores presses. Also true for a moment after
    // IgnoreHastyPresses.
    bool IsOpening() const { return _is_open || pressLock_; }
    bool IsClosing() const { return _is_close; }

    // Locks the window while the returned lock exists: buttons, text fields and the back key do nothing, and
    // `Close` waits. Hold the lock during a request to the server:
    //
    //     auto lock = LockWindow();
    //     auto answer = co_await ClientAPIManager::instance()->SendRequest(api);
    WindowLock LockWindow() { return WindowLock(*this); }

    void AddOpenEvent(Callback<> listener) { _open_event.Add(std::move(listener)); }
    void RemoveOpenEvent(const Callback<>& listener) { _open_event.Remove(listener); }
    void AddCloseEvent(Callback<> listener) { _close_event.Add(std::move(listener)); }
    void RemoveCloseEvent(const Callback<>& listener) { _close_event.Remove(listener); }
    void AddFinishOpenEvent(Callback<> listener) { _finish_open_event.Add(std::move(listener)); }
    void RemoveFinishOpenEvent(const Callback<>& listener) { _finish_open_event.Remove(listener); }
    void AddFinishCloseEvent(Callback<> listener) { _finish_close_event.Add(std::move(listener)); }
    void RemoveFinishCloseEvent(const Callback<>& listener) { _finish_close_event.Remove(listener); }
    void RemoveAllEvent();

protected:
    virtual void FinishOpen();
    // Overrides must run their callbacks last, as these may open the window again.
    virtual void FinishClose();
    virtual bool IsFinishOpenAnimation() const { return !IsAnimated(); }
    virtual bool IsFinishCloseAnimation() const { return !IsAnimated(); }
    // Override this function to create and register `_controllerData`, which says how gamepad and keyboard
    // control the window. Unless `_controllerData` has a cursor, a PageCursor moves through all controls.
    virtual void OnController() {}
    // Registers the window's inputs for gamepad and keyboard. Call this function again when the inputs
    // change.
    void BindController();
    virtual void OffController() { RemoveControllerData(); }
    // Removes `_controllerData`, so that gamepad and keyboard control the screen below again. With
    // `removeOnly`, no screen takes over until the next ControllerData is registered.
    void RemoveControllerData(bool removeOnly = false);
    void InitializeButton(const Ref<CustomButton>& button, const WindowButtonParameter& parameter);
    // Ignores presses until the player has paused for a moment, as InputDebounce does. For results and
    // questions about money, which a player who is still pressing buttons would confirm unread.
    void IgnoreHastyPresses(InputDebounce::Patience patience = InputDebounce::Patience::Limited);
    // Call this function first in `Close`, and close the window only if the result is true. While a
    // WindowLock exists, the result is false, and the window closes by itself when the lock ends.
    bool RequestClose();
    bool IsWindowLocked() const { return locks_ > 0; }
    void OnFrame() override;
    void OnDisable() override;
    void OnRemove() override { OffController(); }

    std::shared_ptr<ControllerData> _controllerData;

private:
    friend class WindowLock;
    void PlayAnimation(std::string_view state);
    bool IsAnimated() const;
    void AddLocks(int by);
    void UpdateInteractable();

    Event<> _open_event, _close_event, _finish_open_event, _finish_close_event;
    bool _is_open = false;
    bool _is_close = false;
    bool _isPlayAnim = false;
    CustomButton::InputLock animationLock_;
    CustomButton::InputLock pressLock_;
    std::optional<InputDebounce> debounce_;
    int locks_ = 0;
    bool closesAfterwards_ = false;
};

// The player's answer to a window's question, in the order of the standard pop-up's buttons.
enum class Choice { Cancel, Ok, Other };

// The base of pop-ups: windows that the back key closes. A pop-up can ask the player a question:
//
//     bool agreed = co_await popup->Ask() == Choice::Ok;
//     popup->Close();
class PopupTransition : public WindowTransition {
public:
    // Opens the pop-up and returns the player's choice, or `Cancel` if the pop-up closes without a choice.
    // After the choice, the pop-up stays open until the caller calls `Close`. If the pop-up is removed, the
    // waiting coroutine is cancelled.
    Task<Choice> Ask();
    void Open() override;
    void Close() override;

protected:
    void FinishClose() override;
    void OnRemove() override;
    virtual void OnBackKey() { Close(); }
    // Whether the pop-up lies above all scenes, also those that open later.
    virtual bool LiesOnTop() const { return false; }
    // For click events of buttons: closes the pop-up, unless it is still opening.
    void ClickToClose() {
        if (!IsOpening()) Close();
    }
    void SetAnswer(const Ref<CustomButton>& button, Choice choice);
    void Answer(Choice choice) { choice_.SetResult(choice); }
    // Registers the pop-up for the back key. Call it again after another screen has taken the key over.
    void HearBackKey();

private:
    void PressBackKey();

    TaskSource<Choice> choice_;
    CustomButton::InputLock inputPermit_;
};

// The base of every window. `InitData` is the data that it is opened with, and `Transition` opens and closes
// it.
template <class InitData, class Transition = WindowTransition> class WindowBase : public Transition {
public:
    virtual void Initialize(const InitData& data) {}
};

// Returns `text`, or if that is empty, the text `key` of a string table.
std::string TextOrEntry(const std::string& text, const std::string& tableName, const std::string& key);

}
