#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

// Shows the items that the player has received, including those sent to the present box for lack of room, and
// celebrates a new rank. Returns when the player has closed all pop-ups.
Task<> ShowReceipt(Ref<SceneObject> popups, ClientAPI::IoItemResult received, ExpGain exp);
Task<> ShowReceipt(Ref<SceneObject> popups, std::vector<ItemData> items, ExpGain exp);
// Like ShowReceipt, for a purchase: some of its items may arrive only on the following days. With `may_use`,
// the player can choose to use one of the items at once, and the function returns that item.
Task<std::optional<ItemData>> ShowPurchase(Ref<SceneObject> popups, ClientAPI::IoItemResult received,
                                           ExpGain exp, bool may_use);
// Shows the rewards that the player hadn't collected when the missions ended.
Task<> ShowExpired(Ref<SceneObject> popups, std::vector<ClientAPI::ExpiredItem> expired);

}
