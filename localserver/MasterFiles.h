#pragma once

namespace localserver {

struct PublishedMaster {
    int version = 0;
    std::string indexName;
    int64_t rawSize = 0;
    int64_t downloadSize = 0;
    // The published files, by their path on the master-data host.
    std::map<std::string, std::string> files;
};

// The two dates, in Japan's time zone, that determine the current round of events. A round lasts six weeks,
// then all events are repeated.
struct Calendar {
    DateTime today = JapanToday();
    // The day of the server's first start. This day counts as the 20th day of a six-week round of events, so
    // that a new player finds several events open.
    DateTime firstStart = today;

    static DateTime JapanToday();
    // All events repeat in rounds of six weeks. Returns the first day of the current round.
    DateTime FirstDayOfRound() const;
};

// Reads a table and replaces its placeholder years. Dates in 2001 count from the first day of the current
// round of events: 2001-01-01 is that day. Dates in 2000 recur every year, and get the year that brings them
// nearest to today.
std::string ReadTable(const std::filesystem::path& table, const Calendar& calendar = {});

// Returns the news page for the time `now` in Japan. `<section while="GachaMaster 4">` is shown between the
// first two dates of the row with the id 4 in GachaMaster. With `after` in place of `while`, the section is
// shown from the second date until the row's last date. In the text, {0}, {1} and so on stand for the row's
// dates.
std::string RenderNewsPage(std::string page, const std::filesystem::path& tables, const Calendar& calendar,
                           DateTime now);

// Returns the index and the tables of content/master, compressed and encrypted as the client expects them.
PublishedMaster PublishMaster(const std::filesystem::path& tables, const std::string& key, int version,
                              const Calendar& calendar = {});

}
