#pragma once

#include "engine/async/Task.h"
#include "game/net/api/CommonRecords.h"

namespace solvane {

// The id of this platform's store in requests to the server.
inline constexpr int PLATFORM_TYPE = 2;

// Delivers purchases that were paid for but not delivered, for example because the game was closed: the
// server checks them, and the player sees the new items. If a purchase can't be delivered now, the next call
// tries it again. With `may_use`, the player can choose to use one of the new items now, and the function
// returns that item.
Task<std::optional<ItemData>> DeliverPurchases(Ref<SceneObject> popups, bool may_use = false);

}
