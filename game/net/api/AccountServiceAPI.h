#pragma once

#include "game/net/api/ClientAPIBase.h"

// Requests for deleting the account, and for using it on another device ("data link").
namespace solvane::ClientAPI {

// Endpoints with these traits can also be called before the game has downloaded the master data. With
// `dataLinkTraits`, the caller has to show errors to the player.
inline constexpr EndpointTraits noMasterCheck = {.checksMasterVersion = false};
inline constexpr EndpointTraits dataLinkTraits = {.checksMasterVersion = false, .errorPopup = false};

using RequestAccountDeleteReservationData = ApiRequestStructBase;
using ResponseAccountDeleteReservationData = ApiResponseStructBase;
class AccountDeleteReservationAPI final
    : public ClientAPIBase<RequestAccountDeleteReservationData, ResponseAccountDeleteReservationData> {
public:
    AccountDeleteReservationAPI() : ClientAPIBase("/user/delete/reservation", noMasterCheck) {}
};

struct RequestAccountDeleteReservationCanselData : ApiRequestStructBase {
    std::string deviceToken;
    DERIVED_FIELDS(RequestAccountDeleteReservationCanselData, ApiRequestStructBase, deviceToken)
};
using ResponseAccountDeleteReservationCanselData = ApiResponseStructBase;
class AccountDeleteReservationCanselAPI final
    : public ClientAPIBase<RequestAccountDeleteReservationCanselData,
                           ResponseAccountDeleteReservationCanselData> {
public:
    AccountDeleteReservationCanselAPI();
};

// How the player can sign in to the account on another device: with a password, or with the platform's own
// account.
enum class LinkageType { Password = 1, Android = 2, IOS = 3 };

struct RequestDataLinkCheckData : ApiRequestStructBase {
    int linkageType = 0;
    std::string token;
    int64_t playerId = 0;
    DERIVED_FIELDS(RequestDataLinkCheckData, ApiRequestStructBase, linkageType, token, playerId)
};
struct ResponseDataLinkCheckData : ApiResponseStructBase {
    int64_t playerId = 0;
    std::string playerName, token;
    DERIVED_FIELDS(ResponseDataLinkCheckData, ApiResponseStructBase, playerId, playerName, token)
};
// Asks for the id and name of the account that a data link would move to this device.
class DataLinkCheckAPI final : public ClientAPIBase<RequestDataLinkCheckData, ResponseDataLinkCheckData> {
public:
    DataLinkCheckAPI() : ClientAPIBase("/user/dataLinkage/check", dataLinkTraits) {}
    void SetRequestParam(int type, std::string token, int64_t playerId);
};

struct RequestDataLinkExecutionData : ApiRequestStructBase {
    int linkageType = 0;
    int64_t playerId = 0;
    std::string token, deviceToken;
    int dmmViewerId = 0;
    std::string dmmOnetimeToken, dmmGamesId, dmmGamesIdSignature;
    DERIVED_FIELDS(RequestDataLinkExecutionData, ApiRequestStructBase, linkageType, playerId, token,
                   deviceToken, dmmViewerId, dmmOnetimeToken, dmmGamesId, dmmGamesIdSignature)
};
using ResponseDataLinkExecutionData = ApiResponseStructBase;
class DataLinkExecutionAPI final
    : public ClientAPIBase<RequestDataLinkExecutionData, ResponseDataLinkExecutionData> {
public:
    DataLinkExecutionAPI() : ClientAPIBase("/user/dataLinkage", dataLinkTraits) {}
    void SetRequestParam(int type, std::string token, int64_t playerId);

private:
    // Marks the party in the game data as outdated, as it belongs to the previous account.
    void Success(const ResponseDataLinkExecutionData& reply) override;
};

using RequestDataLinkRescissionData = ApiRequestStructBase;
using ResponseDataLinkRescissionData = ApiResponseStructBase;
class DataLinkRescissionAPI final
    : public ClientAPIBase<RequestDataLinkRescissionData, ResponseDataLinkRescissionData> {
public:
    DataLinkRescissionAPI() : ClientAPIBase("/user/dataLinkage/rescission", noMasterCheck) {}

private:
    void Success(const ResponseDataLinkRescissionData& reply) override;
};

struct RequestDataLinkSettingsData : ApiRequestStructBase {
    int linkageType = 0;
    std::string token;
    DERIVED_FIELDS(RequestDataLinkSettingsData, ApiRequestStructBase, linkageType, token)
};
using ResponseDataLinkSettingsData = ApiResponseStructBase;
class DataLinkSettingsAPI final
    : public ClientAPIBase<RequestDataLinkSettingsData, ResponseDataLinkSettingsData> {
public:
    DataLinkSettingsAPI() : ClientAPIBase("/user/dataLinkage/setting", dataLinkTraits) {}
    void SetRequestParam(int type, std::string token);

private:
    void Success(const ResponseDataLinkSettingsData& reply) override;
};

using RequestDataLinkStatusCheckData = ApiRequestStructBase;
struct ResponseDataLinkStatusCheckData : ApiResponseStructBase {
    bool dataLink = false;
    DERIVED_FIELDS(ResponseDataLinkStatusCheckData, ApiResponseStructBase, dataLink)
};
class DataLinkStatusCheckAPI final
    : public ClientAPIBase<RequestDataLinkStatusCheckData, ResponseDataLinkStatusCheckData> {
public:
    DataLinkStatusCheckAPI() : ClientAPIBase("/user/dataLinkage/checkStatus", noMasterCheck) {}
};

}
