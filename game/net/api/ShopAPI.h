/*
 * Describes the goods on sale and the requests that list or buy them. The exchange shop and its
 * daily offers come in one list request, while a field shop is asked for by its type. Each
 * purchase sends an id and a count, and its reply brings the goods and the remaining payment
 * items, which Success stores locally.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"

namespace solvane {

// Not the same type as Shop::ShopData below: this one belongs to the tabs of the exchange shop and
// also has a displayOrder.
struct ShopData {
    int shopItemId = 0, itemId = 0;
    int remainCount = 0;
    int64_t openDate = 0, closeDate = 0;
    int displayOrder = 0;
    FIELDS(ShopData, shopItemId, itemId, remainCount, openDate, closeDate, displayOrder)
};

// One tab of the exchange shop, with its goods.
struct ShopInfo {
    int type = 0, id = 0;
    std::vector<ShopData> shopList;
    FIELDS(ShopInfo, type, id, shopList)
};

// Daily goods are bought by dailyItemSpecialId or a similar id of their own kind, through
// ShopDailyDataAPI and not ShopPurchaseDataAPI.
struct DailyShopData {
    int dailyItemSpecialId = 0, frameNum = 0, itemId = 0;
    int remainCount = 0;
    int64_t openDate = 0, closeDate = 0;
    FIELDS(DailyShopData, dailyItemSpecialId, frameNum, itemId, remainCount, openDate, closeDate)
};

// Goods of the shops that the player visits in the game world.
namespace Shop {

struct ShopDataBase {
    int itemId = 0;
    int remainCount = 0;
    int64_t openDate = 0, closeDate = 0;
    FIELDS(ShopDataBase, itemId, remainCount, openDate, closeDate)
};

// Adds the id of the offer to the goods. The itemId in the base says what is sold, whereas
// shopItemId tells apart the offers themselves.
struct ShopData : ShopDataBase {
    int shopItemId = 0;
    DERIVED_FIELDS(ShopData, ShopDataBase, shopItemId)
};

}
}

// Requests for the shops where the player pays with items.
namespace solvane::ClientAPI {

struct RequestShopListData : ApiRequestStructBase {
    DERIVED_FIELDS(RequestShopListData, ApiRequestStructBase)
};
// Success keeps only the timestamp from the base struct. Whoever sent the request has to take both
// lists from the reply.
struct ResponseShopListData : ApiResponseStructBase {
    std::vector<ShopInfo> shopInfoList;
    std::vector<DailyShopData> daillyShopList;
    DERIVED_FIELDS(ResponseShopListData, ApiResponseStructBase, shopInfoList, daillyShopList)
};
class ShopListDataAPI final : public ClientAPIBase<RequestShopListData, ResponseShopListData> {
public:
    ShopListDataAPI() : ClientAPIBase("/shop/list") {}
    // The request has no fields of its own, so the reference that the base method returns isn't
    // needed.
    void SetRequestParam() { ClientAPIBase::SetRequestParam(); }

private:
    void Success(const ResponseShopListData& reply) override;
};

struct RequestFieldShopListData : ApiRequestStructBase {
    int shopTypeId = 0;
    DERIVED_FIELDS(RequestFieldShopListData, ApiRequestStructBase, shopTypeId)
};
struct ResponseFieldShopListData : ApiResponseStructBase {
    std::vector<Shop::ShopData> shopList;
    DERIVED_FIELDS(ResponseFieldShopListData, ApiResponseStructBase, shopList)
};
// Has no Success of its own, so a reply changes no player data here and only serves the caller.
class FieldShopListAPI final : public ClientAPIBase<RequestFieldShopListData, ResponseFieldShopListData> {
public:
    FieldShopListAPI() : ClientAPIBase("/shop/field/list") {}
    void SetRequestParam(int shop_type_id) { ClientAPIBase::SetRequestParam().shopTypeId = shop_type_id; }
};

struct RequestPurchaseData : ApiRequestStructBase {
    int shopItemId = 0;
    int count = 0;
    DERIVED_FIELDS(RequestPurchaseData, ApiRequestStructBase, shopItemId, count)
};
struct ResponsePurchaseData : ApiResponseStructBase {
    IoItemResult purchasedItemList;
    // The items with which the player has paid, each with the number that the player has left.
    std::vector<ItemData> consumedItemList;
    // How often the player can still buy the goods; -1 if there is no limit.
    int remainCount = 0;
    DERIVED_FIELDS(ResponsePurchaseData, ApiResponseStructBase, purchasedItemList, consumedItemList,
                   remainCount)
};
class ShopPurchaseDataAPI final : public ClientAPIBase<RequestPurchaseData, ResponsePurchaseData> {
public:
    ShopPurchaseDataAPI() : ClientAPIBase("/shop/purchase") {}
    // The base method must be named with its class, because this overload hides it.
    void SetRequestParam(int id, int count) {
        RequestPurchaseData& request = ClientAPIBase::SetRequestParam();
        request.shopItemId = id;
        request.count = count;
    }

private:
    void Success(const ResponsePurchaseData& reply) override;
};

struct RequestDailyData : ApiRequestStructBase {
    int dailyShopItemId = 0;
    int count = 0;
    DERIVED_FIELDS(RequestDailyData, ApiRequestStructBase, dailyShopItemId, count)
};
// TakePurchase reads this reply and ResponsePurchaseData through the same template, so
// purchasedItemList and consumedItemList must keep the same names in both.
struct ResponseDailyData : ApiResponseStructBase {
    IoItemResult purchasedItemList;
    std::vector<ItemData> consumedItemList;
    int remainCount = 0;
    DERIVED_FIELDS(ResponseDailyData, ApiResponseStructBase, purchasedItemList, consumedItemList, remainCount)
};
class ShopDailyDataAPI final : public ClientAPIBase<RequestDailyData, ResponseDailyData> {
public:
    ShopDailyDataAPI() : ClientAPIBase("/shop/daily") {}
    void SetRequestParam(int id, int count) {
        RequestDailyData& request = ClientAPIBase::SetRequestParam();
        request.dailyShopItemId = id;
        request.count = count;
    }

private:
    // Leaves remainCount alone; a caller that shows how many are left must read it from the reply.
    void Success(const ResponseDailyData& reply) override;
};

}
