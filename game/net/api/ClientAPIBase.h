#pragma once

#include "engine/core/Event.h"
#include "game/net/api/CommonRecords.h"

namespace solvane::ClientAPI {

class ClientAPIManager;
enum class StatusCode;

// When an endpoint may be called, and who tells the player of its errors.
struct EndpointTraits {
    // Sends the session token.
    bool needLogin = true;
    // Refuses a reply for other master data than is loaded.
    bool masterGate = true;
    // Otherwise the caller tells the player of all that the server refuses.
    bool errorPopup = true;
    // Or only of these.
    std::span<const StatusCode> callersErrors = {};
    // Offers to try again when the connection fails; otherwise `Failure` tells the player.
    bool retries = true;
};

// A request to the game server that can be sent, and sent again; what does not depend on its records.
class Endpoint {
public:
    virtual ~Endpoint() = default;
    Endpoint(const Endpoint&) = delete;

    std::string GetRequestPath() const { return baseUrl + path_; }
    // A request that is tried again keeps its key, so that the server carries it out once.
    const std::string& retryKey() const { return _retryKey; }
    const EndpointTraits& traits() const { return traits_; }
    // The last reply, until the next request.
    const std::shared_ptr<const ApiResponseStructBase>& response() const { return response_; }

protected:
    Endpoint(const char* path, EndpointTraits traits, const FieldType& request, const ReplyKind& reply);
    static void FillCommonParam(ApiRequestStructBase& request);

private:
    friend class ClientAPIManager;
    virtual ApiRequestStructBase& Request() = 0;
    // The whole of it.
    virtual const void* RequestRecord() const = 0;
    // False when it changed nothing.
    virtual bool Succeed(const ApiResponseStructBase& reply) = 0;
    std::string GetSendParam() const;
    // Any thread may read replies.
    std::shared_ptr<ApiResponseStructBase> GetResponceParam(std::string_view json) const;
    // The connection failed, and the player did not try again.
    virtual void Failure() {}
    // For the next one.
    void InitRequest();

    const std::string path_;
    const EndpointTraits traits_;
    const FieldType& requestType_;
    const ReplyKind& replyKind_;
    std::shared_ptr<const ApiResponseStructBase> response_;
    std::string baseUrl;
    std::string _retryKey;
    // Of the last request whose reply was booked.
    std::string bookedKey_;
};
using EndpointRef = std::shared_ptr<Endpoint>;

// One endpoint is a pair of records, a path and what a reply does to the game data:
//
//     class GetMasterIndexAPI final : public ClientAPIBase<ReqMasterIndex, ResMasterIndex> {
//     public:
//         GetMasterIndexAPI() : ClientAPIBase("/system/index", {.needLogin = false, .masterGate = false}) {}
//     };
template <class TReq, class TRes> class ClientAPIBase : public Endpoint {
public:
    using Reply = TRes;

    const TRes* response() const { return static_cast<const TRes*>(Endpoint::response().get()); }
    const TReq& requestParam() const { return _requestParam; }

protected:
    explicit ClientAPIBase(const char* path, EndpointTraits traits = {})
        : Endpoint(path, traits, FieldTypeOf<TReq>::type, replyKind<TRes>) {
        SetRequestParam();
    }

    // A fresh record with the common fields; setters call it first.
    TReq& SetRequestParam() {
        _requestParam = {};
        FillCommonParam(_requestParam);
        return _requestParam;
    }
    // After the common part of every reply, before the callers. Books all that the request has brought and
    // cost: totals are set, amounts added, and nobody else does it.
    virtual void Success(const TRes& reply) { isBooked_ = false; }

    TReq _requestParam;

private:
    ApiRequestStructBase& Request() override { return _requestParam; }
    const void* RequestRecord() const override { return &_requestParam; }
    bool Succeed(const ApiResponseStructBase& reply) override {
        isBooked_ = true;
        Success(static_cast<const TRes&>(reply));
        return isBooked_;
    }

    bool isBooked_ = false;
};

}
