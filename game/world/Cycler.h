#pragma once

#include "engine/core/Event.h"

namespace solvane {

// Does something whenever so many seconds have passed, as long as it runs. Whoever has one steps it.
class Cycler {
public:
    explicit Cycler(float in_duration = 0, Callback<> in_finished_event = {})
        : _duration(in_duration), _finished_event(std::move(in_finished_event)) {}

    void Update(float in_delta_time);
    void Start();
    void Stop() { _active = false; }
    // From where it was stopped.
    void Continue();
    void Set(float in_duration, Callback<> in_finished_event);
    void SetStart(float in_duration, Callback<> in_finished_event);
    void SetTime(float in_time) { _time = in_time; }
    void SetDuration(float in_duration) { _duration = in_duration; }
    void SetFinishedEvent(Callback<> in_finished_event) { _finished_event = std::move(in_finished_event); }
    float GetDuration() const { return _duration; }
    bool IsActive() const { return _active; }
    void Release();

private:
    void Finish();

    bool _active = false;
    float _time = 0, _duration = 0;
    Callback<> _finished_event;
};

}
