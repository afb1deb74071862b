#pragma once

#include "engine/localisation/Format.h"

namespace solvane {

enum class ItemType : int;

// What the exchange shop says.
std::string ShopText(const std::string& key, TextArguments arguments = {});
// How many of it the player has.
std::string HeldText(int itemId, ItemType type);
// Until when something is on sale; empty for what has no end.
std::string PeriodText(int64_t closeDate);

}
