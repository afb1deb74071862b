/*
 * Turns a folder of CSV tables into the encrypted files and index that clients download, and fills
 * news pages with dates from the same tables. The tables contain placeholder dates in the years
 * 2000 and 2001, which ReadTable replaces with real ones based on the Calendar. Publishing and
 * news both read through ReadTable, so they agree on an event's dates as long as they get the same
 * Calendar.
 */
#include "localserver/MasterFiles.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/files/Cipher.h"
#include "engine/files/Compress.h"
#include "engine/files/Csv.h"
#include "game/data/GameClock.h"
#include "localserver/PlayerAccount.h"

namespace localserver {

// Puts the random vector in front of the encrypted data, as it is needed for decryption. The same
// text therefore gives different bytes each time.
static std::string Encrypt(std::string_view plain, const std::string& key) {
    Bytes vector = RandomBytes(16);
    return vector + Encipher(plain, FromBase64(key), vector);
}

// The year in which this month and day are nearest to today.
static int NearestYear(DateTime day, DateTime today) {
    const auto distance = [&](int year) {
        return std::abs(DateTime(year, day.Month(), day.Day()).UnixMilliseconds() - today.UnixMilliseconds());
    };
    const int year = today.Year();
    // On 20 December 2024, a date of 5 January gets the year 2025, which is 16 days away, and not
    // 2024, which is 350 days back. In a tie the earlier year wins, as it is listed first.
    return std::ranges::min({year - 1, year, year + 1}, {}, distance);
}

// Counts whole days, rounded towards zero. The result is negative if `to` is the earlier one.
static int DaysBetween(DateTime from, DateTime to) {
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    return int((to.UnixMilliseconds() - from.UnixMilliseconds()) / day);
}

// Dropping the time makes the day change at midnight in Japan, wherever the server runs.
DateTime Calendar::JapanToday() { return solvane::JapanTime(NowMilliseconds()).Date(); }

// Rounds last 42 days, and `firstStart` lies 19 days after the beginning of one. On that day the
// result is 19 days earlier; 23 days later, 42 % 42 is 0 and a new round begins.
DateTime Calendar::FirstDayOfRound() const {
    constexpr int round = 42, first_day = 19;
    const int day = DaysBetween(firstStart, today) + first_day;
    // `%` keeps the sign in C++, so the round is added and the remainder taken again. Twenty days
    // before `firstStart`, -1 becomes 41 instead of pointing to a day in the future.
    return today.AddDays(-((day % round + round) % round));
}

std::string ReadTable(const std::filesystem::path& table, const Calendar& calendar) {
    const DateTime today = calendar.today;
    // Dates in 2001 count from the start of the round: 2001-01-01 becomes its first day and
    // 2001-01-05 its fifth.
    const int round = DaysBetween({2001, 1, 1}, calendar.FirstDayOfRound());
    std::string text = ReadFile(table);
    constexpr size_t length = 10;
    // Dates in 2000 recur every year, and get a real year here. The first date of a table row determines the
    // year for all such dates in the row. Otherwise, an event's end could get an earlier year than the
    // beginning.
    size_t row = 0;
    int year = 0;
    // Looks only behind commas, so the first column is left alone.
    for (size_t comma = text.find(','); comma != text.npos; comma = text.find(',', comma + 1)) {
        // Takes just the date part, so a time that follows it in the cell is kept.
        const std::string cell = text.substr(comma + 1, length);
        DateTime day;
        const bool is_yearly = cell.starts_with("2000-"), is_in_round = cell.starts_with("2001-");
        if ((!is_yearly && !is_in_round) || !ReadText(cell, day)) continue;
        // The position of the preceding line break identifies the row. In the first line `rfind`
        // gives npos, which also differs from the initial 0.
        if (const size_t begin = text.rfind('\n', comma); begin != row) {
            row = begin;
            year = NearestYear(day, today);
        }
        day = is_yearly ? DateTime(year, day.Month(), day.Day()) : day.AddDays(round);
        // The new date is as long as the old one, so the positions in `comma` and `row` stay
        // valid.
        text.replace(comma + 1, length, day.Format("yyyy-MM-dd"));
    }
    return text;
}

// The dates in the table's row with this id, from left to right.
static std::vector<DateTime> DatesOf(const std::string& table, const std::string& id) {
    // The line break and comma make the whole id match, so 12 finds neither 112 nor 123.
    const size_t row = table.find("\n" + id + ",");
    if (row == table.npos) throw engine::Error("the row {} of a news entry doesn't exist", id);
    std::vector<std::string_view> cells;
    engine::SplitCsvLine(std::string_view(table).substr(row + 1, table.find('\n', row + 1) - row - 1), cells);
    std::vector<DateTime> dates;
    for (const std::string_view cell : cells)
        if (DateTime date; cell.find('-') != cell.npos && ReadText(cell, date)) dates.push_back(date);
    return dates;
}

// Replaces each section by its text, or by nothing outside its time. As the tags disappear too,
// searching from the start again comes to an end.
std::string RenderNewsPage(std::string page, const std::filesystem::path& tables, const Calendar& calendar,
                           DateTime now) {
    constexpr std::string_view end = "</section>\n";
    for (size_t at; (at = page.find("<section ")) != page.npos;) {
        const size_t begin = page.find('\n', at) + 1, size = page.find(end, begin) - begin;
        // The quoted value names a table and a row: "Event 12" means row 12 of Event.csv.
        const auto tag = engine::Split(page.substr(at, begin - at), '"');
        const size_t space = tag.at(1).find(' ');
        const auto dates = DatesOf(ReadTable(tables / (tag[1].substr(0, space) + ".csv"), calendar),
                                   tag[1].substr(space + 1));
        // An "after=" section shows from the row's second date to its last, other sections from
        // the first to the second. A row with fewer than two dates throws.
        const bool is_told = tag[0].ends_with("after=") ? solvane::IsWithin(dates.at(1), dates.back(), now)
                                                        : solvane::IsWithin(dates.at(0), dates.at(1), now);
        std::string text = is_told ? page.substr(begin, size) : "";
        // Puts the row's dates in place of {0}, {1} and so on, counted from the left.
        for (size_t i = 0; i < dates.size(); ++i)
            text = engine::Replace(text, fmt::format("{{{}}}", i),
                                   dates[i].Format("M月d日 H:mm") + "（日本時間）");
        page.replace(at, begin + size + end.size() - at, text);
    }
    return page;
}

PublishedMaster PublishMaster(const std::filesystem::path& tables, const std::string& key, int version,
                              const Calendar& calendar) {
    PublishedMaster master{.version = version, .indexName = fmt::format("master_{}", version)};
    std::string index = fmt::format("{}\n", version);
    std::vector<std::filesystem::path> found;
    for (auto& entry : std::filesystem::directory_iterator(tables))
        if (entry.path().extension() == ".csv") found.push_back(entry.path());
    // The order of a directory listing is unspecified. Sorting gives the index a stable order.
    std::ranges::sort(found);
    for (const auto& path : found) {
        // The hash covers the plain text with its real dates, so a file's name changes exactly
        // when its content does, although the encrypted bytes differ at every publishing.
        std::string text = ReadTable(path, calendar), name = path.stem().string(), hash = ToHex(Md5(text));
        // Compression has to come first, as encrypted data hardly shrinks.
        std::string file = Encrypt(Deflate(text), key);
        index += fmt::format("{0},{1},{0}_{1},{2},{3},1\n", name, hash, text.size(), file.size());
        master.rawSize += int64_t(text.size());
        master.downloadSize += int64_t(file.size());
        master.files[fmt::format("master/{}_{}.dat", name, hash)] = std::move(file);
    }
    // The index is added after the loop, so the two size totals cover the tables alone.
    master.files[fmt::format("index/{}.dat", master.indexName)] = Encrypt(Deflate(index), key);
    return master;
}

}
