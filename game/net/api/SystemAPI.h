#pragma once

#include "game/net/api/ClientAPIBase.h"

// The requests with which a session starts: the access check, the account, the master data, and the player's
// starting data.
namespace solvane::ClientAPI {

// Traits of endpoints that are called before there is a session or master data.
inline constexpr EndpointTraits beforeLogin = {.needLogin = false, .checksMasterVersion = false};

struct ReqAccessServer : ApiRequestStructBase {
    std::string romSignature;
    DERIVED_FIELDS(ReqAccessServer, ApiRequestStructBase, romSignature)
};
struct ResAccessServer : ApiResponseStructBase {
    std::optional<RedirectInfo> info;
    DERIVED_FIELDS(ResAccessServer, ApiResponseStructBase, info)
};
// Asks which hosts the game must use. If the reply names another host for requests, all endpoints that are
// created afterwards use it.
class CheckAccessServerAPI final : public ClientAPIBase<ReqAccessServer, ResAccessServer> {
public:
    CheckAccessServerAPI();

private:
    void Success(const ResAccessServer& reply) override;
};

struct ReqCreateAccount : ApiRequestStructBase {
    std::string deviceId, osVersion, model;
    int dmmViewerId = 0;
    std::string dmmOnetimeToken, dmmGamesId, dmmGamesIdSignature;
    DERIVED_FIELDS(ReqCreateAccount, ApiRequestStructBase, deviceId, osVersion, model, dmmViewerId,
                   dmmOnetimeToken, dmmGamesId, dmmGamesIdSignature)
};
struct ResCreateAccount : ApiResponseStructBase {
    std::string sessionToken, userId;
    int64_t playerId = 0;
    std::string deviceToken;
    int64_t friendCode = 0;
    DERIVED_FIELDS(ResCreateAccount, ApiResponseStructBase, sessionToken, userId, playerId, deviceToken,
                   friendCode)
};
class CreateAccountAPI final : public ClientAPIBase<ReqCreateAccount, ResCreateAccount> {
public:
    CreateAccountAPI();

private:
    void Success(const ResCreateAccount& reply) override;
};

struct ReqGenerateSession : ApiRequestStructBase {
    std::string osVersion, model, deviceToken;
    int dmmViewerId = 0;
    std::string dmmGamesId;
    DERIVED_FIELDS(ReqGenerateSession, ApiRequestStructBase, osVersion, model, deviceToken, dmmViewerId,
                   dmmGamesId)
};
struct ResGenerateSession : ApiResponseStructBase {
    std::string sessionToken, userId;
    int64_t playerId = 0, accountDeleteDate = 0;
    int initType = 0;
    DERIVED_FIELDS(ResGenerateSession, ApiResponseStructBase, sessionToken, userId, playerId,
                   accountDeleteDate, initType)
};
class GenerateSessionAPI final : public ClientAPIBase<ReqGenerateSession, ResGenerateSession> {
public:
    GenerateSessionAPI();

private:
    void Success(const ResGenerateSession& reply) override;
};

struct ReqMasterIndex : ApiRequestStructBase {
    DERIVED_FIELDS(ReqMasterIndex, ApiRequestStructBase)
};
struct ResMasterIndex : ApiResponseStructBase {
    std::string masterIndexName;
    int64_t masterIndexRawSize = 0, masterIndexDlSize = 0;
    DERIVED_FIELDS(ResMasterIndex, ApiResponseStructBase, masterIndexName, masterIndexRawSize,
                   masterIndexDlSize)
};
class GetMasterIndexAPI final : public ClientAPIBase<ReqMasterIndex, ResMasterIndex> {
public:
    GetMasterIndexAPI() : ClientAPIBase("/system/index", beforeLogin) {}
};

struct ReqCreateUserData : ApiRequestStructBase {
    int initType = 0;
    DERIVED_FIELDS(ReqCreateUserData, ApiRequestStructBase, initType)
};
struct ResCreateUserData : ApiResponseStructBase {
    DERIVED_FIELDS(ResCreateUserData, ApiResponseStructBase)
};
class CreateInitUserDataAPI final : public ClientAPIBase<ReqCreateUserData, ResCreateUserData> {
public:
    CreateInitUserDataAPI() : ClientAPIBase("/user/initData", {.checksMasterVersion = false}) {}
    void SetRequestParam(int in_initType) { ClientAPIBase::SetRequestParam().initType = in_initType; }
};

struct RequestTutorialEndData : ApiRequestStructBase {
    std::vector<int> finishIdList;
    DERIVED_FIELDS(RequestTutorialEndData, ApiRequestStructBase, finishIdList)
};
struct ResponceTutorialEndData : ApiResponseStructBase {
    DERIVED_FIELDS(ResponceTutorialEndData, ApiResponseStructBase)
};
class TutorialAPI final : public ClientAPIBase<RequestTutorialEndData, ResponceTutorialEndData> {
public:
    TutorialAPI() : ClientAPIBase("/user/tutorial/finish") {}
    void SetRequestParam(std::vector<int> end_ids) {
        ClientAPIBase::SetRequestParam().finishIdList = std::move(end_ids);
    }

private:
    void Success(const ResponceTutorialEndData& reply) override;
};

struct RequestDMMInitilizeData : ApiRequestStructBase {
    int dmmViewerId = 0;
    std::string dmmOnetimeToken, dmmGamesId, dmmGamesIdSignature;
    DERIVED_FIELDS(RequestDMMInitilizeData, ApiRequestStructBase, dmmViewerId, dmmOnetimeToken, dmmGamesId,
                   dmmGamesIdSignature)
};
struct ResponseDMMInitilizeData : ApiResponseStructBase {
    std::string deviceToken;
    DERIVED_FIELDS(ResponseDMMInitilizeData, ApiResponseStructBase, deviceToken)
};
class DMMInitilizeAPI final : public ClientAPIBase<RequestDMMInitilizeData, ResponseDMMInitilizeData> {
public:
    DMMInitilizeAPI();

private:
    void Success(const ResponseDMMInitilizeData& reply) override;
};

}
