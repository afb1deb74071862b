#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

// The server's present time, in milliseconds since 1970.
int64_t GameNowMilliseconds();
// For tests; none lets the clock run again.
void FixGameClock(std::optional<int64_t> milliseconds);

// The master tables give their periods in the wall-clock time of Japan.
DateTime JapanTime(int64_t unixMilliseconds);
inline DateTime JapanNow() { return JapanTime(GameNowMilliseconds()); }
int64_t FromJapanTime(DateTime time);
// None when the text is no date.
std::optional<DateTime> ReadDate(std::string_view text);
// The same in milliseconds since 1970.
int64_t ReadEpoch(std::string_view text, int64_t otherwise = 0);

// When people in the fields share other arena tickets: at noon and at eight in the evening, in Japan.
int64_t NextSharedArenaTickets(int64_t time);

// The start is included, the end is not.
inline bool IsWithin(DateTime open, DateTime close, DateTime time) { return open <= time && time < close; }

}
