/*
 * Lists the shop's offers, checks and reports purchases, and handles the player's age, purchase
 * history and time sales. The same `billingShopItemId` runs through the list, the check, the
 * purchase and the history. The setters start with SetRequestParam, so each call clears the values
 * of the call before. Purchases and started time sales update the game data in Success. For the
 * other endpoints, the caller reads the reply through response().
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"

// Requests for the gem shop, where the player buys gems with real money.
namespace solvane::ClientAPI {

struct BillingShopData {
    int billingShopItemId = 0;
    int count = 0;
    int64_t closeDate = 0;
    FIELDS(BillingShopData, billingShopItemId, count, closeDate)
};

// Passports have an on/off flag in place of the count and closing date in BillingShopData.
struct PassportShopData {
    int billingShopItemId = 0;
    bool enabled = false;
    FIELDS(PassportShopData, billingShopItemId, enabled)
};

struct BillingHistoryData {
    int billingShopItemId = 0;
    int64_t purchasedDate = 0;
    // Kept apart, just as BillingPurchaseAPI credits paid and free gems to two different items.
    int paidStone = 0, freeStone = 0;
    FIELDS(BillingHistoryData, billingShopItemId, purchasedDate, paidStone, freeStone)
};

struct RequestBillingList : ApiRequestStructBase {
    DERIVED_FIELDS(RequestBillingList, ApiRequestStructBase)
};
struct ResponceBillingList : ApiResponseStructBase {
    // Time sales use the same record as normal offers, so only the list they are in tells them
    // apart.
    std::vector<BillingShopData> billingShopList, timeSaleList;
    std::vector<PassportShopData> passportShopList;
    DERIVED_FIELDS(ResponceBillingList, ApiResponseStructBase, billingShopList, timeSaleList,
                   passportShopList)
};
class BillingListAPI final : public ClientAPIBase<RequestBillingList, ResponceBillingList> {
public:
    BillingListAPI() : ClientAPIBase("/billing/list") {}
    // The argument is ignored. The call only resets the record and fills in the common fields
    // again.
    void SetRequestParamData(int /*detail_request_id*/) { SetRequestParam(); }
};

struct RequestBillingCheck : ApiRequestStructBase {
    std::string currensyCode;
    int billingShopItemId = 0;
    int64_t purchaseTime = 0;
    DERIVED_FIELDS(RequestBillingCheck, ApiRequestStructBase, currensyCode, billingShopItemId, purchaseTime)
};
struct ResponceBillingCheck : ApiResponseStructBase {
    // How much money the player has spent this month.
    int monthBilling = 0;
    DERIVED_FIELDS(ResponceBillingCheck, ApiResponseStructBase, monthBilling)
};
// Asks whether the player may buy something. Age and purchase limits can forbid it.
class BillingCheckAPI final : public ClientAPIBase<RequestBillingCheck, ResponceBillingCheck> {
public:
    BillingCheckAPI() : ClientAPIBase("/billing/check") {}
    // The platform code is accepted but not sent, whereas BillingPurchaseAPI does send one.
    void SetRequestParamData(std::string in_currensy_code, int /*in_platform_code*/, int in_billing_shop_id,
                             int64_t in_purchase_time) {
        RequestBillingCheck& request = SetRequestParam();
        request.currensyCode = std::move(in_currensy_code);
        request.billingShopItemId = in_billing_shop_id;
        request.purchaseTime = in_purchase_time;
    }
};

