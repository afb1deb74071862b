#include "engine/assets/Assets.h"

using namespace engine;

// Loads the image file of an icon. Returns null if there is no such file. The game then paints the icon from
// its description in the asset "pictures".
static std::shared_ptr<const Picture> LoadIcon(const std::string& key) {
    const std::string file = "icons/" + key;
    if (!Catalogue::HasFile(file)) return nullptr;
    return std::make_shared<Picture>(Pixels::FromPng(Catalogue::ReadFile(file)));
}

// Loads the icon of the character who is shown on the loading screen.
static std::shared_ptr<const Picture> Companion(const std::string& key) {
    return LoadIcon("CharaIcon_" + key.substr(key.rfind('_') + 1) + "01");
}

static const PictureDrawer characters("CharaIcon_", &LoadIcon), styles("StyleIcon_", &LoadIcon),
    costumes("CostumeIcon_", &LoadIcon), opponents("EnemyIcon_", &LoadIcon),
    companions("SDCharacter_", &Companion);
