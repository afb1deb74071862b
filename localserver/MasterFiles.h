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

// The days that a server lives through, in Japan.
struct Calendar {
    DateTime today = JapanToday();
    // Its first day, which is in the midst of a round.
    DateTime began = today;

    static DateTime JapanToday();
    // The first day of the present round. Events come round every six weeks.
    DateTime RoundBegan() const;
};

// A table with the dates that hold now. The year 2001 stands for the present round, which begins on the first
// of January; and the year 2000 for every year, of which it is the nearest.
std::string ReadTable(const std::filesystem::path& table, const Calendar& calendar = {});

// A page with what there is to tell at that time in Japan. `<section while="GachaMaster 4">` stands there
// while that row's first dates last, and `after` from then on to its last one. {0} and {1} are the dates.
std::string TellNews(std::string page, const std::filesystem::path& tables, const Calendar& calendar,
                     DateTime now);

// The index and the tables of content/master, enciphered and compressed as the real host does it.
PublishedMaster PublishMaster(const std::filesystem::path& tables, const std::string& key, int version,
                              const Calendar& calendar = {});

}
