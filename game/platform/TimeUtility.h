#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

// Converts times, calculates when the game's days begin and end, and resets flags of things that happen once
// a day.
namespace SystemUtility {

inline DateTime ConvertUnixTimeToDateTime(int64_t milliseconds) {
    return DateTime::FromUnixMilliseconds(milliseconds);
}
// Converts to the time zone of the device.
DateTime ConvertLocalTime(DateTime in_utc_date_time);
DateTime ConvertUnixTimeToLocalTime(int64_t in_unix_time);
// For dates of the master tables, which are given in Japan's time.
DateTime ConvertJapanTimeToLocalTime(DateTime in_japan_time);
DateTime ConvertUnixTimeToTokyoDateTime(int64_t in_unix_time);
// Milliseconds since 1970, by the device's own clock.
int64_t GetUnixTime();
// When a new day of the game begins, in the device's time zone and on a 12-hour clock, such as "04:00".
std::string GetResetTimeString();
// Counts the game's days: returns the number of the day that contains `time`. Days begin at
// `GameDefine::RESET_TIME`.
int64_t GameDay(int64_t time);
// The end of the daily missions that are current at `time`.
int64_t EndOfMissionDay(int64_t time);
// The end of the game's day that contains `time`. The next login bonus, daily points and the like are
// available from then on.
int64_t EndOfDay(int64_t time);
// Resets the flags of things that happen once a day.
void UpdateGameDataByDateUpdate();
// Returns which kind of missions must be fetched from the server again, if any; 0 means all kinds. Also
// removes event missions that are over.
std::optional<int> GetUpdateChallengeType();

}

}
