#pragma once

#include "engine/async/Task.h"
#include "engine/core/Reflection.h"

namespace engine {

// A file of many assets that is fetched when one of them is needed, and then kept in the bundle cache.
struct BundleLocation {
    std::string name;
    // MD5 of the file's contents, in hexadecimal.
    std::string hash;
    int64_t size = 0;
    // The file's address, relative to that of the server.
    std::string internalId;
    FIELDS(BundleLocation, name, hash, size, internalId)
};

struct AssetLocation {
    std::string primaryKey;
    std::vector<std::string> labels;
    // Names of the bundles that contain the asset and the other assets that it needs.
    std::vector<std::string> bundles;
    FIELDS(AssetLocation, primaryKey, labels, bundles)
};

// The contents of a catalogue file that a server publishes.
struct CatalogueFile {
    std::vector<BundleLocation> bundles;
    std::vector<AssetLocation> assets;
    FIELDS(CatalogueFile, bundles, assets)
};

// A download of bundles into the cache. `done` also completes if the download fails; `error` then has the
// message.
struct BundleDownload {
    Task<> done;
    int64_t totalBytes = 0;
    std::atomic<int64_t> downloadedBytes = 0;
    std::string error;

    bool Succeeded() const { return done.IsDone() && !done.HasFailed() && error.empty(); }
    float Progress() const {
        return totalBytes > 0 ? float(double(downloadedBytes) / double(totalBytes)) : 1;
    }
};

// The assets that a server publishes. If neither content/settings/assets.json nor the environment variable
// GAME_ASSETS_ADDRESS names a server, there are only the assets that come with the game.
class Catalogue {
public:
    // Reads the catalogue that the last update saved.
    static Task<> Initialize();
    // Returns {"main"} if the server has a new catalogue, otherwise an empty list. Throws if the server can't
    // be reached.
    static Task<std::vector<std::string>> CheckForUpdates();
    // Fetches the new catalogue, and deletes the cached bundles that this catalogue doesn't list. Does
    // nothing if `names`, the result of CheckForUpdates, is empty.
    static Task<> Update(std::vector<std::string> names);
    // A text that changes with every update of the catalogue.
    static const std::string& Version();

    // The returned locations stay valid until the current EngineRun ends, even if the catalogue is updated.
    static std::vector<const AssetLocation*> Locate(std::string_view label);
    static std::vector<const BundleLocation*> BundlesOf(const AssetLocation& location);
    // Returns a hash that is equal for locations that need the same bundles.
    static uint64_t DependencyHashCode(const AssetLocation& location);
    static std::shared_ptr<BundleDownload> Download(std::vector<const BundleLocation*> bundles);

    static bool IsCached(std::string_view name, std::string_view hash);
    // Throws if some of the bundles can't be deleted.
    static void ClearCache(const std::vector<const BundleLocation*>& bundles);

    // Finds an asset's file in the cached bundles or, if they don't contain the asset, among the files that
    // come with the game. Returns a function that reads the file, on any thread.
    static std::function<std::string()> FindReader(const std::string& key);
    static std::string ReadFile(const std::string& key) { return FindReader(key)(); }
    static bool HasFile(const std::string& key);
    // Adds the folder's files to the assets that come with the game. Their keys are their paths below the
    // folder.
    static void AddFolder(const std::filesystem::path& folder);
    // Sets the server's address, for tests and for programs that start a server themselves.
    static void SetAddress(std::string url);
};

// Packs files into a bundle: a list of names and sizes, then the contents of the files.
std::string PackBundle(const std::map<std::string, std::string>& files);

}
