/*
 * Finds the bytes of an asset by its key, in bundles cached from a server or among the game's own
 * files. `catalogue` holds the shared state: the Start step sets the address and the own files,
 * and Use puts a catalogue text into effect, from the saved copy in Initialize or from the server
 * in Update. Download stores bundles whose contents match their hash. FindReader searches the
 * indexes of the cached bundles, which OpenBundle reads on first use, and then the own files.
 */
#include "engine/assets/Catalogue.h"

#include "engine/async/Async.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "engine/http/Http.h"

#include <fstream>

namespace engine {
namespace {

const std::string cacheFolder = "bundles";
const std::string savedCatalogue = "catalogue.json";

struct AssetSettings {
    std::string address;
    FIELDS(AssetSettings, address)
};

struct PackedFile {
    std::string name;
    uint64_t size = 0;
    FIELDS(PackedFile, name, size)
};

// Offset and size of each file in a cached bundle, by the file's name.
using BundleIndex = std::map<std::string, std::pair<uint64_t, uint64_t>>;

// The deque starts with one empty catalogue, so Locate may call files.back() before Use has run.
// Adding to the end of a deque doesn't move its elements, so the pointers in `bundles` and
// `assets` stay valid.
struct Contents {
    AssetSettings settings;
    // The last element is the current catalogue. The older catalogues are kept, as callers may still hold
    // pointers to the AssetLocations and BundleLocations in them.
    std::deque<CatalogueFile> files = std::deque<CatalogueFile>(1);
    std::string version;
    std::unordered_map<std::string, const BundleLocation*> bundles;
    std::unordered_map<std::string, const AssetLocation*> assets;
    // The files that come with the game, by their path below content/, both with and without the extension.
    std::unordered_map<std::string, std::filesystem::path> own;
    // The indexes of the bundles that are in use, by the bundle's hash.
    std::unordered_map<std::string, BundleIndex> indexes;
};

RunLocal<Contents> catalogue;

const PhaseStep prepare(
    Phase::Start,
    [] {
        catalogue->settings = LoadSettings<AssetSettings>("assets");
        Catalogue::AddFolder(ContentFolder());
    },
    -500);

// Parsing and the hash check come before the first change to the shared state, so a rejected text
// leaves the previous catalogue in use. The hashes become file names in the cache, and Update
// relies on them having no dot.
void Use(std::string_view text) {
    CatalogueFile file = FromJson<CatalogueFile>(text);
    for (const BundleLocation& bundle : file.bundles)
        if (bundle.hash.size() != 32 ||
            bundle.hash.find_first_not_of("0123456789abcdef") != std::string::npos)
            throw Error("the catalogue has an invalid hash for the bundle {}", bundle.name);
    const CatalogueFile& used = catalogue->files.emplace_back(std::move(file));
    // CheckForUpdates compares this with the server's catalogue.hash character for character, so
    // it is computed from the text as received, not from the parsed data.
    catalogue->version = ToHex(Md5(text));
    catalogue->bundles.clear();
    catalogue->assets.clear();
    catalogue->indexes.clear();
    for (const BundleLocation& bundle : used.bundles)
        catalogue->bundles[bundle.name] = &bundle;
    for (const AssetLocation& asset : used.assets)
        catalogue->assets[asset.primaryKey] = &asset;
}

// Returns the path of a bundle in the cache. The file is named after the bundle's hash, so each version of a
// bundle has its own file.
std::string CachePath(std::string_view hash) { return fmt::format("{}/{}", cacheFolder, hash); }

// Uses only its arguments, so a function from FindReader can run it on any thread. If the file
// can't be opened or ends early, read fails and no partial result is returned.
std::string ReadPart(const std::filesystem::path& path, uint64_t begin, uint64_t size) {
    std::ifstream file(path, std::ios::binary);
    std::string bytes(size, '\0');
    file.seekg(std::streamoff(begin));
    if (!file.read(bytes.data(), std::streamsize(size))) throw Error("{} could not be read", path.string());
    return bytes;
}

// Adds up the offsets, which the index itself doesn't store. With a first line of 40 characters
// and files of 10 and 5 bytes, the files get {41, 10} and {51, 5}, as the line break takes one
// byte, and `end` becomes 56, the size that the whole file must have.
BundleIndex ReadIndex(const BundleLocation& bundle) {
    std::filesystem::path path = DataFolder::Path(CachePath(bundle.hash));
    std::string line;
    std::getline(std::ifstream(path, std::ios::binary), line);
    BundleIndex index;
    uint64_t end = line.size() + 1;
    for (const PackedFile& file : FromJson<std::vector<PackedFile>>(line)) {
        index[file.name] = {end, file.size};
        end += file.size;
    }
    if (end != std::filesystem::file_size(path)) throw Error("its size doesn't match its index");
    return index;
}

// Deletes a bundle from the cache; returns false if that fails.
bool DropBundle(const std::string& hash) {
    catalogue->indexes.erase(hash);
    try {
        DataFolder::Delete(CachePath(hash));
        return true;
    } catch (const Error& error) {
        log::Warning("{}", error.what());
        return false;
    }
}

// Returns null when the bundle is not in the cache. A damaged bundle is deleted, so that it is fetched again.
const BundleIndex* OpenBundle(const BundleLocation& bundle) {
    // The returned pointer is valid until Use or DropBundle removes the index, so callers must
    // copy what they want to keep.
    if (auto open = catalogue->indexes.find(bundle.hash); open != catalogue->indexes.end())
        return &open->second;
    if (!Catalogue::IsCached(bundle.name, bundle.hash)) return nullptr;
    try {
        return &(catalogue->indexes[bundle.hash] = ReadIndex(bundle));
    } catch (const std::exception& error) {
        log::Warning("the cached bundle {} is damaged: {}", bundle.name, error.what());
        DropBundle(bundle.hash);
        return nullptr;
    }
}

Task<std::string> Fetch(std::string path) {
    HttpReply reply = co_await HttpGet(catalogue->settings.address + path);
    if (reply.result != HttpResult::Success)
        throw Error("{}{} can't be fetched: {} {}", catalogue->settings.address, path, reply.status,
                    reply.error);
    co_return std::move(reply.body);
}

Task<> RunDownload(std::shared_ptr<BundleDownload> passedDownload, std::vector<BundleLocation> bundles) {
    // Move the download to a local variable, which is destroyed when the coroutine ends. A parameter lives as
    // long as the task, and the download owns the task: the two would keep each other alive for ever.
    auto download = std::move(passedDownload);
    // The sum of the sizes of the finished bundles. With bundles of 100 and 50 bytes, 20 bytes
    // received of the second give 100 + 20 = 120 of 150, a progress of 0.8.
    int64_t before = 0;
    for (const BundleLocation& bundle : bundles) {
        HttpCall call({.url = catalogue->settings.address + bundle.internalId});
        while (!call.Reply().IsDone()) {
            download->downloadedBytes = before + int64_t(call.ReceivedBytes());
            co_await NextFrame();
        }
        HttpReply reply = call.Reply().Result();
        if (reply.result != HttpResult::Success) {
            download->error = reply.error.empty() ? fmt::format("HTTP status {}", reply.status) : reply.error;
            // The task ends normally here, so callers learn of the failure from `error`. Bundles
            // stored before this one stay in the cache.
            co_return;
        }
        try {
            co_await RunInBackground([hash = bundle.hash, name = bundle.name, body = std::move(reply.body)] {
                // Checked before writing, as IsCached later looks only at whether the file exists.
                if (ToHex(Md5(body)) != hash)
                    throw Error("the downloaded bundle {} doesn't match its hash", name);
                // Let only one download write at a time, as two downloads may have fetched the same bundle.
                static std::mutex writing;
                std::lock_guard lock(writing);
                try {
                    DataFolder::CreateFolder(cacheFolder);
                    DataFolder::Write(CachePath(hash), body);
                } catch (const std::exception& error) {
                    log::Warning("{}", error.what());
                    throw Error("Unable to write data");
                }
            });
        } catch (const Error& error) {
            download->error = error.what();
            co_return;
        }
        // Counts the listed size, not the received bytes, so that the sum ends exactly at
        // totalBytes.
        before += bundle.size;
        download->downloadedBytes = before;
    }
}

}

Task<> Catalogue::Initialize() {
    try {
        // The version is empty until Use has succeeded, so a later call doesn't replace a newer
        // catalogue with the saved one.
        if (catalogue->version.empty() && DataFolder::Exists(savedCatalogue))
            Use(DataFolder::Read(savedCatalogue));
    } catch (const Error& error) {
        log::Warning("the saved catalogue can't be read and will be downloaded again: {}", error.what());
    }
    co_return;
}

Task<std::vector<std::string>> Catalogue::CheckForUpdates() {
    if (catalogue->settings.address.empty()) co_return std::vector<std::string>{};
    std::string published = co_await Fetch("catalogue.hash");
    co_return published == catalogue->version ? std::vector<std::string>{} : std::vector<std::string>{"main"};
}

Task<> Catalogue::Update(std::vector<std::string> names) {
    if (names.empty()) co_return;
    std::string text = co_await Fetch("catalogue.json");
    // Comes before the saving, so that a text that Use rejects isn't written. If only the saving
    // fails, the new catalogue is used all the same.
    Use(text);
    try {
        DataFolder::Write(savedCatalogue, text);
    } catch (const Error& error) {
        log::Warning("the downloaded catalogue can't be saved: {}", error.what());
    }
    std::set<std::string> used;
    for (const BundleLocation& bundle : catalogue->files.back().bundles)
        used.insert(bundle.hash);
    for (const std::string& file : DataFolder::List(cacheFolder))
        // Compare only the hash, as the name of a file that is still being written has an extension after the
        // hash.
        if (!used.contains(file.substr(0, file.find('.')))) DropBundle(file);
}

const std::string& Catalogue::Version() { return catalogue->version; }

std::vector<const AssetLocation*> Catalogue::Locate(std::string_view label) {
    std::vector<const AssetLocation*> found;
    for (const AssetLocation& asset : catalogue->files.back().assets)
        if (std::ranges::find(asset.labels, label) != asset.labels.end()) found.push_back(&asset);
    return found;
}

std::vector<const BundleLocation*> Catalogue::BundlesOf(const AssetLocation& location) {
    std::vector<const BundleLocation*> found;
    for (const std::string& name : location.bundles)
        if (auto at = catalogue->bundles.find(name); at != catalogue->bundles.end())
            found.push_back(at->second);
    return found;
}

// The line breaks keep {"ab", "c"} apart from {"a", "bc"}, which would otherwise both give "abc".
// std::hash promises equal results only within one execution of the program, so the value must not
// be stored.
uint64_t Catalogue::DependencyHashCode(const AssetLocation& location) {
    std::string all;
    for (const std::string& name : location.bundles)
        all += name + '\n';
    return std::hash<std::string>()(all);
}

// Sums the sizes before it calls RunDownload, so that Progress has its total from the start. An
// empty list gives 0, for which Progress returns 1.
std::shared_ptr<BundleDownload> Catalogue::Download(std::vector<const BundleLocation*> bundles) {
    auto download = std::make_shared<BundleDownload>();
    std::vector<BundleLocation> copies;
    for (const BundleLocation* bundle : bundles) {
        copies.push_back(*bundle);
        download->totalBytes += bundle->size;
    }
    download->done = RunDownload(download, std::move(copies));
    return download;
}

// An empty hash would give the path of the cache folder itself, and one with a slash a path that
// isn't directly in this folder.
bool Catalogue::IsCached(std::string_view name, std::string_view hash) {
    return hash.find('/') == std::string_view::npos && !hash.empty() && DataFolder::Exists(CachePath(hash));
}

void Catalogue::ClearCache(const std::vector<const BundleLocation*>& bundles) {
    bool is_clear = true;
    for (const BundleLocation* bundle : bundles)
        if (!DropBundle(bundle->hash)) is_clear = false;
    if (!is_clear) throw Error("not all bundles could be deleted");
}

// Also true for a listed asset whose bundles aren't cached yet, for which FindReader can still
// throw.
bool Catalogue::HasFile(const std::string& key) {
    return catalogue->own.contains(key) || catalogue->assets.contains(key);
}

std::function<std::string()> Catalogue::FindReader(const std::string& key) {
    auto asset = catalogue->assets.find(key);
    if (asset != catalogue->assets.end())
        for (const BundleLocation* bundle : BundlesOf(*asset->second))
            if (const BundleIndex* index = OpenBundle(*bundle))
                if (auto file = index->find(key); file != index->end())
                    return [path = DataFolder::Path(CachePath(bundle->hash)), place = file->second] {
                        // `path` and `place` are copies, so this function doesn't depend on the
                        // index, which Use or DropBundle may remove before it is called.
                        return ReadPart(path, place.first, place.second);
                    };
    // Also reached for a listed asset that no cached bundle contains. The qualified name is needed
    // because plain ReadFile would mean Catalogue::ReadFile here.
    if (auto own = catalogue->own.find(key); own != catalogue->own.end())
        return [path = own->second] { return engine::ReadFile(path); };
    if (asset != catalogue->assets.end()) throw Error("{} has not been downloaded", key);
    throw Error("there is no asset {}", key);
}

void Catalogue::AddFolder(const std::filesystem::path& folder) {
    namespace fs = std::filesystem;
    // With an error code, a folder that doesn't exist gives the end iterator, so nothing is added
    // and nothing is thrown.
    std::error_code none;
    // The length of the folder's path with one separator at its end. For /game/content it is 14,
    // so /game/content/icons/sword.png gets the keys icons/sword.png and icons/sword.
    const size_t begin = (folder / "").native().size();
    for (auto at = fs::recursive_directory_iterator(folder, none); at != fs::recursive_directory_iterator();
         ++at)
        if (at->is_regular_file()) {
            std::string key = at->path().native().substr(begin);
            // emplace keeps an existing entry, so a folder that was added earlier wins. Of files
            // that differ only in their extension, the first one visited gets the short key.
            catalogue->own.emplace(key, at->path());
            key.resize(key.size() - at->path().extension().native().size());
            catalogue->own.emplace(std::move(key), at->path());
        }
}

// File names are appended to the address as they are, so it must end with its own separator. Call
// this after the Start step, which replaces the settings.
void Catalogue::SetAddress(std::string url) { catalogue->settings.address = std::move(url); }

// Writes the format that ReadIndex reads: the index must be a single line, and the contents must
// follow in the order of the index, as the offsets are derived from the sizes. Files with "hello"
// and "xy" give the sizes 5 and 2, a line break and then "helloxy".
std::string PackBundle(const std::map<std::string, std::string>& files) {
    std::vector<PackedFile> index;
    std::string all;
    for (auto& [name, bytes] : files) {
        index.push_back({name, bytes.size()});
        all += bytes;
    }
    return ToJson(index) + '\n' + all;
}

}
