#include "game/menus/rewards/Receipt.h"

#include "game/battle/ui/PlayerRankUp.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ItemReceiptPopup.h"

namespace solvane {

Task<> ShowReceipt(Ref<SceneObject> popups, ClientAPI::IoItemResult received, ExpGain exp) {
    const auto receipt =
        co_await CreatePopup<ItemReceiptPopup>("UI/ItemReceiptPopup", popups, WindowInitDataBase());
    receipt->SetDatas(received.addItemList, received.presentList);
    co_await receipt->Ask();
    co_await PlayerRankUp::Celebrate(exp, popups);
}

Task<> ShowReceipt(Ref<SceneObject> popups, std::vector<ItemData> items, ExpGain exp) {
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
