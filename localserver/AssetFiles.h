#pragma once

namespace localserver {

// Builds the files of the asset host from a content folder, by path: the catalogue, its hash and the bundles
// that the folder's bundles.json describes.
std::map<std::string, std::string> PublishAssets(const std::filesystem::path& content);

}
