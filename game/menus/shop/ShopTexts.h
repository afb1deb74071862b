#pragma once

#include "engine/localisation/Format.h"

namespace solvane {

enum class ItemType : int;

// Returns a text from the exchange shop's table.
std::string ShopText(const std::string& key, TextArguments arguments = {});
// Returns a text that tells how many of the item the player has, or for a style, whether the player has it.
std::string HeldText(int itemId, ItemType type);
// Returns a text that tells until when something is on sale, or an empty text if there is no end.
std::string PeriodText(int64_t closeDate);

}
