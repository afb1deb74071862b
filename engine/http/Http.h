#pragma once

#include "engine/async/Task.h"

namespace engine {

struct HttpRequest {
    std::string url;
    // If set, the request is a POST with this body, otherwise a GET.
    std::optional<std::string> body;
    std::vector<std::string> headers;
    // The time limit for the whole exchange. With 0 there is no limit as long as data keeps arriving.
    double timeoutSeconds = 0;
};

enum class HttpResult : uint8_t { Success, ConnectionError, ProtocolError, Aborted, TimedOut };

struct HttpReply {
    HttpResult result = HttpResult::ConnectionError;
    // The HTTP status code; 0 if the server didn't reply.
    int status = 0;
    std::string body;
    // The headers' values, by their names in lower case.
    std::map<std::string, std::string> headers;
    std::string error;
};

// One request to a server. It continues even if this object is destroyed. The reply arrives on the main
// thread.
class HttpCall {
public:
    explicit HttpCall(HttpRequest request);
    ~HttpCall();

    // This task never fails: if the request fails, HttpReply::result says so.
    const Task<HttpReply>& Reply() const { return reply_; }
    // Cancels the transfer: the result is Aborted, unless the reply has already arrived.
    void Abort();
    uint64_t ReceivedBytes() const;

    struct Transfer;

private:
    std::shared_ptr<Transfer> transfer_;
    Task<HttpReply> reply_;
};

Task<HttpReply> HttpGet(std::string url, double timeoutSeconds = 0);

// Trusts this certificate file in addition to the machine's own certificates. Overrides the setting
// `certificate` from content/settings/http.json.
void TrustCertificate(const std::filesystem::path& file);

}
