#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/PlayerRecords.h"

// Requests for the daily login and its bonuses, the menus' notification badges, and the rewards for birthday
// stories, advertisements and serial codes.
namespace solvane::ClientAPI {

using RequestLoginBonusData = ApiRequestStructBase;
struct ResponseLoginBonusData : ApiResponseStructBase {
    // Whether this is the first login of a new day.
    bool newDay = false;
    std::vector<LoginBonusData> loginBonusRewardList;
    DERIVED_FIELDS(ResponseLoginBonusData, ApiResponseStructBase, newDay, loginBonusRewardList)
};
class LoginBonusAPI final : public ClientAPIBase<RequestLoginBonusData, ResponseLoginBonusData> {
public:
    LoginBonusAPI() : ClientAPIBase("/user/login") {}

private:
    // Sets the game's clock to the server's time. The server puts the bonuses into the present box, so only
    // the box's badge is updated.
    void Success(const ResponseLoginBonusData& reply) override;
};

using RequestBadgeData = ApiRequestStructBase;
struct ResponseBadgeData : ApiResponseStructBase {
    int present = 0;
    bool gachaMark = false, gachaFree = false, friend_ = false;
    DERIVED_FIELDS(ResponseBadgeData, ApiResponseStructBase, present, gachaMark, gachaFree, friend_)
};
class BadgeAPI final : public ClientAPIBase<RequestBadgeData, ResponseBadgeData> {
public:
    BadgeAPI() : ClientAPIBase("/user/getBadge") {}

private:
    void Success(const ResponseBadgeData& reply) override;
};

struct RequestBirthdayEventData : ApiRequestStructBase {
    std::string birthdayAdvId;
    DERIVED_FIELDS(RequestBirthdayEventData, ApiRequestStructBase, birthdayAdvId)
};
struct ResponceBirthdayEventData : ApiResponseStructBase {
    std::vector<ItemDataAPI> rewardList;
    DERIVED_FIELDS(ResponceBirthdayEventData, ApiResponseStructBase, rewardList)
};
class BirthdayEventAPI final : public ClientAPIBase<RequestBirthdayEventData, ResponceBirthdayEventData> {
public:
    BirthdayEventAPI() : ClientAPIBase("/user/birthdayAdv/view") {}
    void SetRequestParam(int birthday_id) {
        ClientAPIBase::SetRequestParam().birthdayAdvId = std::to_string(birthday_id);
    }

private:
    void Success(const ResponceBirthdayEventData& reply) override;
};

using RequestGetAdvertisementRewardData = ApiRequestStructBase;
struct ResponceGetAdvertisementRewardData : ApiResponseStructBase {
    IoItemResult rewardItem;
    // How many more advertisements the player can watch today.
    int watchLimit = 0;
    DERIVED_FIELDS(ResponceGetAdvertisementRewardData, ApiResponseStructBase, rewardItem, watchLimit)
};
class GetAdvertisementRewardAPI final
    : public ClientAPIBase<RequestGetAdvertisementRewardData, ResponceGetAdvertisementRewardData> {
public:
    GetAdvertisementRewardAPI() : ClientAPIBase("/user/getAdvertisementReward") {}

private:
    void Success(const ResponceGetAdvertisementRewardData& reply) override;
};

struct RequestSerialCodeData : ApiRequestStructBase {
    std::string serialCode;
    DERIVED_FIELDS(RequestSerialCodeData, ApiRequestStructBase, serialCode)
};
struct SerialCodeReward {
    int serialCodeRewardId = 0;
    std::vector<ItemData> rewardList;
    FIELDS(SerialCodeReward, serialCodeRewardId, rewardList)
};
struct ResponseSerialCodeData : ApiResponseStructBase {
    int statusCode = 0;
    std::vector<SerialCodeReward> allRewardList;
    DERIVED_FIELDS(ResponseSerialCodeData, ApiResponseStructBase, statusCode, allRewardList)
};
class SerialCodeAPI final : public ClientAPIBase<RequestSerialCodeData, ResponseSerialCodeData> {
public:
    SerialCodeAPI() : ClientAPIBase("/serialcode/use") {}
    void SetRequestParamData(std::string input_code) {
        ClientAPIBase::SetRequestParam().serialCode = std::move(input_code);
    }

private:
    // The server puts the rewards into the present box, so only the box's badge is updated.
    void Success(const ResponseSerialCodeData& reply) override;
};

}
