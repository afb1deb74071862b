#include "engine/assets/Catalogue.h"

#include "engine/async/Async.h"
#include "engine/core/Error.h"
#include "engine/core/Global.h"
#include "engine/core/Log.h"
#include "engine/core/Phases.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "engine/http/Http.h"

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

struct Contents {
    AssetSettings settings;
    CatalogueFile file;
    std::string version;
    std::unordered_map<std::string, const BundleLocation*> bundles;
    std::unordered_map<std::string, const AssetLocation*> assets;
    // The build's own files, by their path below content/ without its ending.
    std::unordered_map<std::string, std::filesystem::path> own;
    // The bundle that was read last, as its files are mostly wanted together.
    std::string openName;
    std::map<std::string, std::string> openFiles;
};

Global<Contents> catalogue;

const PhaseStep prepare(
    Phase::Start,
    [] {
        catalogue->settings = LoadSettings<AssetSettings>("assets");
        namespace fs = std::filesystem;
        std::error_code none;
        for (auto at = fs::recursive_directory_iterator(ContentFolder(), none);
             at != fs::recursive_directory_iterator(); ++at)
            if (at->is_regular_file()) {
                fs::path key = fs::relative(at->path(), ContentFolder());
                catalogue->own.emplace(key.generic_string(), at->path());
                catalogue->own.emplace(key.replace_extension().generic_string(), at->path());
            }
    },
    -500);

void Use(std::string_view text) {
    CatalogueFile file = FromJson<CatalogueFile>(text);
    for (const BundleLocation& bundle : file.bundles)
        if (bundle.hash.size() != 32 ||
            bundle.hash.find_first_not_of("0123456789abcdef") != std::string::npos)
            throw Error("the catalogue gives bundle {} no proper hash", bundle.name);
    catalogue->file = std::move(file);
    catalogue->version = ToHex(Md5(text));
    catalogue->bundles.clear();
    catalogue->assets.clear();
    for (const BundleLocation& bundle : catalogue->file.bundles)
        catalogue->bundles[bundle.name] = &bundle;
    for (const AssetLocation& asset : catalogue->file.assets)
        catalogue->assets[asset.primaryKey] = &asset;
}

// A bundle is stored under its hash, so two versions never mix.
std::string CachePath(std::string_view hash) { return fmt::format("{}/{}", cacheFolder, hash); }

Task<std::string> Fetch(std::string path) {
    HttpReply reply = co_await HttpGet(catalogue->settings.address + path);
    if (reply.result != HttpResult::Success)
        throw Error("{}{} can't be fetched: {} {}", catalogue->settings.address, path, reply.status,
                    reply.error);
    co_return std::move(reply.body);
}

Task<> RunDownload(std::shared_ptr<BundleDownload> download, std::vector<BundleLocation> bundles) {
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
            co_return;
        }
        try {
            co_await OnWorker([hash = bundle.hash, name = bundle.name, body = std::move(reply.body)] {
                if (ToHex(Md5(body)) != hash) throw Error("bundle {} arrived damaged", name);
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
        before += bundle.size;
        download->downloadedBytes = before;
    }
}

}

Task<> Catalogue::Initialize() {
    if (catalogue->file.assets.empty() && DataFolder::Exists(savedCatalogue)) {
        try {
            Use(DataFolder::Read(savedCatalogue));
        } catch (const Error& error) {
            log::Warning("the saved catalogue is fetched anew: {}", error.what());
        }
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
    Use(text);
    DataFolder::Write(savedCatalogue, text);
    std::set<std::string> used;
    for (const BundleLocation& bundle : catalogue->file.bundles)
        used.insert(bundle.hash);
    for (const std::string& file : DataFolder::List(cacheFolder))
        if (!used.contains(file)) DataFolder::Delete(CachePath(file));
}

std::vector<const AssetLocation*> Catalogue::Locate(std::string_view label) {
    std::vector<const AssetLocation*> found;
    for (const AssetLocation& asset : catalogue->file.assets)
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

uint64_t Catalogue::DependencyHashCode(const AssetLocation& location) {
    std::string all;
    for (const std::string& name : location.bundles)
        all += name + '\n';
    return std::hash<std::string>()(all);
}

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

bool Catalogue::IsCached(std::string_view name, std::string_view hash) {
    return hash.find('/') == std::string_view::npos && !hash.empty() && DataFolder::Exists(CachePath(hash));
}

void Catalogue::ClearCache(const std::vector<const BundleLocation*>& bundles) {
    catalogue->openName.clear();
    for (const BundleLocation* bundle : bundles)
        DataFolder::Delete(CachePath(bundle->hash));
}

bool Catalogue::HasFile(const std::string& key) {
    return catalogue->own.contains(key) || catalogue->assets.contains(key);
}

std::string Catalogue::ReadFile(const std::string& key) {
    if (auto asset = catalogue->assets.find(key); asset != catalogue->assets.end())
        for (const BundleLocation* bundle : BundlesOf(*asset->second)) {
            if (catalogue->openName != bundle->hash) {
                if (!IsCached(bundle->name, bundle->hash)) continue;
                catalogue->openFiles = UnpackBundle(DataFolder::Read(CachePath(bundle->hash)));
                catalogue->openName = bundle->hash;
            }
            if (auto file = catalogue->openFiles.find(key); file != catalogue->openFiles.end())
                return file->second;
        }
    auto own = catalogue->own.find(key);
    if (own == catalogue->own.end()) throw Error("there is no asset {}", key);
    return engine::ReadFile(own->second);
}

void Catalogue::SetAddress(std::string url) { catalogue->settings.address = std::move(url); }

std::string PackBundle(const std::map<std::string, std::string>& files) {
    std::vector<PackedFile> index;
    std::string all;
    for (auto& [name, bytes] : files) {
        index.push_back({name, bytes.size()});
        all += bytes;
    }
    return ToJson(index) + '\n' + all;
}

std::map<std::string, std::string> UnpackBundle(std::string_view bytes) {
    size_t end = bytes.find('\n');
    if (end == std::string_view::npos) throw Error("a bundle has no index");
    std::map<std::string, std::string> files;
    auto index = FromJson<std::vector<PackedFile>>(bytes.substr(0, end));
    bytes.remove_prefix(end + 1);
    for (const PackedFile& file : index) {
        if (file.size > bytes.size()) throw Error("a bundle ends within {}", file.name);
        files.emplace(file.name, bytes.substr(0, file.size));
        bytes.remove_prefix(file.size);
    }
    return files;
}

}
