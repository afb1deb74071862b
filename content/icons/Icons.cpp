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

// Items of a kind share one: their ids begin with its number. Those of gems are lower than any.
static std::shared_ptr<const Picture> ItemPicture(const std::string& key) {
    const int id = std::atoi(key.c_str() + key.rfind('_') + 1);
    constexpr int kind = 1000000;
    return Photograph(id < kind ? fmt::format("Gem_{}", id) : fmt::format("Item_{}", id / kind));
}

static const DrawnPictures characters("CharaIcon_", &Photograph), styles("StyleIcon_", &Photograph),
    costumes("CostumeIcon_", &Photograph), pieces("PieceIcon_", &Photograph),
    opponents("EnemyIcon_", &Photograph), companions("SDCharacter_", &Companion),
    items("Assets/2D/Texture/Icon/Item/Item/ItemIcon_", &ItemPicture);
