#pragma once

#include "game/core/MenuManager.h"
#include "game/data/SystemParameters.h"

// What the menus of the AR mode hand to each other.
namespace solvane {

// Whom the player takes a picture of. All menus share one record: what he changes in one counts in the
// others.
struct ARCharacterData {
    int another_character_id = 0;
    int style_id = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> costume_data;
};

struct ARFunctionSelectMenuSceneInitParameter final : MenuSceneInitParameter {
    std::shared_ptr<ARCharacterData> _Init_data;
};

struct ARMenuSceneInitParameter final : MenuSceneInitParameter {
    std::shared_ptr<const ARCharacterData> _initData;
};

}
