#include "localserver/MasterFiles.h"

#include "engine/files/Cipher.h"
#include "engine/files/Compress.h"
#include "game/data/GameClock.h"
#include "localserver/PlayerAccount.h"

namespace localserver {

static std::string Close(std::string_view plain, const std::string& key) {
    Bytes vector = RandomBytes(16);
    return vector + Encipher(plain, FromBase64(key), vector);
}

// In which that day is nearest to today.
static int NearestYear(DateTime day, DateTime today) {
    const auto distance = [&](int year) {
        return std::abs(DateTime(year, day.Month(), day.Day()).UnixMilliseconds() - today.UnixMilliseconds());
    };
    const int year = today.Year();
    return std::ranges::min({year - 1, year, year + 1}, {}, distance);
}

static int DaysBetween(DateTime from, DateTime to) {
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    return int((to.UnixMilliseconds() - from.UnixMilliseconds()) / day);
}

// By so many days the present round is later than the first of 2001.
static int RoundBegins(DateTime began, DateTime today) {
    constexpr int round = 42, first_day = 19;
    const int into = std::max(DaysBetween(began, today), 0) + first_day;
    return DaysBetween({2001, 1, 1}, began) - first_day + into / round * round;
}

std::string ReadTable(const std::filesystem::path& table, std::optional<DateTime> began) {
    static const DateTime written{2026, 12, 24};
    const DateTime today = solvane::JapanTime(NowMilliseconds()).Date();
    const int passed = DaysBetween(written, today);
    const int round = RoundBegins(began.value_or(today), today);
    std::string text = ReadFile(table);
    constexpr size_t length = 10;
    // A row of every year begins and ends in the same one.
    size_t row = 0;
    int year = 0;
    for (size_t comma = text.find(','); comma != text.npos; comma = text.find(',', comma + 1)) {
        const std::string cell = text.substr(comma + 1, length);
        DateTime day;
        if (cell.size() < length || cell[4] != '-' || !ReadText(cell, day)) continue;
        if (const size_t begin = text.rfind('\n', comma); begin != row) {
            row = begin;
            year = NearestYear(day, today);
        }
        day = cell.starts_with("2000")   ? DateTime(year, day.Month(), day.Day())
              : cell.starts_with("2001") ? day.AddDays(round)
                                         : day.AddDays(passed);
        text.replace(comma + 1, length, day.Format("yyyy-MM-dd"));
    }
    return text;
}

PublishedMaster PublishMaster(const std::filesystem::path& tables, const std::string& key, int version,
                              std::optional<DateTime> began) {
    PublishedMaster master{.version = version, .indexName = fmt::format("master_{}", version)};
    std::string index = fmt::format("{}\n", version);
    std::vector<std::filesystem::path> found;
    for (auto& entry : std::filesystem::directory_iterator(tables))
        if (entry.path().extension() == ".csv") found.push_back(entry.path());
    std::ranges::sort(found);
    for (const auto& path : found) {
        std::string text = ReadTable(path, began), name = path.stem().string(), hash = ToHex(Md5(text));
        std::string file = Close(Deflate(text), key);
        index += fmt::format("{0},{1},{0}_{1},{2},{3},1\n", name, hash, text.size(), file.size());
        master.rawSize += int64_t(text.size());
        master.downloadSize += int64_t(file.size());
        master.files[fmt::format("master/{}_{}.dat", name, hash)] = std::move(file);
    }
    master.files[fmt::format("index/{}.dat", master.indexName)] = Close(Deflate(index), key);
    return master;
}

}
