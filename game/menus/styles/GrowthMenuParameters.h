#pragma once

#include "game/core/MenuManager.h"
#include "game/data/SystemParameters.h"

// Parameters of the menus that strengthen and dress characters.
namespace solvane {

struct CharacterUpgradeMenuSceneInitParameter final : MenuSceneInitParameter {
    // The id of the character (in AnotherCharacterMasterData) that is selected when the menu opens. 0 selects
    // the first character in the list.
    int _anotherCharacterId = 0;
    bool _isNoStyleTab = false, _isNoProfileTab = false;
    // The characters to list. If empty, all characters are listed.
    std::vector<int> _narrowDownCharacterList;
};

struct StyleUpgradeMenuSceneInitParameter final : MenuSceneInitParameter {
    int _styleId = 0;
    // Unused: the style's menu has no button that opens the character's menu.
    bool _isCharacterUpgradeEnable = true;
};

struct CostumeMenuSceneInitParameter final : MenuSceneInitParameter {
    int _styleId = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> _equipCostumeList;
    // Receives the costumes when the menu closes, whether they have changed or not.
    Callback<std::vector<ClientAPI::UserInfo::CostumeData>> _callback;
    bool _from_ar = false;
};

}
