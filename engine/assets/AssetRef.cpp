/*
 * Caches records by type, catalogue version and key, so a new version reads them afresh while
 * earlier pointers stay valid.
 */
#include "engine/assets/AssetRef.h"

#include "engine/core/RunLocal.h"
#include "engine/files/Json.h"
#include "engine/files/JsonCheck.h"

namespace engine {

using SharedRecords = std::map<std::pair<const TypeInfo*, std::string>, std::shared_ptr<void>>;
static RunLocal<SharedRecords> sharedRecords;

std::shared_ptr<const void> ReadShared(const std::string& key, const TypeInfo& type,
                                       std::shared_ptr<void> (*newValue)()) {
    if (key.empty()) return nullptr;
    std::shared_ptr<void>& shared = (*sharedRecords)[{&type, Catalogue::Version() + key}];
    if (!shared) {
        std::shared_ptr<void> record = newValue();
        const JsonCheck check(key);
        ReadJson(Catalogue::ReadFile(key), type, record.get());
        // Store the record only after reading succeeds; if reading throws, the entry stays null
        // and the next call tries again.
        shared = std::move(record);
    }
    return shared;
}

}
