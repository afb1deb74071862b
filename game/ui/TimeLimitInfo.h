#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// Shows how much time an offer has left, in days, hours, minutes or seconds, and finally that the offer has
// ended.
class TimeLimitInfo : public Behaviour {
public:
    static constexpr int InvalidYear = 2099;

    Ref<SceneObject> _time_limit_text;
    Ref<Label> _time_count_text;
    // May be null.
    Ref<Label> _time_unit_text;

    // Returns false for an offer without an end. Times are in milliseconds since 1970. If `in_server_time` is
    // 0, the device's clock is used.
    bool SetupTimer(int64_t in_end_time, int64_t in_server_time);
    // Despite its name, replaces the previous listener. The listener is called only once.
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

// Shows the remaining time in the list of daily quests.
class TimeRemainingView final : public Behaviour {
public:
    Ref<Label> _label;
    bool _autoUpdate = true;
    // Shows days, hours, minutes and seconds, and not only the largest of them.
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

// A clock that is set to the server's time, and continues from there.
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
