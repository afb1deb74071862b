#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"
#include "game/input/PressPause.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class ControllerData;
class WindowTransition;

// What a window's opener hands to it; each window derives its own.
struct WindowInitDataBase {};

// The set-up of one window button. Its label is the text, or else the entry of the table.
struct WindowButtonParameter {
    std::string _tableName;
    std::string _key;
    std::string _text;
    // (0, 0) leaves the button as it is.
    glm::vec2 _size = {406, 80};
    bool _enable = true;
    std::string _cueSheetAddress = "Sound/menu";
    std::string _cueName = "se_sys_menu_decide_01";
};

// Lasts as long as a window waits for an answer. It may outlive the window.
class [[nodiscard("the window waits only while this lives")]] WindowHold {
public:
    explicit WindowHold(WindowTransition& window);
    WindowHold(const WindowHold&) = delete;
    ~WindowHold();

private:
    Ref<WindowTransition> window_;
};

// How every window comes and goes: `Open` and `Close` begin, the animations "In" and "Out" play, and the
// first frame that finds them done ends it. The game's buttons and the back key are held meanwhile.
class WindowTransition : public Behaviour {
public:
    // Without one the window opens and closes at once.
    Ref<UISimpleAnimationPlayer> _animationPlayer;

    // One that is closing comes back.
    virtual void Open();
    virtual void Close();
    // Too early to be pressed.
    bool IsOpening() const { return _is_open || reads_; }
    bool IsClosing() const { return _is_close; }

    // While the server is asked for something, the window's buttons, its fields and the back key do nothing,
    // and a `Close` waits:
    //
    //     auto hold = HoldWhileAsking();
    //     auto answer = co_await ClientAPIManager::instance()->Ask(api);
    WindowHold HoldWhileAsking() { return WindowHold(*this); }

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
    // Windows report what came of them after it: the listener may open the window again.
    virtual void FinishClose();
    virtual bool IsFinishOpenAnimation() const { return !IsAnimated(); }
    virtual bool IsFinishCloseAnimation() const { return !IsAnimated(); }
    // Where a window registers, as its `_controllerData`, how the gamepad and keyboard drive it. Unless it
    // has a cursor of its own, a frame walks all its controls.
    virtual void OnController() {}
    // Anew, when other things are bound than before.
    void BindController();
    virtual void OffController() { RemoveControllerData(); }
    // With `removeOnly` nothing is driven until the next registration.
    void RemoveControllerData(bool removeOnly = false);
    void InitializeButton(const Ref<CustomButton>& button, const WindowButtonParameter& parameter);
    // For results, and for questions about money: whoever still strikes, or goes on pressing, doesn't mean
    // them. Nothing counts until he has paused for a moment, or for as long as anybody has patience.
    void LetRead();
    // Whether a `Close` begins now. One that comes while the window waits for an answer begins afterwards.
    bool BeginsToClose();
    bool IsAsking() const { return holds_ > 0; }
    void OnFrame() override;
    void OnDisable() override;
    void OnRemove() override { OffController(); }

    std::shared_ptr<ControllerData> _controllerData;

private:
    friend class WindowHold;
    void PlayAnimation(std::string_view state);
    bool IsAnimated() const;
    void AddHolds(int by);
    void LetUse(bool usable);

    Event<> _open_event, _close_event, _finish_open_event, _finish_close_event;
    bool _is_open = false;
    bool _is_close = false;
    bool _isPlayAnim = false;
    CustomButton::InputTurn moves_;
    CustomButton::InputTurn reads_;
    std::optional<PressPause> pause_;
    int holds_ = 0;
    bool closesAfterwards_ = false;
};

// What the player answers to a window's question, in the order of the standard pop-up's buttons.
enum class Choice { Cancel, Ok, Other };

// How a window comes and goes that shows only while it is open, and that the back key closes. It can ask the
// player something:
//
//     bool agreed = co_await popup->Ask() == Choice::Ok;
//     popup->Close();
class PopupTransition : public WindowTransition {
public:
    // Opens, and gives the player's choice. The window stays until it is closed, so that it can wait for the
    // server meanwhile; closed without a choice, it counts as cancelled. When it is removed, whoever waits
    // ends with it: there is nothing left to close, nor often to go on with.
    Task<Choice> Ask();
    void Open() override;
    void Close() override;

protected:
    void FinishClose() override;
    void OnRemove() override;
    virtual void OnBackKey() { Close(); }
    // Over whatever scenes show, now or later.
    virtual bool LiesOnTop() const { return false; }
    // For buttons: a tap while the window still opens does nothing.
    void ClickToClose() {
        if (!IsOpening()) Close();
    }
    void SetAnswer(const Ref<CustomButton>& button, Choice choice);
    void Answer(Choice choice) { choice_.SetResult(choice); }
    // Again after a screen that had the key for itself.
    void HearBackKey();

private:
    void PressBackKey();

    TaskSource<Choice> choice_;
    CustomButton::InputTurn asks_;
};

// The base of every window: what it is given, and how it comes and goes.
template <class InitData, class Transition = WindowTransition> class WindowBase : public Transition {
public:
    virtual void Initialize(const InitData& data) {}
};

// A text, or else the entry of a string table.
std::string TextOrEntry(const std::string& text, const std::string& tableName, const std::string& key);

}
