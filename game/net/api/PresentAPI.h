#pragma once

#include "game/net/api/ClientAPIBase.h"

// The present box, and the sale of items.
namespace solvane::ClientAPI {

namespace List {
struct PresentData {
    int64_t presentId = 0;
    // Of the title's text, with what is put into it.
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

// A page, from 0; the end is included.
struct RequestPresentListData : ApiRequestStructBase {
    int startIndex = 0, endIndex = 0;
    DERIVED_FIELDS(RequestPresentListData, ApiRequestStructBase, startIndex, endIndex)
};
struct ResponsePresentListData : ApiResponseStructBase {
    std::vector<List::PresentData> items;
    // Of the whole box.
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
    // What was received, and what stayed as the player holds too much of it or came too late.
    std::vector<int64_t> presentList, limitList;
    // What the player holds of it now, his experience included.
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
    // Called with the button that closed the pop-up of a failed connection.
    void SetFailedCallback(Callback<int> callback) { _failed_callback_action = std::move(callback); }

private:
    void Success(const ResponsePresentGetData& reply) override;
    void Failure() override;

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
    // What the player holds after the sale: money, and the rest of what was sold.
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
