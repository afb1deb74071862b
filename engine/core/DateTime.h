#pragma once

#include "engine/core/Reflection.h"

namespace engine {

// A date and time of day without a time zone. The code that uses it must know the time zone.
class DateTime {
public:
    DateTime() = default;
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime FromUnixMilliseconds(int64_t milliseconds) { return DateTime(milliseconds); }
    int64_t UnixMilliseconds() const { return milliseconds_; }

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    // Sunday is 0.
    int DayOfWeek() const;
    DateTime Date() const;

    DateTime AddDays(double days) const { return AddSeconds(days * 86400); }
    DateTime AddHours(double hours) const { return AddSeconds(hours * 3600); }
    DateTime AddMinutes(double minutes) const { return AddSeconds(minutes * 60); }
    DateTime AddSeconds(double seconds) const { return DateTime(milliseconds_ + int64_t(seconds * 1000)); }
    auto operator<=>(const DateTime&) const = default;

    // Patterns: yyyy, MM, M, dd, d, HH, H, mm, ss and text in single quotes. Other characters stand for
    // themselves.
    std::string Format(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

private:
    explicit DateTime(int64_t milliseconds) : milliseconds_(milliseconds) {}
    // Milliseconds since 1970. The initial value, the start of the year 1, marks a time that was never set.
    int64_t milliseconds_ = -62135596800000;
};

// Convert dates from and to text, independently of the device's language. ReadText accepts year, month and
// day with "/" or "-" between them, optionally followed by hours, minutes and seconds.
bool ReadText(std::string_view text, DateTime& value);
std::string ToText(const DateTime& value);

}
