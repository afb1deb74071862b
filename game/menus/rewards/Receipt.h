#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

// Shows what the player has received, and celebrates a new rank that his experience has brought. Done when he
// has seen all of it, and what found no room and went to the present box.
Task<> ShowReceipt(Ref<SceneObject> popups, ClientAPI::IoItemResult received, ExpGain exp);
Task<> ShowReceipt(Ref<SceneObject> popups, std::vector<ItemData> items, ExpGain exp);
// The same for what he has paid for, some of which may come day by day. Gives the thing that he wants to use
// at once, if he may.
Task<std::optional<ItemData>> ShowPurchase(Ref<SceneObject> popups, ClientAPI::IoItemResult received,
                                           ExpGain exp, bool may_use);
// Rewards of missions that ended before he received them.
Task<> ShowExpired(Ref<SceneObject> popups, std::vector<ClientAPI::ExpiredItem> expired);

}
