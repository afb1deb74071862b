#pragma once

#include "game/core/MenuManager.h"
#include "game/data/SystemParameters.h"

// Data that the menus of the AR mode pass to each other.
namespace solvane {

// The character to be photographed. All AR menus share one object, so a change in one menu counts in the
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
