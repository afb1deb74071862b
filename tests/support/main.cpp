#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/core/WallClock.h"

// Sets the clock to the same time for every test run. TODAY="2027-07-15 05:00" sets another time, in UTC.
int main(int count, char** words) {
    setenv("TZ", "UTC", 1);
    tzset();
    const char* today = std::getenv("TODAY");
    engine::DateTime begin;
    if (!ReadText(today ? today : "2027-04-14 05:00", begin)) {
        fmt::print(stderr, "TODAY is no date: {}\n", today);
        return 1;
    }
    engine::SetWallClock(begin);
    return doctest::Context(count, words).run();
}
