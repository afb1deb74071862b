#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

enum class ItemType : int;

// A menu or gacha where the player can use an item.
struct ItemUse {
    MenuScene menu{};
    MenuSceneInitParameterPtr parameter;
    // Id of a gacha that opens instead of `menu`; 0 for the first one there.
    std::optional<int> gacha;
};
// nullopt if the item can't be used now.
std::optional<ItemUse> FindItemUse(ItemType type, int itemId);

}
