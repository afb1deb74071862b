/*
 * Plays blinks on a face's blend shapes as a small state machine. `_onUpdteBlink` points to the
 * current phase, and OnFrame or ManualUpdate advances it, depending on the automatic flag.
 * WaitInterval leads to Blink, which returns to Reset or goes through WaitConsecutive to a second
 * Blink. Reset needs both data and renderer to start the first phase, so call Initialize, then
 * SetFaceMeshRenderer, then StartBlink.
 */
#include "game/world/AutoBlink.h"

#include "engine/core/Random.h"

namespace solvane {

void AutoBlink::SetFaceMeshRenderer(Ref<BlendShapes> inRenderer) {
    if (_renderer == inRenderer) return;
    _renderer = std::move(inRenderer);
    _blinkTime = 0;
    _blinkShapes.clear();
    if (!_data) return;
    for (auto& [name, curve] : _data->autoBlinkCurveDatas) {
        _blinkShapes.push_back({_renderer ? _renderer->BlendShapeIndex(name) : -1, curve});
        // The longest curve sets the length of the whole blink: lengths of 0.2 and 0.3 give 0.3.
        _blinkTime = std::max(_blinkTime, curve.Length());
    }
}

void AutoBlink::StartBlink() {
    if (!std::exchange(_start, true)) Reset();
}

void AutoBlink::SetAutoBlinkEnabled(bool inEnabled) {
    if (_autoBlinkEnabled == inEnabled) return;
    _autoBlinkEnabled = inEnabled;
    SetEnabled(inEnabled);
    Reset();
}

void AutoBlink::SetBlinkEnabled(bool inEnabled) {
    if (_blinkEnabled == inEnabled) return;
    _blinkEnabled = inEnabled;
    // Reset also zeroes the weights, so switching off in mid-blink doesn't leave the eyes half
    // closed.
    Reset();
}

void AutoBlink::OnFrame() {
    if (_blinkEnabled && _autoBlinkEnabled && _onUpdteBlink)
        (this->*_onUpdteBlink)(Time::Delta() * timeScale);
}

void AutoBlink::ManualUpdate(float inDeltaTime) {
    if (_blinkEnabled && !_autoBlinkEnabled && _onUpdteBlink) (this->*_onUpdteBlink)(inDeltaTime);
}

void AutoBlink::Reset() {
    if (!_data || !_renderer) return;
    for (const BlinkShape& shape : _blinkShapes)
        if (shape.index >= 0) _renderer->SetBlendShapeWeight(shape.index, 0);
    _blinkIntervalTime = Random::Range(_data->intervalMin, _data->intervalMax);
    // After the second blink of a pair there is no draw, and the next blink is single.
    if (std::exchange(_isLastConsecutive, false))
        _consecutive = false;
    else if (_data->consecutiveRatio > Random::Range(0.0f, 1.0f))
        _consecutive = true;
    StartPhase(&AutoBlink::WaitInterval);
}

void AutoBlink::StartPhase(void (AutoBlink::*inPhase)(float)) {
    _timer = 0;
    _onUpdteBlink = inPhase;
}

void AutoBlink::WaitInterval(float seconds) {
    _timer += seconds;
    if (_timer >= _blinkIntervalTime) StartPhase(&AutoBlink::Blink);
}

void AutoBlink::Blink(float seconds) {
    // The clamp makes the last step sample the curves exactly at the end, whatever the frame time.
    // A curve value of 0.5 becomes a weight of 50.
    _timer = std::min(_timer + seconds, _blinkTime);
    for (const BlinkShape& shape : _blinkShapes)
        if (shape.index >= 0 && _renderer)
            _renderer->SetBlendShapeWeight(shape.index, shape.animationCurve.At(_timer) * 100);
    if (_timer < _blinkTime) return;
    if (std::exchange(_consecutive, false)) {
        _isLastConsecutive = true;
        StartPhase(&AutoBlink::WaitConsecutive);
    } else {
        Reset();
    }
}

void AutoBlink::WaitConsecutive(float seconds) {
    _timer += seconds;
    if (_timer >= _data->consecutiveInterval) StartPhase(&AutoBlink::Blink);
}

}
