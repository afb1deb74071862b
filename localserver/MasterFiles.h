#pragma once

namespace localserver {

struct PublishedMaster {
    int version = 0;
    std::string indexName;
    int64_t rawSize = 0;
    int64_t downloadSize = 0;
    // By path below the master host.
    std::map<std::string, std::string> files;
};

// The dates in Japan from which the current round of events follows.
struct Calendar {
    DateTime today = JapanToday();
    // The day of the server's first start, which lies in the middle of a round.
    DateTime began = today;

    static DateTime JapanToday();
    // The first day of the current round. A round lasts six weeks, then all events are repeated.
    DateTime RoundBegan() const;
};

// Reads a table and replaces its placeholder years. Dates in 2001 belong to the current round, whose first
// day is written as January 1. Dates in 2000 are repeated every year, and get the year in which they are
// nearest to today.
std::string ReadTable(const std::filesystem::path& table, const Calendar& calendar = {});

// Fills in a news page for the time `now` in Japan. `<section while="GachaMaster 4">` is shown from the first
// to the second date in that row of the table, and a section with `after` from the second to the last. {0}
// and {1} stand for the dates.
std::string TellNews(std::string page, const std::filesystem::path& tables, const Calendar& calendar,
                     DateTime now);

// The index and the tables of content/master, enciphered and compressed as the real host does it.
PublishedMaster PublishMaster(const std::filesystem::path& tables, const std::string& key, int version,
                              const Calendar& calendar = {});

}