struct RequestBillingPurchase : ApiRequestStructBase {
    int billingShopItemId = 0;
    // The store's data on the purchase.
    std::string purchaseData, signature, receipt, transactionId, currencyCode, price;
    int16_t platformCode = 0;
    int64_t purchaseTime = 0;
    DERIVED_FIELDS(RequestBillingPurchase, ApiRequestStructBase, billingShopItemId, purchaseData, signature,
                   receipt, transactionId, currencyCode, price, platformCode, purchaseTime)
};
struct ResponceBillingPurchase : ApiResponseStructBase {
    // Paid gems go to one item, while free and bonus gems are summed into another. For example,
    // 100 paid, 300 free and 50 bonus gems add 100 to the paid gems and 350 to the free ones.
    int additionalPaidStone = 0, additionalFreeStone = 0, additionalBonusStone = 0;
    IoItemResult itemList;
    DERIVED_FIELDS(ResponceBillingPurchase, ApiResponseStructBase, additionalPaidStone, additionalFreeStone,
                   additionalBonusStone, itemList)
};
// Reports a purchase that the store has confirmed. The server checks and delivers it.
class BillingPurchaseAPI final : public ClientAPIBase<RequestBillingPurchase, ResponceBillingPurchase> {
public:
    BillingPurchaseAPI() : ClientAPIBase("/billing/purchase") {}
    // The strings are taken by value and moved into the record, so a caller that no longer needs a
    // long receipt can move it in without a copy.
    void SetRequestParamData(int in_billing_shop_item_id, std::string in_purchase_data,
                             std::string in_signature, std::string in_receipt, std::string in_transaction_id,
                             std::string in_currency_code, std::string in_price, int in_platform_code,
                             int64_t in_purchase_time);

private:
    void Success(const ResponceBillingPurchase& reply) override;
};

struct RequestBillingHistory : ApiRequestStructBase {
    DERIVED_FIELDS(RequestBillingHistory, ApiRequestStructBase)
};
struct ResponceBillingHistory : ApiResponseStructBase {
    std::vector<BillingHistoryData> billingHistoryList;
    DERIVED_FIELDS(ResponceBillingHistory, ApiResponseStructBase, billingHistoryList)
};
class BillingHistoryAPI final : public ClientAPIBase<RequestBillingHistory, ResponceBillingHistory> {
public:
    BillingHistoryAPI() : ClientAPIBase("/billing/history") {}
    // Nothing beyond the common fields is sent, so the caller can't ask for a certain period.
    void SetRequestParamData() { SetRequestParam(); }
};

struct RequestBillingAge : ApiRequestStructBase {
    // Year and month of the player's birth, in six digits.
    std::string birthMonth;
    DERIVED_FIELDS(RequestBillingAge, ApiRequestStructBase, birthMonth)
};
// Adds nothing to the common reply, so the caller learns only whether the request succeeded.
struct ResponceBillingAge : ApiResponseStructBase {
    DERIVED_FIELDS(ResponceBillingAge, ApiResponseStructBase)
};
class BillingAgeAPI final : public ClientAPIBase<RequestBillingAge, ResponceBillingAge> {
public:
    BillingAgeAPI() : ClientAPIBase("/billing/age") {}
    // Despite the parameter's name, the text goes unchanged into `birthMonth`. So the caller must
    // pass only year and month, such as 199004 for April 1990.
    void SetRequestParamData(std::string in_birth_day) {
        SetRequestParam().birthMonth = std::move(in_birth_day);
    }
};

struct RequestBillingStartTimeSale : ApiRequestStructBase {
    int timeSaleId = 0;
    DERIVED_FIELDS(RequestBillingStartTimeSale, ApiRequestStructBase, timeSaleId)
};
// Has no fields of its own. Success reads `timeSaleIdList` from the common base record.
struct ResponceBillingStartTimeSale : ApiResponseStructBase {
    DERIVED_FIELDS(ResponceBillingStartTimeSale, ApiResponseStructBase)
};
class BillingStartTimeSaleAPI final
    : public ClientAPIBase<RequestBillingStartTimeSale, ResponceBillingStartTimeSale> {
public:
    BillingStartTimeSaleAPI() : ClientAPIBase("/billing/startTimeSale") {}
    void SetRequestParamData(int in_time_sale_id) { SetRequestParam().timeSaleId = in_time_sale_id; }

private:
    // Takes over the server's list instead of adding the requested id, so that the local sales
    // match the server's.
    void Success(const ResponceBillingStartTimeSale& reply) override;
};

}
