#pragma once

namespace localserver {

// Packs a content folder for the asset host. Returns the contents of the host's files, with the files' paths
// as keys: the catalogue, its hash and the bundles that the folder's bundles.json describes.
std::map<std::string, std::string> PublishAssets(const std::filesystem::path& content);

}
