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
// The dates in the master tables are in Japan's time. Converts such a date to the device's time zone.
DateTime ConvertJapanTimeToLocalTime(DateTime in_japan_time);
// Converts milliseconds since 1970 to Japan's time.
DateTime ConvertUnixTimeToTokyoDateTime(int64_t in_unix_time);
// Milliseconds since 1970, by the device's own clock.
int64_t GetUnixTime();
// The time at which a new day of the game begins, in the device's time zone. The text is on a 12-hour clock
// without AM and PM, such as "08:00" for 20:00.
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
// Returns the type of challenges (missions) that must be fetched from the server again: 0 for all types,
// std::nullopt for none. Also removes event challenges that are over.
std::optional<int> GetUpdateChallengeType();

}

}
