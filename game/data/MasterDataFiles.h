#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The setting "master": the addresses from which master data is downloaded, and a key. URLs end in "/".
struct MasterSettings {
    std::string productionUrl;
    std::string stagingUrl;
    // Decrypts the downloaded files. 32 bytes as Base64 text.
    std::string key;
    FIELDS(MasterSettings, productionUrl, stagingUrl, key)

    static const MasterSettings& Get();
    static void SetProductionUrl(std::string url);
};

// The entry for one table in the master index.
struct MasterIndexLine {
    std::string masterName;
    std::string hash;
    std::string fileName;
    bool compress = false;
};

struct MasterIndex {
    int version = 0;
    std::vector<MasterIndexLine> tables;
};

// Both functions throw if `file` is damaged, or a file of another kind.
MasterIndex ReadMasterIndex(std::string_view file, const std::string& key);
std::string ReadMasterTable(std::string_view file, const std::string& key, bool compress);

}
