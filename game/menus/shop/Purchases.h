#pragma once

#include "engine/async/Task.h"
#include "game/net/api/CommonRecords.h"

namespace solvane {

// The platform's store, as requests to the server name it.
inline constexpr int PLATFORM_TYPE = 2;

// Lets the server check the purchases that were paid for but not delivered, for example because the game was
// closed, and shows the items. Purchases that can't be delivered now are tried again the next time. If
// `may_use`, returns the item that the player wants to use at once.
Task<std::optional<ItemData>> DeliverPurchases(Ref<SceneObject> popups, bool may_use = false);

}
