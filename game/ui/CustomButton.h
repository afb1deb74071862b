#pragma once

#include "engine/ui/Controls.h"
#include "engine/ui/StateAnimation.h"
#include "game/input/ControllerBase.h"

namespace solvane {

// The game's button. Only one button can be held at a time, and after a click no button reacts until the next
// frame, so that a tap never does two things.
class CustomButton : public Button, public ControllerBase {
public:
    static constexpr float BUTTON_LONG_TAP_TIME = 1;

    // Whether buttons and the back key react. If several calls of LockInput and AllowInput are in effect, the
    // newest decides.
    static bool InputEnabled();
    // LockInput disables all buttons and the back key until its result is released or `holder` is destroyed.
    // Use it while something loads, moves or waits for the server and must not be disturbed.
    using InputLock = std::shared_ptr<const void>;
    [[nodiscard]] static InputLock LockInput(const Ref<Object>& holder);
    // AllowInput enables all buttons and the back key until its result is released or `asker` is destroyed.
    // Use AllowInput for a question that the player must answer while other code keeps input disabled.
    [[nodiscard]] static InputLock AllowInput(const Ref<Object>& asker);
    // False disables all buttons and the back key until a call with true. If that call is forgotten, the
    // player can't press anything any more.
    static void SetInputEnable(bool enabled);

    // Further graphics that are tinted with the button.
    std::vector<Ref<Graphic>> _subGraphics;
    bool _buttonAnimation = true;
    // By default the common animations of UIManager.
    SheetPtr _pressAnimation, _releaseAnimation;
    float _longTapTime = BUTTON_LONG_TAP_TIME;
    // The sound of a click. It isn't played if a click listener has already played a menu sound.
    std::string acbAssetAddress;
    // If empty, buttons on pages and in windows play the default click sound. Other buttons play no sound.
    std::string cueName;
    // Turns off the default click sound: for areas that don't look like buttons, and for buttons whose click
    // listener plays a sound only if the click does something.
    bool _isSilent = false;
    // Shown while the button has the focus of gamepad or keyboard.
    Ref<SceneObject> _cursorParent;

    void AddClickEvent(Callback<> listener) { clicked.Add(std::move(listener)); }
    void RemoveClickEvent(const Callback<>& listener) { clicked.Remove(listener); }
    void AddDownEvent(Callback<> listener) { _onDownEvent.Add(std::move(listener)); }
    void RemoveDownEvent(const Callback<>& listener) { _onDownEvent.Remove(listener); }
    void AddUpEvent(Callback<> listener) { _onUpEvent.Add(std::move(listener)); }
    void RemoveUpEvent(const Callback<>& listener) { _onUpEvent.Remove(listener); }
    // `listener` is called only if long taps are enabled. A long tap doesn't also count as a click.
    void AddLongTapEvent(Callback<> listener) { _onLongTapEvent.Add(std::move(listener)); }
    void RemoveLongTapEvent(const Callback<>& listener) { _onLongTapEvent.Remove(listener); }
    void AddSelectEvent(Callback<> listener) { _onSelectEvent.Add(std::move(listener)); }
    void RemoveSelectEvent(const Callback<>& listener) { _onSelectEvent.Remove(listener); }
    void AddDeselectEvent(Callback<> listener) { _onDeselectEvent.Add(std::move(listener)); }
    void RemoveDeselectEvent(const Callback<>& listener) { _onDeselectEvent.Remove(listener); }
    void RemoveAllEvent();
    void SetLongTapEnabled(bool enabled) { _enabledLongTap = enabled; }

    // Clicks this button. Called when the player presses it with the gamepad or keyboard.
    void ClickEventController();
    void SelectController() override { ClickEventController(); }
    SceneObject* cursor() const override { return _cursorParent.Get(); }
    using ControllerBase::CursorEnable;
    void CursorEnable() { CursorEnable(true); }
    void OffCursor() { CursorEnable(false); }
    void SetButtonReleaseAnimationLastFrame();
    bool IsActiveAndInteractable() const { return IsActive() && IsUsable(); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnSubmit() override { ClickEventController(); }

protected:
    void OnFrame() override;
    void OnDisable() override;
    void ShowTint(Color tint, float seconds) override;

private:
    void Fire();
    void SetHeld(bool held);
    class PressAnimation;
    PressAnimation* Animation();

    Event<> _onDownEvent, _onUpEvent, _onLongTapEvent, _onSelectEvent, _onDeselectEvent;
    bool _enabledLongTap = false;
    // Seconds since the press began; below 0 while the button isn't held.
    float _longTapTimer = -1;
    bool _longTapped = false;
    bool _click = false;
};

}
