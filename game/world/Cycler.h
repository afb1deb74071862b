#pragma once

#include "engine/core/Event.h"

namespace solvane {

// A timer that calls back each time its duration has passed, until it is stopped. The owner calls Update.
class Cycler {
public:
    explicit Cycler(float in_duration = 0, Callback<> in_finished_event = {})
        : _duration(in_duration), _finished_event(std::move(in_finished_event)) {}

    void Update(float in_delta_time);
    void Start();
    void Stop() { _active = false; }
    // Resumes from the time at which the timer was stopped.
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
