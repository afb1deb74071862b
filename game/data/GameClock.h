#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

// The server's present time, in milliseconds since 1970.
int64_t GameNowMilliseconds();
// Stops the clock at this time, for tests. Without a value, the clock runs again.
void SetFixedGameTime(std::optional<int64_t> milliseconds);

// Converts to Japanese time, in which the master tables state their periods.
DateTime JapanTime(int64_t unixMilliseconds);
inline DateTime JapanNow() { return JapanTime(GameNowMilliseconds()); }
int64_t FromJapanTime(DateTime time);
// Empty if the text is no date.
std::optional<DateTime> ReadDate(std::string_view text);
// Reads a date as milliseconds since 1970. Returns `otherwise` if the text is no date.
int64_t ReadEpoch(std::string_view text, int64_t otherwise = 0);

// Returns the next time after `time` at which people in the fields offer new arena tickets: noon or 8 p.m. in
// Japan.
int64_t NextSharedArenaTickets(int64_t time);

inline bool IsWithin(DateTime open, DateTime close, DateTime time) { return open <= time && time < close; }

}
