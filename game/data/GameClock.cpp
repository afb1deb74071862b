/*
 * Supplies the game's time and converts between Unix milliseconds and Japanese dates. A fixed time
 * takes precedence over the server's clock, and without a GameDataAccessor the time is 0.
 */
#include "game/data/GameClock.h"

#include "engine/core/RunLocal.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

static RunLocal<std::optional<int64_t>> fixedClock;

void SetFixedGameTime(std::optional<int64_t> milliseconds) { *fixedClock = milliseconds; }

int64_t GameNowMilliseconds() {
    if (*fixedClock) return **fixedClock;
    auto data = GameDataAccessor::instance();
    return data ? data->system->GetNowTime() : 0;
}

DateTime JapanTime(int64_t unixMilliseconds) {
    return DateTime::FromUnixMilliseconds(unixMilliseconds).AddHours(9);
}
int64_t FromJapanTime(DateTime time) { return time.AddHours(-9).UnixMilliseconds(); }

std::optional<DateTime> ReadDate(std::string_view text) {
    DateTime time;
    return ReadText(text, time) ? std::optional(time) : std::nullopt;
}

int64_t ReadEpoch(std::string_view text, int64_t otherwise) {
    auto time = ReadDate(text);
    return time ? FromJapanTime(*time) : otherwise;
}

int64_t NextSharedArenaTickets(int64_t time) {
    const DateTime now = JapanTime(time);
    const int hour = now.Hour();
    // Hours count from midnight of the Japanese day, so 36 is noon of the next day. At exactly
    // 12:00 the result is 20:00; at 21:00 it is noon tomorrow.
    return FromJapanTime(now.Date().AddHours(hour < 12 ? 12 : hour < 20 ? 20 : 36));
}

}
