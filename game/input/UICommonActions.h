#pragma once

#include "engine/core/Event.h"

namespace solvane {

// Runs an action when a stick is pushed in one direction, and repeatedly while the stick is held there.
class KeyRepeatController {
public:
    static constexpr float kRepeatDelay = 0.5f;
    static constexpr float kRepeatDelay2 = 0.033f;
    static constexpr float kRepeatRate = 0.1f;

    // The action runs while the stick's value is at least `threshold`, or at most `threshold` if that is
    // negative.
    KeyRepeatController(Callback<> action, float threshold)
        : _excuteAction(std::move(action)), _threshold(threshold) {}

    bool hold() const { return _hold; }
    void UpdateHold(float value);
    // While the stick is held, Update repeats the action ten times a second, and Update2 about 30 times.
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

// Runs the actions that a screen has bound to the sticks, when a stick's value changes or a stick is held.
class UICommonActions {
public:
    // The actions that a screen has bound to the inputs of the map "UICommon".
    struct Callbacks {
        Callback<> _pushDecideButtonAction, _pushCancelButtonAction;
        Callback<> _pushChangeTabLeftButtonAction, _pushChangeTabRightButtonAction;
        Callback<> _pushFilterButtonAction, _pushSortButtonAction, _pushSortAscAndDesButtonAction;
        Callback<> _pushOptionButtonAction, _pushNorthButtonAction, _pushWestButtonAction;
        Callback<> _leftStickPressAction, _rightStickPressAction;
        // Run ten times a second while the left stick or an arrow key is held in this direction.
        Callback<> _moveUpAction, _moveDownAction, _moveLeftAction, _moveRightAction;
        // Like the four actions above, but run about 30 times a second.
        Callback<> _moveUpdateUpAction, _moveUpdateDownAction, _moveUpdateLeftAction, _moveUpdateRightAction;
        // Run ten times a second while the right stick is held in this direction.
        Callback<> _moveRightStickUpAction, _moveRightStickDownAction, _moveRightStickLeftAction,
            _moveRightStickRightAction;
        // Called with every value of the sticks, including the 0 when a stick is released.
        Callback<float> _moveXAction, _moveYAction, _cameraMoveXAction, _cameraMoveYAction;
    };

    explicit UICommonActions(std::shared_ptr<Callbacks> inCallbacks);

    void MoveX(float inValue) { Feed(_moveXControllers, inValue, _callbacks->_moveXAction); }
    void MoveY(float inValue) { Feed(_moveYControllers, inValue, _callbacks->_moveYAction); }
    void CameraMoveX(float inValue) { Feed(_cameraXControllers, inValue, _callbacks->_cameraMoveXAction); }
    void CameraMoveY(float inValue) { Feed(_cameraYControllers, inValue, _callbacks->_cameraMoveYAction); }
    // Call this once a frame.
    void MoveUpdate(float inDeltaTime);
    const Callbacks& callbacks() const { return *_callbacks; }

private:
    using Controllers = std::vector<KeyRepeatController>;
    static void Feed(Controllers& controllers, float value, const Callback<float>& listener);

    std::shared_ptr<Callbacks> _callbacks;
    // Each list contains the controllers for one axis of a stick. The first two controllers of a list repeat
    // their actions ten times a second. _moveXControllers and _moveYControllers contain two more, which run
    // the _moveUpdate… actions about 30 times a second.
    Controllers _moveXControllers, _moveYControllers, _cameraXControllers, _cameraYControllers;
};

}
