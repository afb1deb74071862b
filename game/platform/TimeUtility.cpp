/*
 * Converts times between zones, finds the limits of the game's days, and decides which missions
 * are out of date. Times are in milliseconds since 1970. Missions and the rest of the game change
 * days at different hours, so each has its own calculation. The check for missions compares the
 * time of the held data with the current game time and also cleans up the held event missions.
 */
#include "game/platform/TimeUtility.h"

#include "engine/core/WallClock.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/GameDefine.h"

#include <ctime>

namespace solvane {

// Daily missions change at 03:00 UTC.
static constexpr int64_t hour = 60 * 60 * 1000, missionReset = 3 * hour;
// Shifts the time so that the mission day begins at midnight: 02:59 UTC still belongs to the day
// before.
static int MissionDay(int64_t time) {
    return SystemUtility::ConvertUnixTimeToDateTime(time - missionReset).Day();
}

// Uses only the hour of RESET_TIME. If that were 20, hour 43 since 1970 would be in day 0 and hour
// 44 in day 1.
int64_t SystemUtility::GameDay(int64_t time) {
    return (time - GameDefine::RESET_TIME.Hour() * hour) / (24 * hour);
}

// Returns the next such time after `time`, never `time` itself. In hours, with `time_of_day` 3,
// both 27 and 30 give 51.
static int64_t NextTimeAt(int64_t time_of_day, int64_t time) {
    constexpr int64_t day = 24 * hour;
    return ((time - time_of_day) / day + 1) * day + time_of_day;
}

int64_t SystemUtility::EndOfMissionDay(int64_t time) { return NextTimeAt(missionReset, time); }
int64_t SystemUtility::EndOfDay(int64_t time) {
    return NextTimeAt(GameDefine::RESET_TIME.Hour() * hour, time);
}

DateTime SystemUtility::ConvertLocalTime(DateTime in_utc_date_time) {
    int64_t milliseconds = in_utc_date_time.UnixMilliseconds();
    // Rounds down before 1970 too, where plain division would round up: -1500 gives -2, not -1.
    auto seconds = time_t(milliseconds / 1000 - (milliseconds % 1000 < 0));
    tm local{};
    localtime_r(&seconds, &local);
    // Shifts the time itself so that its hours and minutes read as local time. The result no
    // longer stands for the same instant and mustn't be converted again.
    return DateTime::FromUnixMilliseconds(milliseconds + local.tm_gmtoff * 1000);
}

DateTime SystemUtility::ConvertUnixTimeToLocalTime(int64_t in_unix_time) {
    return ConvertLocalTime(ConvertUnixTimeToDateTime(in_unix_time));
}

DateTime SystemUtility::ConvertJapanTimeToLocalTime(DateTime in_japan_time) {
    return ConvertUnixTimeToLocalTime(FromJapanTime(in_japan_time));
}

DateTime SystemUtility::ConvertUnixTimeToTokyoDateTime(int64_t in_unix_time) {
    return JapanTime(in_unix_time);
}

int64_t SystemUtility::GetUnixTime() { return engine::WallClock() / 1000; }

std::string SystemUtility::GetResetTimeString() {
    DateTime reset = ConvertLocalTime(GameDefine::RESET_TIME);
    // Maps hour 0 to 12 and hour 13 to 1.
    return fmt::format("{:02}:{:02}", (reset.Hour() + 11) % 12 + 1, reset.Minute());
}

void SystemUtility::UpdateGameDataByDateUpdate() {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    system.is_view_info = false;
    system.daily_create_ticket = false;
}

std::optional<int> SystemUtility::GetUpdateChallengeType() {
    enum { All, Daily, Main, Event };
    SystemParameters& system = *GameDataAccessor::instance()->system;
    ChallengeParameter& held = system.challenge_parameter;
    if (held.timestamp == 0) return All;
    int64_t now = system.GetNowTime();
    bool newDay = MissionDay(now) != MissionDay(held.timestamp), newEvent = false;
    for (const ChallengeGroupMasterData& group : MasterDataAccessor::instance()->GetChallengeGroupMaster()) {
        if (group.challengeType != Event) continue;
        // The closing time itself no longer belongs to the event.
        if (now < group.GetOpenDateEpoch() || now >= group.GetCloseDateEpoch())
            held.eventChallengeList.erase(group.challengeGroupId);
        else if (!held.eventChallengeList.contains(group.challengeGroupId)) {
            // One open event that isn't held settles the answer, so the search ends here.
            newEvent = true;
            break;
        }
    }
    // Only one type can be returned, so a new day together with a new event asks for all types.
    if (newDay) return newEvent ? All : Daily;
    return newEvent ? std::optional<int>(Event) : std::nullopt;
}

}
