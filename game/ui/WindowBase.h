#pragma once

#include "engine/core/Event.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class ControllerData;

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

// How every window comes and goes: `Open` and `Close` begin, the animations "In" and "Out" play, and the
// first frame that finds them done ends it. The game's buttons are off meanwhile.
class WindowTransition : public Behaviour {
public:
    // Without one the window opens and closes at once.
    Ref<UISimpleAnimationPlayer> _animationPlayer;

    virtual void Open();
    virtual void Close();
    bool IsOpening() const { return _is_open; }
    bool IsClosing() const { return _is_close; }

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
    virtual bool IsFinishOpenAnimation() const { return !_isPlayAnim; }
    virtual bool IsFinishCloseAnimation() const { return !_isPlayAnim; }
    // Where a window registers, as its `_controllerData`, how the gamepad and keyboard drive it.
    virtual void OnController() {}
    virtual void OffController() { RemoveControllerData(); }
    // With `removeOnly` nothing is driven until the next registration.
    void RemoveControllerData(bool removeOnly = false);
    void InitializeButton(const Ref<CustomButton>& button, const WindowButtonParameter& parameter);
    void OnFrame() override;
    void OnDisable() override {
        // Nobody sees the animation end that switches the buttons on again.
        if (_is_open || _is_close) CustomButton::SetInputEnable(true);
    }
    void OnRemove() override { OffController(); }

    std::shared_ptr<ControllerData> _controllerData;

private:
    void PlayAnimation(std::string_view state);

    Event<> _open_event, _close_event, _finish_open_event, _finish_close_event;
    bool _is_open = false;
    bool _is_close = false;
    bool _isPlayAnim = false;
};

template <class T> class WindowBase : public WindowTransition {
public:
    virtual void Initialize(const T& data) {}
};

// A text, or else the entry of a string table.
std::string TextOrEntry(const std::string& text, const std::string& tableName, const std::string& key);

}
