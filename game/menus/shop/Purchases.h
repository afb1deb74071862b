#pragma once

#include "engine/async/Task.h"
#include "game/net/api/CommonRecords.h"

namespace solvane {

// The platform's shop, as every request names it.
inline constexpr int PLATFORM_TYPE = 2;

// Has the server check what was paid for and not delivered yet, as after the game has ended in between, and
// shows what it brings. What can't be delivered now waits for the next time. Gives what the player wants to
// use at once, if he is offered that.
Task<std::optional<ItemData>> DeliverPurchases(Ref<SceneObject> popups, bool may_use = false);

}
