/*
 * Packs a store purchase into a request, and credits the gems and items that the server grants for
 * it. The amounts come from the reply, not from the shop's list. Starting a time sale updates the
 * local list of sales.
 */
#include "game/net/api/BillingAPI.h"

#include "engine/core/Numbers.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"

namespace solvane::ClientAPI {

void BillingPurchaseAPI::SetRequestParamData(int in_billing_shop_item_id, std::string in_purchase_data,
                                             std::string in_signature, std::string in_receipt,
                                             std::string in_transaction_id, std::string in_currency_code,
                                             std::string in_price, int in_platform_code,
                                             int64_t in_purchase_time) {
    RequestBillingPurchase& request = SetRequestParam();
    request.billingShopItemId = in_billing_shop_item_id;
    request.purchaseData = std::move(in_purchase_data);
    request.signature = std::move(in_signature);
    request.receipt = std::move(in_receipt);
    request.transactionId = std::move(in_transaction_id);
    request.currencyCode = std::move(in_currency_code);
    request.price = std::move(in_price);
    // The record holds 16 bits, so the code has to lie between -32768 and 32767.
    request.platformCode = int16_t(in_platform_code);
    request.purchaseTime = in_purchase_time;
}

void BillingPurchaseAPI::Success(const ResponceBillingPurchase& reply) {
    SystemUtility::AddItem(GameDefine::ITEM_PAID_GEM, reply.additionalPaidStone);
    // Free and bonus gems go to the same item: 300 and 50 add 350. The sum is formed in 64 bits
    // because 2,000,000,000 + 200,000,000 would overflow an int. The cast then brings it back into
    // range.
    SystemUtility::AddItem(GameDefine::ITEM_FREE_GEM, SaturatingCast<int>(int64_t(reply.additionalFreeStone) +
                                                                          reply.additionalBonusStone));
    SystemUtility::AddReward(reply.itemList);
}

void BillingStartTimeSaleAPI::Success(const ResponceBillingStartTimeSale& reply) {
    // Replaces the whole list, so sales missing from the reply disappear.
    GameDataAccessor::instance()->system->user.time_sale_list_ = reply.timeSaleIdList;
}

}
