#pragma once

#include "engine/core/Event.h"

namespace solvane {

// Makes presses and repeats of a direction that is held.
class KeyRepeatController {
public:
    static constexpr float kRepeatDelay = 0.5f;
    static constexpr float kRepeatDelay2 = 0.033f;
    static constexpr float kRepeatRate = 0.1f;

    // Held when the value is at the threshold or beyond it, on its side of 0.
    KeyRepeatController(Callback<> action, float threshold)
        : _excuteAction(std::move(action)), _threshold(threshold) {}

    bool hold() const { return _hold; }
    void UpdateHold(float value);
    // Repeats in steps, or as good as continuously.
    void Update(float deltaTime) { Repeat(deltaTime, kRepeatRate); }
    void Update2(float deltaTime) { Repeat(deltaTime, kRepeatDelay2); }
    void Excute() { _excuteAction(); }

private:
    void Repeat(float deltaTime, float interval);

    Callback<> _excuteAction;
    float _threshold;
    float _timer = 0;
    bool _hold = false;
};

// Turns the sticks of one taking of charge into the presses and repeats that a screen has asked for.
class UICommonActions {
public:
    // What a screen does on each common input.
    struct Callbacks {
        Callback<> _pushDecideButtonAction, _pushCancelButtonAction;
        Callback<> _pushChangeTabLeftButtonAction, _pushChangeTabRightButtonAction;
        Callback<> _pushFilterButtonAction, _pushSortButtonAction, _pushSortAscAndDesButtonAction;
        Callback<> _pushOptionButtonAction, _pushNorthButtonAction, _pushWestButtonAction;
        Callback<> _leftStickPressAction, _rightStickPressAction;
        // Once a press, and in steps while held.
        Callback<> _moveUpAction, _moveDownAction, _moveLeftAction, _moveRightAction;
        // The same, but nearly every frame while held.
        Callback<> _moveUpdateUpAction, _moveUpdateDownAction, _moveUpdateLeftAction, _moveUpdateRightAction;
        Callback<> _moveRightStickUpAction, _moveRightStickDownAction, _moveRightStickLeftAction,
            _moveRightStickRightAction;
        // Every value of the sticks, also the last 0.
        Callback<float> _moveXAction, _moveYAction, _cameraMoveXAction, _cameraMoveYAction;
    };

    explicit UICommonActions(std::shared_ptr<Callbacks> inCallbacks);

    void MoveX(float inValue) { Feed(_moveXControllers, inValue, _callbacks->_moveXAction); }
    void MoveY(float inValue) { Feed(_moveYControllers, inValue, _callbacks->_moveYAction); }
    void CameraMoveX(float inValue) { Feed(_cameraXControllers, inValue, _callbacks->_cameraMoveXAction); }
    void CameraMoveY(float inValue) { Feed(_cameraYControllers, inValue, _callbacks->_cameraMoveYAction); }
    // Once a frame.
    void MoveUpdate(float inDeltaTime);
    const Callbacks& callbacks() const { return *_callbacks; }

private:
    using Controllers = std::vector<KeyRepeatController>;
    static void Feed(Controllers& controllers, float value, const Callback<float>& listener);

    std::shared_ptr<Callbacks> _callbacks;
    // In steps: the negative direction and the positive one; then the two that repeat continuously.
    Controllers _moveXControllers, _moveYControllers, _cameraXControllers, _cameraYControllers;
};

}
