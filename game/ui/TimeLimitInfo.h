#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// How much time an offer has left, in its largest unit; then that it is over.
class TimeLimitInfo : public Behaviour {
public:
    static constexpr int InvalidYear = 2099;

    Ref<SceneObject> _time_limit_text;
    Ref<Label> _time_count_text;
    // May be missing.
    Ref<Label> _time_unit_text;

    // False for an offer without an end. Times in milliseconds since 1970; without the server's, the device's
    // clock counts.
    bool SetupTimer(int64_t in_end_time, int64_t in_server_time);
    // One listener at a time, heard once.
    void AddFinishedTimerEvent(Callback<> in_action) { _on_finished_timer_event = std::move(in_action); }
    void RemoveFinishedTimerEvent() { _on_finished_timer_event = {}; }
    bool IsTimeOver() const { return GetRemainingTime() <= 0; }
    int64_t GetRemainingTime() const;

protected:
    void OnFrame() override;
    virtual void UpdateTimerText(int64_t milliseconds);
    void SetTimeLimit(const std::string& in_count, const std::string& in_unit);

private:
    void SetTimeOver();

    Callback<> _on_finished_timer_event;
    int64_t _end_time = 0;
    int64_t _server_time = 0;
    double _start_time = 0;
    int64_t _shown_seconds = -1;
    bool _is_running = false;
};

// The remaining time in the list of daily quests.
class TimeRemainingView final : public Behaviour {
public:
    Ref<Label> _label;
    bool _autoUpdate = true;
    // With days, hours, minutes and seconds.
    bool _showAll = false;

    void Setup(int64_t inEndTime, int64_t inCurrentTime);

protected:
    void OnFrame() override;

private:
    void Refresh(int64_t seconds);
    double _startTime = 0;
    int64_t _timeRemaining = 0;
    int64_t _shownSeconds = -1;
    bool _updateEnabled = false;
};

// The server's clock, going on from the time that it told last.
class TimerInfo {
public:
    void SetTimer(int64_t inTimeStamp);
    void TimerUpdate();
    int64_t currentUnixTime() const { return _setTimeData; }

private:
    int64_t _setTimeData = 0;
    int64_t _nowTime = 0;
    double _startTime = 0;
    bool _isUpdate = false;
};

}
