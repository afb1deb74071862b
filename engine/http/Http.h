#pragma once

#include "engine/async/Task.h"

namespace engine {

struct HttpRequest {
    std::string url;
    // Posted when it is set, else the address is fetched.
    std::optional<std::string> body;
    std::vector<std::string> headers;
    // Until the whole reply is there; 0 waits as long as something arrives now and then.
    double timeoutSeconds = 0;
};

enum class HttpResult : uint8_t { Success, ConnectionError, ProtocolError, Aborted, TimedOut };

struct HttpReply {
    HttpResult result = HttpResult::ConnectionError;
    // Of the server's answer; 0 when there was none.
    int status = 0;
    std::string body;
    // Lower-case names.
    std::map<std::string, std::string> headers;
    std::string error;
};

// One exchange with a server. It goes on by itself; the reply arrives on the main thread.
class HttpCall {
public:
    explicit HttpCall(HttpRequest request);
    ~HttpCall();

    // Completes in every case; a failure is a result, not an exception.
    const Task<HttpReply>& Reply() const { return reply_; }
    // The reply then comes as Aborted, unless it was there already.
    void Abort();
    uint64_t ReceivedBytes() const;

    struct Transfer;

private:
    std::shared_ptr<Transfer> transfer_;
    Task<HttpReply> reply_;
};

Task<HttpReply> HttpGet(std::string url, double timeoutSeconds = 0);

// Trusts this certificate file besides the machine's own; the setting "http" names one for the whole run.
void TrustCertificate(const std::filesystem::path& file);

}
