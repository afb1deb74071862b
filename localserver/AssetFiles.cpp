/*
 * Turns a content folder into the files of an asset host, held in memory. Each plan in
 * bundles.json selects files by the beginning of their keys, these are packed into one bundle, and
 * the catalogue lists the bundles and their assets. The catalogue is written last, because its
 * hash must cover the finished text.
 */
#include "localserver/AssetFiles.h"

#include "engine/assets/Catalogue.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"

namespace localserver {

using namespace engine;

// An entry of bundles.json. The bundle contains all files whose key begins with one of `keys`.
struct BundlePlan {
    std::string name;
    std::vector<std::string> keys;
    std::vector<std::string> labels;
    FIELDS(BundlePlan, name, keys, labels)
};

std::map<std::string, std::string> PublishAssets(const std::filesystem::path& content) {
    std::map<std::string, std::string> published;
    CatalogueFile catalogue;
    // All files of the content folder. A file's key is its path without the extension.
    std::map<std::string, std::filesystem::path> all;
    // Counts the separator after the folder too, so that keys are relative to the folder. With the
    // folder "data", `begin` is 5 and "data/ui/icon.png" gets the key "ui/icon".
    const size_t begin = (content / "").native().size();
    for (auto& entry : std::filesystem::recursive_directory_iterator(content))
        if (entry.is_regular_file()) {
            const std::string& path = entry.path().native();
            const size_t ending = entry.path().extension().native().size();
            all[path.substr(begin, path.size() - begin - ending)] = entry.path();
        }
    auto plans = FromJson<std::vector<BundlePlan>>(ReadFile(content / "bundles.json"));
    for (const BundlePlan& plan : plans) {
        std::map<std::string, std::string> files;
        // The map is sorted, so keys with the same beginning are neighbours, and lower_bound finds
        // the first. A file that several beginnings match is read once.
        for (const std::string& begin : plan.keys)
            for (auto at = all.lower_bound(begin); at != all.end() && at->first.starts_with(begin); ++at)
                if (!files.contains(at->first)) files[at->first] = ReadFile(at->second);
        std::string bytes = PackBundle(files);
        // The hash becomes part of the path, so a bundle with changed contents gets a new path.
        std::string hash = ToHex(Md5(bytes));
        std::string path = fmt::format("bundles/{}_{}.bundle", plan.name, hash);
        catalogue.bundles.push_back({plan.name, hash, int64_t(bytes.size()), path});
        for (auto& [key, file] : files)
            catalogue.assets.push_back({key, plan.labels, {plan.name}});
        published[path] = std::move(bytes);
    }
    std::string text = ToJson(catalogue);
    published["catalogue.hash"] = ToHex(Md5(text));
    published["catalogue.json"] = std::move(text);
    return published;
}

}
