#pragma once

#include "engine/localisation/Format.h"

namespace solvane {

enum class ItemType : int;

// A text from the exchange shop's table.
std::string ShopText(const std::string& key, TextArguments arguments = {});
// How many of the item the player has, as text.
std::string HeldText(int itemId, ItemType type);
// Until when something is on sale, as text; empty if there is no end.
std::string PeriodText(int64_t closeDate);

}
