#pragma once

#include "engine/async/Task.h"
#include "engine/core/Fields.h"

namespace engine {

// A file of many assets that is fetched when one of them is needed, and then kept in the bundle cache.
struct BundleLocation {
    std::string name;
    // 128 bits in hexadecimal, of the file's contents.
    std::string hash;
    int64_t size = 0;
    // Where it is fetched from.
    std::string internalId;
    FIELDS(BundleLocation, name, hash, size, internalId)
};

struct AssetLocation {
    std::string primaryKey;
    std::vector<std::string> labels;
    // Names of the bundles that hold the asset and what it needs.
    std::vector<std::string> bundles;
    FIELDS(AssetLocation, primaryKey, labels, bundles)
};

// What a server publishes; `internalId`s are relative to its address there.
struct CatalogueFile {
    std::vector<BundleLocation> bundles;
    std::vector<AssetLocation> assets;
    FIELDS(CatalogueFile, bundles, assets)
};

// Fetches bundles into the cache. Its task is done in every case; `error` tells what went wrong.
struct BundleDownload {
    Task<> done;
    int64_t totalBytes = 0;
    std::atomic<int64_t> downloadedBytes = 0;
    std::string error;

    bool Succeeded() const { return done.IsDone() && !done.HasFailed() && error.empty(); }
    float Percent() const { return totalBytes > 0 ? float(double(downloadedBytes) / double(totalBytes)) : 1; }
};

// The assets that a server publishes. Without an address in the setting "assets" there are only those of the
// build.
class Catalogue {
public:
    // Reads the catalogue that the last update left.
    static Task<> Initialize();
    // Names of catalogues whose published version is another; throws when the server can't be asked.
    static Task<std::vector<std::string>> CheckForUpdates();
    // Also removes cached bundles that no catalogue names any more.
    static Task<> Update(std::vector<std::string> names);
    // Another one after every update.
    static const std::string& Version();

    // Locations stay valid until the run ends, also when the catalogue is updated.
    static std::vector<const AssetLocation*> Locate(std::string_view label);
    static std::vector<const BundleLocation*> BundlesOf(const AssetLocation& location);
    // The same for locations that need the same bundles.
    static uint64_t DependencyHashCode(const AssetLocation& location);
    static std::shared_ptr<BundleDownload> Download(std::vector<const BundleLocation*> bundles);

    static bool IsCached(std::string_view name, std::string_view hash);
    // Throws when some of them stay.
    static void ClearCache(const std::vector<const BundleLocation*>& bundles);

    // An asset that is a file: in its cached bundle, else in the build's own content. What comes back reads
    // it, on any thread.
    static std::function<std::string()> Find(const std::string& key);
    static std::string ReadFile(const std::string& key) { return Find(key)(); }
    static bool HasFile(const std::string& key);
    // Its files count as the build's own, by their paths below it.
    static void AddFolder(const std::filesystem::path& folder);
    // For tests and for the program that starts a server itself.
    static void SetAddress(std::string url);
};

// A bundle's bytes: a list of names and sizes, then the files.
std::string PackBundle(const std::map<std::string, std::string>& files);

}
