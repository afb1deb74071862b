#include "engine/assets/Assets.h"

using namespace engine;

// What has none gets a painted one.
static std::shared_ptr<const Picture> Photograph(const std::string& key) {
    const std::string file = "icons/" + key;
    if (!Catalogue::HasFile(file)) return nullptr;
    return std::make_shared<Picture>(Pixels::FromPng(Catalogue::ReadFile(file)));
}

// The loading screen's.
static std::shared_ptr<const Picture> Companion(const std::string& key) {
    return Photograph("CharaIcon_" + key.substr(key.rfind('_') + 1) + "01");
}

static const DrawnPictures characters("CharaIcon_", &Photograph), styles("StyleIcon_", &Photograph),
    costumes("CostumeIcon_", &Photograph), opponents("EnemyIcon_", &Photograph),
    cutIns("CutIn_", &Photograph), companions("SDCharacter_", &Companion);
