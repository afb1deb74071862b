/*
 * Converts between a count of milliseconds since 1970 and calendar dates, times and text. The
 * getters split the count into a day, through DayOf, and the rest, through TimeOfDay, and Format
 * builds its text from them. ReadText collects the numbers and the separators of a text apart,
 * then accepts it only if both fit a known shape and the date exists.
 */
#include "engine/core/DateTime.h"

namespace engine {
namespace {

using namespace std::chrono;

// Dates before the year 1 and after 9999 aren't supported.
year_month_day DayOf(int64_t ms) {
    // Times outside the range get the nearest supported day, but TimeOfDay still works on the
    // unlimited count.
    ms = std::clamp(ms, -62135596800000, 253402300799999);
    return year_month_day(floor<days>(sys_time<milliseconds>(milliseconds(ms))));
}
// The remainder of a negative count is negative or zero, so a day is added: -1 gives 86399999, the
// last millisecond of a day.
int64_t TimeOfDay(int64_t ms) { return ((ms % 86400000) + 86400000) % 86400000; }

}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    sys_days date = year_month_day(std::chrono::year(year), std::chrono::month(unsigned(month)),
                                   std::chrono::day(unsigned(day)));
    // The time is added without a check, so hour 24 gives midnight of the next day.
    milliseconds_ = duration_cast<milliseconds>(date.time_since_epoch()).count() +
                    1000 * (3600LL * hour + 60LL * minute + second);
}

int DateTime::Year() const { return int(DayOf(milliseconds_).year()); }
int DateTime::Month() const { return int(unsigned(DayOf(milliseconds_).month())); }
int DateTime::Day() const { return int(unsigned(DayOf(milliseconds_).day())); }
int DateTime::Hour() const { return int(TimeOfDay(milliseconds_) / 3600000); }
int DateTime::Minute() const { return int(TimeOfDay(milliseconds_) / 60000 % 60); }
int DateTime::Second() const { return int(TimeOfDay(milliseconds_) / 1000 % 60); }
int DateTime::DayOfWeek() const { return int(weekday(sys_days(DayOf(milliseconds_))).c_encoding()); }
DateTime DateTime::Date() const { return DateTime(milliseconds_ - TimeOfDay(milliseconds_)); }

std::string DateTime::Format(std::string_view pattern) const {
    std::string text;
    for (size_t at = 0; at < pattern.size();) {
        char c = pattern[at];
        size_t count = std::min(pattern.find_first_not_of(c, at), pattern.size()) - at;
        int value = c == 'y'   ? Year()
                    : c == 'M' ? Month()
                    : c == 'd' ? Day()
                    : c == 'H' ? Hour()
                    : c == 'm' ? Minute()
                    : c == 's' ? Second()
                               : -1;
        if (c == '\'') {
            // Without a closing quote, the rest of the pattern counts as quoted.
            size_t end = std::min(pattern.find('\'', at + 1), pattern.size());
            text += pattern.substr(at + 1, end - at - 1);
            at = end + 1;
        } else {
            // The number of repeated letters is a minimum width: in May, M gives 5 and MM gives
            // 05, but yy still gives 2024 in full.
            text += value < 0 ? std::string(count, c) : fmt::format("{:0{}}", value, count);
            at += count;
        }
    }
    return text;
}

bool ReadText(std::string_view text, DateTime& value) {
    std::vector<int> numbers;
    std::string separators;
    bool inNumber = false;
    for (char c : text) {
        if (c >= '0' && c <= '9') {
            if (!inNumber) numbers.push_back(0);
            // Tested before the next digit is added, so a number can't exceed 99999 or overflow,
            // however long the text is.
            if (numbers.back() > 9999) return false;
            numbers.back() = numbers.back() * 10 + (c - '0');
            inNumber = true;
        } else {
            // Drops spaces before the first separator and repeated spaces, so "2024-05-06  07:08"
            // gives "-- :".
            if (c != ' ' || (!separators.empty() && separators.back() != ' ' && !numbers.empty()))
                separators += c;
            inNumber = false;
        }
    }
    while (separators.ends_with(' '))
        separators.pop_back();
    bool shape = separators == "//" || separators == "--" || separators == "// :" || separators == "-- :" ||
                 separators == "// ::" || separators == "-- ::" || separators == "--T::";
    // "2024-05-06 7" ends up with the shape "--" but has four numbers instead of three, so it
    // fails.
    if (!shape || numbers.size() != separators.size() + 1) return false;
    numbers.resize(6);
    // Check the limits first, as the types of std::chrono would truncate larger numbers.
    if (numbers[0] > 9999 || numbers[1] > 12 || numbers[2] > 31) return false;
    auto date = year_month_day(year(numbers[0]), month(unsigned(numbers[1])), day(unsigned(numbers[2])));
    if (!date.ok() || numbers[0] < 1 || numbers[3] > 23 || numbers[4] > 59 || numbers[5] > 59) return false;
    // Reached only when all checks have passed; until then the caller's value stays untouched.
    value = DateTime(numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], numbers[5]);
    return true;
}

std::string ToText(const DateTime& value) { return value.Format(); }

}
