/*
 * Turns stick values into actions that run on a push and repeat while the stick stays pushed. A
 * new axis value goes through Feed, which updates the hold state of that axis's controllers and
 * then calls the listener for plain values. MoveUpdate counts down the timers from that state, so
 * a held stick repeats without new input.
 */
#include "game/input/UICommonActions.h"

namespace solvane {

// Acts on the change from released to pressed, so further values from a stick already held don't
// run the action again. With a threshold of -0.5, a value of -0.6 counts as pressed.
void KeyRepeatController::UpdateHold(float value) {
    bool pressed = _threshold < 0 ? value <= _threshold : value >= _threshold;
    if (pressed == std::exchange(_hold, pressed) || !pressed) return;
    _timer = kRepeatDelay;
    Excute();
}

// The first repeat comes 0.5 seconds after the push, as UpdateHold sets the timer. A long frame
// runs the action once, and missed repeats aren't made up.
void KeyRepeatController::Repeat(float deltaTime, float interval) {
    if (!_hold || (_timer -= deltaTime) > 0) return;
    _timer = interval;
    Excute();
}

UICommonActions::UICommonActions(std::shared_ptr<Callbacks> inCallbacks)
    : _callbacks(std::move(inCallbacks)) {
    // Look up the callbacks only when an input arrives, as the screen may bind its actions at any time.
    auto add = [this](Controllers& controllers, float threshold, Callback<> Callbacks::* slot) {
        controllers.emplace_back([callbacks = _callbacks, slot] { ((*callbacks).*slot)(); }, threshold);
    };
    constexpr float threshold = 0.5f;
    // MoveUpdate picks the rate by position, so the two slow actions of an axis must be added
    // before its fast ones.
    add(_moveXControllers, -threshold, &Callbacks::_moveLeftAction);
    add(_moveXControllers, threshold, &Callbacks::_moveRightAction);
    add(_moveXControllers, -threshold, &Callbacks::_moveUpdateLeftAction);
    add(_moveXControllers, threshold, &Callbacks::_moveUpdateRightAction);
    add(_moveYControllers, threshold, &Callbacks::_moveUpAction);
    add(_moveYControllers, -threshold, &Callbacks::_moveDownAction);
    add(_moveYControllers, threshold, &Callbacks::_moveUpdateUpAction);
    add(_moveYControllers, -threshold, &Callbacks::_moveUpdateDownAction);
    add(_cameraXControllers, -threshold, &Callbacks::_moveRightStickLeftAction);
    add(_cameraXControllers, threshold, &Callbacks::_moveRightStickRightAction);
    add(_cameraYControllers, threshold, &Callbacks::_moveRightStickUpAction);
    add(_cameraYControllers, -threshold, &Callbacks::_moveRightStickDownAction);
}

void UICommonActions::Feed(Controllers& controllers, float value, const Callback<float>& listener) {
    for (KeyRepeatController& controller : controllers)
        controller.UpdateHold(value);
    listener(value);
}

void UICommonActions::MoveUpdate(float inDeltaTime) {
    for (Controllers* controllers :
         {&_moveYControllers, &_moveXControllers, &_cameraYControllers, &_cameraXControllers})
        for (size_t i = 0; i < controllers->size(); ++i)
            i < 2 ? (*controllers)[i].Update(inDeltaTime) : (*controllers)[i].Update2(inDeltaTime);
}

}
