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

// The index and the tables of content/master, enciphered and compressed as the real host does it.
PublishedMaster PublishMaster(const std::filesystem::path& tables, const std::string& key, int version);

}
