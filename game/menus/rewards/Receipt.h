#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

// Shows the items that the player has received, including those sent to the present box for lack of room, and
// celebrates a new rank. Returns when the player has closed all of it.
Task<> ShowReceipt(Ref<SceneObject> popups, ClientAPI::IoItemResult received, ExpGain exp);
Task<> ShowReceipt(Ref<SceneObject> popups, std::vector<ItemData> items, ExpGain exp);
// The same for a purchase, of which a part may arrive day by day. If `may_use`, the player can choose to use
// an item at once; that item is returned.
Task<std::optional<ItemData>> ShowPurchase(Ref<SceneObject> popups, ClientAPI::IoItemResult received,
                                           ExpGain exp, bool may_use);
// Shows the rewards of missions that ended before the player received them.
Task<> ShowExpired(Ref<SceneObject> popups, std::vector<ClientAPI::ExpiredItem> expired);

}
