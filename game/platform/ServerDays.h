#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

// Times and what changes with the day.
namespace SystemUtility {

inline DateTime ConvertUnixTimeToDateTime(int64_t milliseconds) {
    return DateTime::FromUnixMilliseconds(milliseconds);
}
// Of the place where the device is.
DateTime ConvertLocalTime(DateTime in_utc_date_time);
DateTime ConvertUnixTimeToLocalTime(int64_t in_unix_time);
// A date of the master tables, as players read it.
DateTime ConvertJapanTimeToLocalTime(DateTime in_japan_time);
DateTime ConvertUnixTimeToTokyoDateTime(int64_t in_unix_time);
// The device's own clock.
int64_t GetUnixTime();
// When a new day begins, on the device's clock.
std::string GetResetTimeString();
// Counts the days that begin at `GameDefine::RESET_TIME`.
int64_t GameDay(int64_t time);
// When the daily missions of that time end.
int64_t EndOfMissionDay(int64_t time);
// When points, login bonuses and the like of the next day come.
int64_t EndOfDay(int64_t time);
// Forgets what happens once a day.
void UpdateGameDataByDateUpdate();
// The kind of missions that must be fetched again (0 for all kinds), if any; forgets event missions that
// are over.
std::optional<int> GetUpdateChallengeType();

}

}
