#pragma once

#include "game/net/api/ClientAPIBase.h"

namespace solvane {

// How often the player can still exchange a gacha's points for a style.
struct PointChangeLineupData {
    int styleId = 0;
    int remainCount = 0;
    FIELDS(PointChangeLineupData, styleId, remainCount)
};

struct GachaData {
    int gachaId = 0;
    int remainCount = 0;
    int tradePoint = 0;
    std::vector<PointChangeLineupData> changeLineupList;
    bool discounted = false;
    int64_t startDate = 0, endDate = 0;
    FIELDS(GachaData, gachaId, remainCount, tradePoint, changeLineupList, discounted, startDate, endDate)
};

// The medals that the player got for the remaining points of a gacha when it ended.
struct GachaMedalData {
    int gachaId = 0;
    int64_t convertedMedal = 0;
    FIELDS(GachaMedalData, gachaId, convertedMedal)
};

struct GachaStyleData {
    int styleId = 0;
    bool newStyle = false;
    FIELDS(GachaStyleData, styleId, newStyle)
};

struct GachaHistoryData {
    int gachaId = 0;
    int64_t drawDate = 0;
    int paidStone = 0, freeStone = 0, ticketNum = 0;
    std::vector<GachaStyleData> gachaStyleList;
    FIELDS(GachaHistoryData, gachaId, drawDate, paidStone, freeStone, ticketNum, gachaStyleList)
};

// `gachaRate` is the chance of drawing a style of this rarity, in thousandths of a percent.
struct RarityRateData {
    int rarity = 0;
    float gachaRate = 0;
    FIELDS(RarityRateData, rarity, gachaRate)
};

struct StyleRateData {
    int styleId = 0;
    float gachaRate = 0;
    int rarity = 0;
    FIELDS(StyleRateData, styleId, gachaRate, rarity)
};

}

// Requests for drawing from gachas, and for exchanging the points that draws earn. If a gacha has ended
// meanwhile or nothing is left in it, the caller has to tell the player.
namespace solvane::ClientAPI {

struct RequestGachaListData : ApiRequestStructBase {
    DERIVED_FIELDS(RequestGachaListData, ApiRequestStructBase)
};
struct ResponseGachaListData : ApiResponseStructBase {
    std::vector<GachaData> gachaList;
    std::vector<GachaMedalData> convertedMedalList;
    DERIVED_FIELDS(ResponseGachaListData, ApiResponseStructBase, gachaList, convertedMedalList)
};
class GachaListAPI final : public ClientAPIBase<RequestGachaListData, ResponseGachaListData> {
public:
    GachaListAPI() : ClientAPIBase("/gacha/list") {}
    void SetRequestParamData() { SetRequestParam(); }

private:
    void Success(const ResponseGachaListData& reply) override;
};

struct RequestGachaDrawData : ApiRequestStructBase {
    int gachaId = 0;
    // `usePaidStone`: the player pays only with gems that were bought. `useGachaTicket`: the player pays with
    // tickets instead of gems.
    bool usePaidStone = false, useGachaTicket = false;
    int count = 0;
    DERIVED_FIELDS(RequestGachaDrawData, ApiRequestStructBase, gachaId, usePaidStone, useGachaTicket, count)
};
struct ResponseGachaDrawData : ApiResponseStructBase {
    std::vector<int> gachaStyleList;
    IoItemResult gachaBonusList;
    int tradePoint = 0;
    // How many draws were left before this one.
    int remainCount = 0;
    int remainFreeStone = 0, remainPaidStone = 0;
    ItemData remainGachaTicket;
    DERIVED_FIELDS(ResponseGachaDrawData, ApiResponseStructBase, gachaStyleList, gachaBonusList, tradePoint,
                   remainCount, remainFreeStone, remainPaidStone, remainGachaTicket)
};
class GachaDrawAPI final : public ClientAPIBase<RequestGachaDrawData, ResponseGachaDrawData> {
public:
    explicit GachaDrawAPI(RequestGachaDrawData in_request_data);

private:
    void Success(const ResponseGachaDrawData& reply) override;
};

struct RequestGachaDetailData : ApiRequestStructBase {
    int gachaId = 0;
    DERIVED_FIELDS(RequestGachaDetailData, ApiRequestStructBase, gachaId)
};
// The rates of a normal draw, and of the draw with a guaranteed rarity (`fix`).
struct ResponseGachaDetailData : ApiResponseStructBase {
    std::vector<StyleRateData> normalStyleRateList, fixStyleRateList;
    std::vector<RarityRateData> normalRarityRateList, fixRarityRateList;
    DERIVED_FIELDS(ResponseGachaDetailData, ApiResponseStructBase, normalStyleRateList, fixStyleRateList,
                   normalRarityRateList, fixRarityRateList)
};
class GachaDetailAPI final : public ClientAPIBase<RequestGachaDetailData, ResponseGachaDetailData> {
public:
    explicit GachaDetailAPI(int in_gachat_id);
    void SetRequestParamData(int detail_request_id) { SetRequestParam().gachaId = detail_request_id; }
};

struct RequestGachaHistoryData : ApiRequestStructBase {
    DERIVED_FIELDS(RequestGachaHistoryData, ApiRequestStructBase)
};
struct ResponseGachaHistoryData : ApiResponseStructBase {
    std::vector<GachaHistoryData> gachaHistory;
    DERIVED_FIELDS(ResponseGachaHistoryData, ApiResponseStructBase, gachaHistory)
};
class GachaHistoryAPI final : public ClientAPIBase<RequestGachaHistoryData, ResponseGachaHistoryData> {
public:
    GachaHistoryAPI() : ClientAPIBase("/gacha/history") {}
    void SetRequestParamData() { SetRequestParam(); }
};

struct RequestGachaTradeData : ApiRequestStructBase {
    int gachaId = 0;
    int styleId = 0;
    DERIVED_FIELDS(RequestGachaTradeData, ApiRequestStructBase, gachaId, styleId)
};
struct ResponseGachaTradeData : ApiResponseStructBase {
    int tradePoint = 0;
    IoItemResult tradeItemList;
    int remainCount = 0;
    DERIVED_FIELDS(ResponseGachaTradeData, ApiResponseStructBase, tradePoint, tradeItemList, remainCount)
};
class GachaTradeAPI final : public ClientAPIBase<RequestGachaTradeData, ResponseGachaTradeData> {
public:
    explicit GachaTradeAPI(RequestGachaTradeData in_request_data);

private:
    void Success(const ResponseGachaTradeData& reply) override;
};

struct RequestGachaExpiredData : ApiRequestStructBase {
    DERIVED_FIELDS(RequestGachaExpiredData, ApiRequestStructBase)
};
struct ResponseGachaExpiredData : ApiResponseStructBase {
    std::vector<GachaMedalData> convertedMedalList;
    DERIVED_FIELDS(ResponseGachaExpiredData, ApiResponseStructBase, convertedMedalList)
};
class GachaExpiredAPI final : public ClientAPIBase<RequestGachaExpiredData, ResponseGachaExpiredData> {
public:
    GachaExpiredAPI() : ClientAPIBase("/gacha/expired") {}
    void SetRequestParamData() { SetRequestParam(); }

private:
    void Success(const ResponseGachaExpiredData& reply) override;
};

}
