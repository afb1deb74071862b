#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

enum class ItemType : int;

// The menu or gacha where the player can use an item.
struct ItemUse {
    MenuScene menu{};
    MenuSceneInitParameterPtr parameter;
    // If set, a gacha opens instead of `menu`: the one with this id, or the first one in the gacha menu if
    // the id is 0.
    std::optional<int> gacha;
};
// Returns where the player can use the item, or nullopt if the item can't be used now.
std::optional<ItemUse> FindItemUse(ItemType type, int itemId);

}
