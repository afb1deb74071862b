#include "game/menus/shop/Purchases.h"

#include "engine/core/Error.h"
#include "engine/device/PlatformServices.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/rewards/Receipt.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/net/api/BillingAPI.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/StatusCode.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SVAttribution.h"
#include "game/platform/TimeUtility.h"

namespace solvane {
namespace {

using ClientAPI::StatusCode;

// Returns whether the error means that the server has already delivered the purchase.
bool WasDelivered(const ClientAPI::ErrorResponce& error) {
    return error.code == std::to_string(int(StatusCode::GooglePlayOrderIDAlreadyUse)) ||
           error.code == std::to_string(int(StatusCode::AppStoreOrderIDAlreadyUse));
}

// Completes a purchase that the server has delivered.
void Close(const StorePurchase& purchase) {
    // Save the purchase's id, so that the game doesn't ask for a second delivery if the store reports the
    // purchase again.
    auto& verified = GameDataAccessor::instance()->system->_verified_product_transaction_id_list;
    if (verified.insert(purchase.transactionId).second) SaveDataManager::instance()->Save();
    try {
        Store::Confirm(purchase.transactionId);
    } catch (const Error& error) {
        // The store still lists the purchase, so the next call of DeliverPurchases confirms it. The saved id
        // prevents a second delivery.
        log::Error("the delivered purchase could not be confirmed to the store: {}", error.what());
    }
}

Task<std::optional<ItemData>> Deliver(StorePurchase purchase, int goods, Ref<SceneObject> popups,
                                      bool may_use) {
    const auto& verified = GameDataAccessor::instance()->system->_verified_product_transaction_id_list;
    if (verified.contains(purchase.transactionId)) {
        Close(purchase);
        co_return std::nullopt;
    }
    auto api = std::make_shared<ClientAPI::BillingPurchaseAPI>();
    api->SetRequestParamData(goods, purchase.purchaseData, purchase.signature, purchase.receipt,
                             purchase.transactionId, purchase.currency, fmt::format("{}", purchase.price),
                             PLATFORM_TYPE, SystemUtility::GetUnixTime());
    const auto answer = co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api);
    GemShopMenuScene::_iap_log_list->push_back(
        fmt::format("{} {}: {}", purchase.transactionId, purchase.productId,
                    answer ? "delivered" : "error " + answer.error->code));
    if (answer || WasDelivered(*answer.error)) Close(purchase);
    if (!answer) {
        co_await RefreshPlayer();
        co_return std::nullopt;
    }
    if (const auto attribution = SVAttribution::instance())
        attribution->trackBillingEvent(purchase.price, purchase.currency);
    const ClientAPI::ResponceBillingPurchase& reply = *api->response();
    ClientAPI::IoItemResult received = reply.itemList;
    for (const auto& [id, count] :
         {std::pair(GameDefine::ITEM_FREE_GEM, reply.additionalFreeStone + reply.additionalBonusStone),
          {GameDefine::ITEM_PAID_GEM, reply.additionalPaidStone}})
        if (count > 0)
            received.addItemList.insert(received.addItemList.begin(),
                                        {.itemType = int(ItemType::Stone), .itemId = id, .itemNum = count});
    co_return co_await ShowPurchase(popups, received, reply.playerExp, may_use);
}

}

Task<std::optional<ItemData>> DeliverPurchases(Ref<SceneObject> popups, bool may_use) {
    std::optional<ItemData> wanted;
    for (const StorePurchase& purchase : Store::Pending()) {
        const auto product =
            MasterDataAccessor::instance()->GetPlatformBillingMasterData(purchase.productId, PLATFORM_TYPE);
        if (!product) {
            log::Warning("the purchased product {} is in no master table", purchase.productId);
            continue;
        }
        // Only one item can be used now. Once the player has chosen it, offer no other.
        const bool may_choose = may_use && !wanted;
        const auto chosen = co_await Deliver(purchase, product->billing_shop_item_id, popups, may_choose);
        if (chosen) wanted = chosen;
    }
    co_return wanted;
}

}
