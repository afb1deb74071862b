#pragma once

namespace localserver {

// What the asset host publishes of a content folder, by path: the catalogue, its hash and the bundles that
// the folder's bundles.json describes.
std::map<std::string, std::string> PublishAssets(const std::filesystem::path& content);

}
