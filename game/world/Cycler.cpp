/*
 * Adds up frame times while active and, once the sum reaches the duration, runs the callback and
 * begins again from 0.
 */
#include "game/world/Cycler.h"

namespace solvane {

void Cycler::Update(float in_delta_time) {
    if (!_active) return;
    _time += in_delta_time;
    if (_time >= _duration) Finish();
}

void Cycler::Finish() {
    // Call a copy, as the callback may replace `_finished_event`.
    const Callback<> finished = _finished_event;
    finished();
    // The excess is dropped: with a duration of 1 and a time of 1.25, the next round starts at 0,
    // not 0.25.
    _time = 0;
}

void Cycler::Start() {
    _time = 0;
    _active = true;
}

void Cycler::Continue() {
    if (_time >= _duration) Finish();
    _active = true;
}

void Cycler::Set(float in_duration, Callback<> in_finished_event) {
    _duration = in_duration;
    _finished_event = std::move(in_finished_event);
}

void Cycler::SetStart(float in_duration, Callback<> in_finished_event) {
    Set(in_duration, std::move(in_finished_event));
    Start();
}

void Cycler::Release() {
    _finished_event = nullptr;
    Stop();
}

}
