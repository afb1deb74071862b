#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

enum class ItemType : int;

// Where the player can spend an item.
struct ItemUse {
    MenuScene menu{};
    MenuSceneInitParameterRef parameter;
    // Instead of a menu; 0 for whichever comes first there.
    std::optional<int> gacha;
};
// None for what can't be spent now.
std::optional<ItemUse> FindItemUse(ItemType type, int itemId);

}
