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

// A table as it is today. What happens in it was dated as seen from one day and moves on with time; the year
// 2000 stands for every year, of which it is the nearest; and what is dated in 2001 comes again every six
// weeks. A server begins in the midst of such a round: by default today.
std::string ReadTable(const std::filesystem::path& table, std::optional<DateTime> began = {});

// The index and the tables of content/master, enciphered and compressed as the real host does it.
PublishedMaster PublishMaster(const std::filesystem::path& tables, const std::string& key, int version,
                              std::optional<DateTime> began = {});

}
