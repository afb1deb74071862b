/*
 * Drives two countdowns and a running clock. Each of them notes UpTime when it is set and later
 * adds the seconds passed since, times 1000, to times in milliseconds, so the system clock isn't
 * read again after the start. The countdowns rewrite their texts only when the whole second
 * changes.
 */
#include "game/ui/TimeLimitInfo.h"

#include "engine/device/UpTime.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/platform/TimeUtility.h"

namespace solvane {

static std::string TimeText(const std::string& table, const std::string& key, TextArguments arguments = {}) {
    return LocalizeManager::instance()->GetLocalizedString(table, key, std::move(arguments));
}

bool TimeLimitInfo::SetupTimer(int64_t in_end_time, int64_t in_server_time) {
    _end_time = in_end_time;
    // Without a positive server time, the current Unix time is the starting point.
    _server_time = in_server_time > 0 ? in_server_time : SystemUtility::GetUnixTime();
    _start_time = UpTime();
    // No remaining time gives -1, so the first OnFrame is sure to write the text.
    _shown_seconds = -1;
    // An end in InvalidYear or later means that there is no limit. The timer then doesn't run and
    // the texts stay untouched.
    _is_running = JapanTime(in_end_time).Year() < InvalidYear;
    if (!_is_running) return false;
    if (_time_limit_text) _time_limit_text->SetActive(true);
    // Shows the time without waiting for a frame. If the end has already passed, the finish event
    // runs inside this call, so it must be set beforehand; the result is still true.
    OnFrame();
    return true;
}

int64_t TimeLimitInfo::GetRemainingTime() const {
    return _end_time - _server_time - int64_t((UpTime() - _start_time) * 1000);
}

void TimeLimitInfo::OnFrame() {
    if (!_is_running) return;
    int64_t left = GetRemainingTime();
    if (left <= 0) return SetTimeOver();
    if (std::exchange(_shown_seconds, left / 1000) != left / 1000) UpdateTimerText(left);
}

void TimeLimitInfo::UpdateTimerText(int64_t milliseconds) {
    int64_t seconds = milliseconds / 1000, minutes = seconds / 60, hours = minutes / 60;
    // Takes the largest unit that fits and rounds down: 90 minutes become 1 hour. Seconds are
    // rounded up instead, so 500 ms show as 1 and the count never reads 0 while time is left.
    auto [count, key] = hours >= 24     ? std::pair(hours / 24, "TIMELIMIT_DAY")
                        : minutes >= 60 ? std::pair(hours, "TIMELIMIT_HOUR")
                        : seconds >= 60 ? std::pair(minutes, "TIMELIMIT_MINUTE")
                                        : std::pair(seconds + 1, "TIMELIMIT_SECOND");
    SetTimeLimit(std::to_string(count), TimeText("Menu", key));
}

void TimeLimitInfo::SetTimeLimit(const std::string& in_count, const std::string& in_unit) {
    _time_count_text->text = in_count;
    if (_time_unit_text) _time_unit_text->text = in_unit;
}

void TimeLimitInfo::SetTimeOver() {
    _is_running = false;
    if (_time_limit_text) _time_limit_text->SetActive(false);
    SetTimeLimit(TimeText("Menu", "TIMELIMIT_FINISHED"), "");
    // The event is taken out before it is called. It therefore runs once, and may itself set a new
    // event or start the timer again.
    std::exchange(_on_finished_timer_event, {})();
}

void TimeRemainingView::Setup(int64_t inEndTime, int64_t inCurrentTime) {
    _timeRemaining = inEndTime - inCurrentTime;
    _startTime = UpTime();
    _updateEnabled = true;
    _shownSeconds = _timeRemaining / 1000;
    Refresh(_shownSeconds);
}

void TimeRemainingView::OnFrame() {
    if (!_autoUpdate || !_updateEnabled) return;
    int64_t seconds = (_timeRemaining - int64_t((UpTime() - _startTime) * 1000)) / 1000;
    if (std::exchange(_shownSeconds, seconds) != seconds) Refresh(seconds);
}

void TimeRemainingView::Refresh(int64_t seconds) {
    seconds = std::max<int64_t>(seconds, 0);
    // At zero the updates stop until the next Setup. An end time in the past is shown as zero.
    _updateEnabled = seconds > 0;
    // 93,784 seconds give 1 day, 2 hours and 3 minutes, with 4 seconds left over.
    int64_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    if (_showAll) {
        _label->text = TimeText("DailyQuestMenu", "DAILY_QUEST_UNTIL_END");
        if (days > 0) _label->text += TimeText("DailyQuestMenu", "DAILY_QUEST_REMAIN_DAY", {days});
        _label->text += TimeText("DailyQuestMenu", "DAILY_QUEST_REMAIN_TIME", {hours, minutes, seconds % 60});
        return;
    }
    // Shows just the largest unit that isn't zero, so the same example reads 1 day.
    _label->text = days > 0      ? fmt::format("あと{}日", days)
                   : hours > 0   ? fmt::format("あと{}時間", hours)
                   : minutes > 0 ? fmt::format("あと{}分", minutes)
                                 : fmt::format("あと{}秒", seconds);
}

void TimerInfo::SetTimer(int64_t inTimeStamp) {
    _setTimeData = _nowTime = inTimeStamp;
    _startTime = UpTime();
    _isUpdate = true;
}

void TimerInfo::TimerUpdate() {
    // Computed from the fixed _nowTime rather than from the last result, so rounding errors don't
    // add up over the frames.
    if (_isUpdate) _setTimeData = _nowTime + int64_t((UpTime() - _startTime) * 1000);
}

}
