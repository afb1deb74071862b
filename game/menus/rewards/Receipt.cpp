/*
 * Shows pop-ups for items the player has received or missed. Receipts and purchases share Show,
 * which waits for the item pop-up and then for the rank celebration. Expired rewards use the same
 * pop-up without the celebration.
 */
#include "game/menus/rewards/Receipt.h"

#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/ItemUse.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ItemReceiptPopup.h"

namespace solvane {

static Task<bool> Show(Ref<SceneObject> popups, ClientAPI::IoItemResult received, ExpGain exp, bool may_use,
                       const char* warning = "ITEM_RECEIVED_WARNING_TEXT_0") {
    const auto receipt =
        co_await CreatePopup<ItemReceiptPopup>("UI/ItemReceiptPopup", popups, WindowInitDataBase());
    receipt->SetDatas(received.addItemList, received.presentList);
    receipt->_warningLabel1->text = LocalizeManager::instance()->GetLocalizedString("Menu", warning);
    // Shared with the callback, which the pop-up holds, so the flag doesn't depend on the life of
    // this coroutine.
    const auto uses = std::make_shared<bool>(false);
    if (may_use) receipt->SetUse([uses] { *uses = true; });
    co_await receipt->Ask();
    // Runs after the receipt has been answered, so the two don't overlap.
    co_await PlayerRankUp::Celebrate(exp, popups);
    co_return *uses;
}

Task<> ShowReceipt(Ref<SceneObject> popups, ClientAPI::IoItemResult received, ExpGain exp) {
    co_await Show(std::move(popups), std::move(received), exp, false);
}

Task<std::optional<ItemData>> ShowPurchase(Ref<SceneObject> popups, ClientAPI::IoItemResult received,
                                           ExpGain exp, bool may_use) {
    std::optional<ItemData> usable;
    // Picks the first item that has a use and isn't a Stone. This must happen before `received` is
    // moved into Show. Without `may_use`, nothing is picked and the pop-up offers no use.
    for (const ClientAPI::InsItemData& item : received.addItemList)
        if (const auto type = ItemType(item.itemType);
            may_use && !usable && type != ItemType::Stone && FindItemUse(type, item.itemId))
            usable = {item.itemType, item.itemId, item.itemNum};
    // If the player doesn't choose to use the item, the caller gets an empty result.
    if (!co_await Show(std::move(popups), std::move(received), exp, bool(usable), "ITEM_RECEIVED_IN_BOX"))
        usable.reset();
    co_return usable;
}

Task<> ShowReceipt(Ref<SceneObject> popups, std::vector<ItemData> items, ExpGain exp) {
    // Converts the items to the server's record type for the other overload. `presentList` stays
    // empty.
    ClientAPI::IoItemResult received;
    for (const ItemData& item : items)
        received.addItemList.push_back(
            {.itemType = item.itemType, .itemId = item.itemId, .itemNum = item.itemNum});
    return ShowReceipt(std::move(popups), std::move(received), exp);
}

Task<> ShowExpired(Ref<SceneObject> popups, std::vector<ClientAPI::ExpiredItem> expired) {
    const auto receipt =
        co_await CreatePopup<ItemReceiptPopup>("UI/ItemReceiptPopup", popups, WindowInitDataBase());
    receipt->SetDatas(expired);
    co_await receipt->Ask();
}

}
