#pragma once

#include "engine/core/Event.h"
#include "game/net/api/CommonRecords.h"

namespace solvane::ClientAPI {

class ClientAPIManager;
enum class StatusCode;

// How an endpoint's requests are sent and its replies checked, and whether ClientAPIManager or the caller
// shows its errors to the player.
struct EndpointTraits {
    // Sends the session token.
    bool needLogin = true;
    // Rejects a reply whose master data version differs from the loaded one.
    bool checksMasterVersion = true;
    // Shows the server's errors in a pop-up. Otherwise the caller tells the player.
    bool errorPopup = true;
    // Errors that the caller has to show to the player, even with `errorPopup`.
    std::span<const StatusCode> callersErrors = {};
    // Whether to offer a retry when the connection fails. If false, `Failure` is called at once.
    bool retries = true;
};

// A request to the game server, which can be sent several times. This base class doesn't know the types of
// the request and the reply. ClientAPIBase adds them.
class Endpoint {
public:
    virtual ~Endpoint() = default;
    Endpoint(const Endpoint&) = delete;

    std::string GetRequestPath() const { return baseUrl + path_; }
    // A retried request keeps its key, so that the server carries it out only once.
    const std::string& retryKey() const { return _retryKey; }
    const EndpointTraits& traits() const { return traits_; }
    // The reply to the last request. It is removed when the next request is sent.
    const std::shared_ptr<const ApiResponseStructBase>& response() const { return response_; }
    // Raised when the request has failed for good, for example because the server refuses it. The player
    // hasn't closed the message about it yet. Not raised for a lost connection.
    Event<> refused;

protected:
    Endpoint(const char* path, EndpointTraits traits, const TypeInfo& request, const ReplyKind& reply);
    static void FillCommonParam(ApiRequestStructBase& request);

private:
    friend class ClientAPIManager;
    virtual ApiRequestStructBase& Request() = 0;
    // Points to the endpoint's own request struct, whose type is `requestType_`. Used to write the JSON.
    virtual const void* RequestRecord() const = 0;
    // Calls ClientAPIBase::Success, which some endpoints override to update the game data. Returns whether
    // this endpoint overrides Success, and so may have changed the game data.
    virtual bool ApplyReply(const ApiResponseStructBase& reply) = 0;
    std::string GetSendParam() const;
    // Parses a reply. Can be called on any thread.
    std::shared_ptr<ApiResponseStructBase> GetResponceParam(std::string_view json) const;
    // Called when the connection has failed and the request isn't retried. The server may have carried out
    // the request all the same. An endpoint that can find this out updates the game data and returns a reply
    // in place of the lost one. Otherwise it tells the player of the failure, and returns null.
    virtual Task<std::shared_ptr<const ApiResponseStructBase>> Failure() { co_return nullptr; }
    // Creates the retry key for the next request. A retry keeps the old key, because the server carries out
    // requests with the same key only once.
    void InitRequest();

    const std::string path_;
    const EndpointTraits traits_;
    const TypeInfo& requestType_;
    const ReplyKind& replyKind_;
    std::shared_ptr<const ApiResponseStructBase> response_;
    std::string baseUrl;
    std::string _retryKey;
    // The retry key of the latest request whose reply has updated the game data. A second reply to the same
    // request doesn't update the data again.
    std::string lastAppliedKey_;
};
using EndpointPtr = std::shared_ptr<Endpoint>;

// The base class of all endpoints. An endpoint consists of a path, a record for the request, and a record for
// the reply. If the reply changes the game data, the endpoint also overrides Success. An endpoint without
// Success:
//
//     class GetMasterIndexAPI final : public ClientAPIBase<ReqMasterIndex, ResMasterIndex> {
//     public:
//         GetMasterIndexAPI()
//             : ClientAPIBase("/system/index", {.needLogin = false, .checksMasterVersion = false}) {}
//     };
template <class TReq, class TRes> class ClientAPIBase : public Endpoint {
public:
    using Reply = TRes;

    const TRes* response() const { return static_cast<const TRes*>(Endpoint::response().get()); }
    const TReq& requestParam() const { return _requestParam; }

protected:
    explicit ClientAPIBase(const char* path, EndpointTraits traits = {})
        : Endpoint(path, traits, TypeInfoOf<TReq>::type, replyKind<TRes>) {
        SetRequestParam();
    }

    // Resets the request record and fills in the common fields. Most endpoints' setters call it first.
    TReq& SetRequestParam() {
        _requestParam = {};
        FillCommonParam(_requestParam);
        return _requestParam;
    }
    // Called once for each successful request, before the callers' callbacks. An endpoint can override
    // Success to update the game data from the reply, including all gains and costs. So callers must not add
    // or deduct anything themselves.
    virtual void Success(const TRes& reply) { overridesSuccess_ = false; }

    TReq _requestParam;

private:
    ApiRequestStructBase& Request() override { return _requestParam; }
    const void* RequestRecord() const override { return &_requestParam; }
    bool ApplyReply(const ApiResponseStructBase& reply) override {
        overridesSuccess_ = true;
        Success(static_cast<const TRes&>(reply));
        return overridesSuccess_;
    }

    // Whether the endpoint overrides Success. Valid only after a call of Success: Succeed sets the flag
    // before the call, and the default Success clears the flag.
    bool overridesSuccess_ = false;
};

}
