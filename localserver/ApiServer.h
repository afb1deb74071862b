#pragma once

#include "engine/core/Event.h"
#include "game/net/api/APIUtility.h"
#include "localserver/HttpsServer.h"

namespace localserver {

using namespace solvane::ClientAPI;

// A fault that is injected into the next calls, for tests and for trying out how the game reacts.
struct Fault {
    // Affects calls and files whose path begins with this text, such as "/account" or "/assets/". If empty,
    // affects all calls, but no files.
    std::string path;
    // The fault is removed after it has affected this many requests. If 0 or negative, the fault stays
    // until ClearFaults.
    int times = 1;
    double delay = 0;
    // Closes the connection after this many bytes of the reply.
    int cut = -1;
    // The HTTP status of the reply, or 0 for the usual status.
    int status = 0;
    // If `code` isn't empty, the reply is an error with this code and message.
    std::string code;
    std::string message;
    int masterVersion = -1;
    int resourceVersion = -1;
    // The text of the reply. It is sent encrypted unless `plain`.
    std::string body;
    bool plain = false;
    FIELDS(Fault, path, times, delay, cut, status, code, message, masterVersion, resourceVersion, body, plain)
};

// An error that the client receives as the reply. Handlers throw it.
struct Refusal {
    std::string code;
    std::string message;
};

// Handles API calls: decrypts the request, checks its signature, calls the endpoint's handler and encrypts
// the reply.
class ApiServer {
public:
    ApiServer();

    int masterVersion = 1;
    int resourceVersion = 1;
    // Milliseconds by which the server's clock is ahead of the real time. Tests increase this value to let
    // days pass.
    int64_t clockOffset = 0;
    // Whether to record all requests for `Calls` and `CountRequests`. Only tests do, as the records would
    // fill the memory of a server that runs for long.
    bool recordsRequests = false;

    struct Records {
        const engine::TypeInfo& requestType;
        std::shared_ptr<void> (*newRequest)();
        const ReplyKind& reply;
    };
    template <class Req, class Res> static constexpr Records recordsOf = {
        engine::TypeInfoOf<Req>::type, &engine::NewValue<Req>, replyKind<Res>};
    using Handler = engine::Callback<const void*, void*, const std::string&>;

    // Registers handler(const Req&, Res&, const std::string&) for an endpoint. The last argument is the
    // session token; empty when the request has none.
    template <class Req, class Res, class F> void AddHandler(std::string path, F handler) {
        Add(std::move(path), recordsOf<Req, Res>,
            [handler](const void* request, void* reply, const std::string& session) {
                handler(*static_cast<const Req*>(request), *static_cast<Res*>(reply), session);
            });
    }
    void Add(std::string path, const Records& records, Handler handler);
    ServerReply Answer(const ServerRequest& request, const std::string& path);
    void InjectFault(Fault fault);
    // Delays the replies to all calls until the returned lock is released.
    [[nodiscard]] std::unique_lock<std::mutex> LockCalls() { return std::unique_lock(mutex_); }
    // Removes all injected faults.
    void ClearFaults();
    // Applies the injected faults to the reply for a file.
    ServerReply ApplyFault(const std::string& path, ServerReply reply);
    // The paths of the calls so far, each with the call's retry key. A client that repeats a call sends the
    // same key again.
    std::vector<std::pair<std::string, std::string>> Calls() const;
    // The number of requests so far whose path begins with `path`, including those for files.
    size_t CountRequests(std::string_view path) const;

private:
    explicit ApiServer(const ApiSettings& settings);

    std::string HandleCall(const ServerRequest& request, const std::string& path, const Fault& fault);
    std::string CarryOut(const std::string& plain, const std::string& path, const std::string& session,
                         const Fault& fault);
    Fault TakeFault(const std::string& path, bool isCall);

    const int romVersion_;
    const ApiCipher cipher_;
    mutable std::mutex mutex_;
    std::map<std::string, std::pair<const Records*, Handler>> handlers_;
    std::vector<Fault> faults_;
    std::vector<std::pair<std::string, std::string>> calls_;
    std::vector<std::string> files_;
    // The newest replies, by path and retry key. When a client repeats a request because the reply was lost,
    // it gets the same reply, and nothing is carried out twice.
    std::deque<std::pair<std::string, std::string>> carriedOut_;
    int64_t requests_ = 0;
};

}
