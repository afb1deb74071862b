#pragma once

#include "game/core/MenuManager.h"
#include "game/data/SystemParameters.h"

// What the menus in which characters and styles grow are opened with.
namespace solvane {

struct CharacterUpgradeMenuSceneInitParameter final : MenuSceneInitParameter {
    // Who is chosen at first.
    int _anotherCharacterId = 0;
    bool _isNoStyleTab = false, _isNoProfileTab = false;
    // When it isn't empty, only these are listed.
    std::vector<int> _narrowDownCharacterList;
};

struct StyleUpgradeMenuSceneInitParameter final : MenuSceneInitParameter {
    int _styleId = 0;
    // Whether the player may go on from there to the character.
    bool _isCharacterUpgradeEnable = true;
};

struct CostumeMenuSceneInitParameter final : MenuSceneInitParameter {
    int _styleId = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> _equipCostumeList;
    // Gets what he wears in the end, whether the player has changed anything or not.
    Callback<std::vector<ClientAPI::UserInfo::CostumeData>> _callback;
    bool _from_ar = false;
};

}
