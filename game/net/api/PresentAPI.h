#pragma once

#include "game/net/api/ClientAPIBase.h"

// Requests for the present box, and for selling items.
namespace solvane::ClientAPI {

namespace List {
struct PresentData {
    int64_t presentId = 0;
    // The id of the title's text, and the parameters that are inserted into the text.
    int presentTitleId = 0;
    std::string presentTitleParam1, presentTitleParam2, presentTitleParam3;
    int64_t expiry = 0;
    ItemData item;
    FIELDS(PresentData, presentId, presentTitleId, presentTitleParam1, presentTitleParam2, presentTitleParam3,
           expiry, item)
};
}
namespace Log {
struct PresentData {
    int64_t receivedAt = 0;
    int64_t presentId = 0;
    int presentTitleId = 0;
    std::string presentTitleParam1, presentTitleParam2, presentTitleParam3;
    int64_t expiry = 0;
    ItemData item;
    FIELDS(PresentData, receivedAt, presentId, presentTitleId, presentTitleParam1, presentTitleParam2,
           presentTitleParam3, expiry, item)
};
}

// Requests a part of the list of presents. The indexes begin at 0, and `endIndex` is included.
struct RequestPresentListData : ApiRequestStructBase {
    int startIndex = 0, endIndex = 0;
    DERIVED_FIELDS(RequestPresentListData, ApiRequestStructBase, startIndex, endIndex)
};
struct ResponsePresentListData : ApiResponseStructBase {
    std::vector<List::PresentData> items;
    // The number of presents in the whole box.
    int presentCount = 0;
    DERIVED_FIELDS(ResponsePresentListData, ApiResponseStructBase, items, presentCount)
};
class PresentListAPI final : public ClientAPIBase<RequestPresentListData, ResponsePresentListData> {
public:
    PresentListAPI() : ClientAPIBase("/present/list") {}
    void SetRequestParam(int start, int end);

private:
    void Success(const ResponsePresentListData& reply) override;
};

struct RequestPresentLogData : ApiRequestStructBase {
    int startIndex = 0, endIndex = 0;
    DERIVED_FIELDS(RequestPresentLogData, ApiRequestStructBase, startIndex, endIndex)
};
struct ResponsePresentLogData : ApiResponseStructBase {
    std::vector<Log::PresentData> items;
    int presentCount = 0;
    DERIVED_FIELDS(ResponsePresentLogData, ApiResponseStructBase, items, presentCount)
};
class PresentLogAPI final : public ClientAPIBase<RequestPresentLogData, ResponsePresentLogData> {
public:
    PresentLogAPI() : ClientAPIBase("/present/log") {}
    void SetRequestParam(int start, int end);
};

struct RequestPresentGetData : ApiRequestStructBase {
    std::vector<int64_t> presentIds;
    DERIVED_FIELDS(RequestPresentGetData, ApiRequestStructBase, presentIds)
};
struct ResponsePresentGetData : ApiResponseStructBase {
    // The presents that were received, and those that stayed in the box because the player can't hold more of
    // the item.
    std::vector<int64_t> presentList, limitList;
    // The player's new totals of the received items, and of the player's experience.
    std::vector<InsItemData> itemList;
    std::vector<int> newCharacterIdList;
    std::vector<int64_t> expiredList;
    DERIVED_FIELDS(ResponsePresentGetData, ApiResponseStructBase, presentList, limitList, itemList,
                   newCharacterIdList, expiredList)
};
class PresentGetAPI final : public ClientAPIBase<RequestPresentGetData, ResponsePresentGetData> {
public:
    PresentGetAPI() : ClientAPIBase("/present/get", {.retries = false}) {}
    void SetRequestParam(std::vector<int64_t> ids) {
        ClientAPIBase::SetRequestParam().presentIds = std::move(ids);
    }
    // If the connection fails and no present has arrived, a pop-up tells the player. The callback gets the
    // number of the button that closed it.
    void SetFailedCallback(Callback<int> callback) { _failed_callback_action = std::move(callback); }

private:
    void Success(const ResponsePresentGetData& reply) override;
    // Looks in the history for the presents that have arrived although the reply was lost.
    Task<std::shared_ptr<const ApiResponseStructBase>> Failure() override;
    void TellFailure() const;

    Callback<int> _failed_callback_action;
};

struct RequestItemSaleData : ApiRequestStructBase {
    std::vector<InsItemData> saleItemList;
    DERIVED_FIELDS(RequestItemSaleData, ApiRequestStructBase, saleItemList)
};
struct ResponseItemSaleData : ApiResponseStructBase {
    enum class ManipulateItemResultStatus {
        SUCCESS,
        OVERFLOW_IGNORE,
        OVERFLOW_EXCHANGE,
        OVERFLOW_PRESENT_BOX,
        SHORTAGE_EXCHANGE,
        ALL_PRESENT_BOX,
        EXPIRED
    };
    int result = 0;
    // The player's money after the sale, and how many of the sold items the player has left.
    ItemData currencry;
    std::vector<InsItemData> saleResultList;
    DERIVED_FIELDS(ResponseItemSaleData, ApiResponseStructBase, result, currencry, saleResultList)
};
class ItemSaleAPI final : public ClientAPIBase<RequestItemSaleData, ResponseItemSaleData> {
public:
    explicit ItemSaleAPI(const RequestItemSaleData& request = {}) : ClientAPIBase("/item/sale") {
        _requestParam.saleItemList = request.saleItemList;
    }
    void SetRequestParam(std::vector<InsItemData> sold) { _requestParam.saleItemList = std::move(sold); }

private:
    void Success(const ResponseItemSaleData& reply) override;
};

}
