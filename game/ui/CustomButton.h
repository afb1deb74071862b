#pragma once

#include "engine/ui/Controls.h"
#include "engine/ui/StateAnimation.h"
#include "game/input/ControllerBase.h"

namespace solvane {

// The game's button. Only one is held at a time, and a click closes them all until the next frame, so that a
// tap never does two things.
class CustomButton : public Button, public ControllerBase {
public:
    static constexpr float BUTTON_LONG_TAP_TIME = 1;

    // Whether anything counts that is pressed, the back key included. Of those below who are still there,
    // whoever came last decides.
    static bool InputEnabled();
    // Nothing does until this has been given back, or its holder has gone: for as long as something loads,
    // moves or is asked of the server that must not be disturbed.
    using InputTurn = std::shared_ptr<const void>;
    [[nodiscard]] static InputTurn HoldInput(const Ref<Object>& holder);
    // What the player is asked can be answered, also when whoever holds the buttons waits for that.
    [[nodiscard]] static InputTurn LetAnswer(const Ref<Object>& asker);
    // A hold that is given back by another call. Who forgets that leaves a dead screen.
    static void SetInputEnable(bool enabled);

    // Tinted with the button.
    std::vector<Ref<Graphic>> _subGraphics;
    bool _buttonAnimation = true;
    // The common ones when they are not set.
    SheetRef _pressAnimation, _releaseAnimation;
    float _longTapTime = BUTTON_LONG_TAP_TIME;
    // What a click sounds like, unless what it does plays one of the menu's sounds. Without both, buttons on
    // pages and in windows have the common one, and others none.
    std::string acbAssetAddress;
    std::string cueName;
    // For what doesn't look like a button, or tells by itself whether it does anything.
    bool _isSilent = false;
    // Shown while the gamepad or keyboard is on the button.
    Ref<SceneObject> _cursorParent;

    void AddClickEvent(Callback<> listener) { clicked.Add(std::move(listener)); }
    void RemoveClickEvent(const Callback<>& listener) { clicked.Remove(listener); }
    void AddDownEvent(Callback<> listener) { _onDownEvent.Add(std::move(listener)); }
    void RemoveDownEvent(const Callback<>& listener) { _onDownEvent.Remove(listener); }
    void AddUpEvent(Callback<> listener) { _onUpEvent.Add(std::move(listener)); }
    void RemoveUpEvent(const Callback<>& listener) { _onUpEvent.Remove(listener); }
    // Heard only when the long tap is enabled; a press that long is no click.
    void AddLongTapEvent(Callback<> listener) { _onLongTapEvent.Add(std::move(listener)); }
    void RemoveLongTapEvent(const Callback<>& listener) { _onLongTapEvent.Remove(listener); }
    void AddSelectEvent(Callback<> listener) { _onSelectEvent.Add(std::move(listener)); }
    void RemoveSelectEvent(const Callback<>& listener) { _onSelectEvent.Remove(listener); }
    void AddDeselectEvent(Callback<> listener) { _onDeselectEvent.Add(std::move(listener)); }
    void RemoveDeselectEvent(const Callback<>& listener) { _onDeselectEvent.Remove(listener); }
    void RemoveAllEvent();
    void SetLongTapEnabled(bool enabled) { _enabledLongTap = enabled; }

    // A click that comes from the gamepad or keyboard.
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
    // Ends the press, whichever pointer holds the button.
    void LetGo(const PointerEvent& event);
    void OnSelect() override;
    void OnDeselect() override;
    void OnSubmit() override { ClickEventController(); }

protected:
    void OnFrame() override;
    void OnDisable() override;
    void ShowState(State state, bool atOnce) override;

private:
    void Fire();
    void SetHeld(bool held);
    class PressAnimation;
    PressAnimation* Animation();

    Event<> _onDownEvent, _onUpEvent, _onLongTapEvent, _onSelectEvent, _onDeselectEvent;
    bool _enabledLongTap = false;
    // Below 0 while nothing is held.
    float _longTapTimer = -1;
    bool _longTapped = false;
    bool _click = false;
};

}
