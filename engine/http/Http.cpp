#include "engine/http/Http.h"

#include "engine/async/Scheduler.h"
#include "engine/core/EngineRun.h"
#include "engine/core/Error.h"
#include "engine/core/Phases.h"
#include "engine/files/Settings.h"

#include <curl/curl.h>
#include <thread>

namespace engine {

struct HttpCall::Transfer {
    ~Transfer() { curl_slist_free_all(headers); }

    // The number of the EngineRun that made the request. The reply is posted to the same run.
    int run = EngineRun::CurrentNumber();
    HttpRequest request;
    HttpReply reply;
    std::string certificate;
    int silenceSeconds = 0;
    CURL* easy = nullptr;
    curl_slist* headers = nullptr;
    TaskSource<HttpReply> done;
    std::atomic<uint64_t> received = 0;
    std::atomic<bool> aborted = false;
};

namespace {

using Transfer = std::shared_ptr<HttpCall::Transfer>;

struct HttpSettings {
    std::string certificate;
    // A transfer without a timeout fails after this many seconds without any data.
    int silenceSeconds = 30;
    FIELDS(HttpSettings, certificate, silenceSeconds)
};

RunLocal<HttpSettings> http;

size_t ReceiveBody(char* bytes, size_t size, size_t count, void* context) {
    auto& transfer = *static_cast<HttpCall::Transfer*>(context);
    transfer.reply.body.append(bytes, size * count);
    transfer.received += size * count;
    return transfer.aborted ? 0 : size * count;
}

size_t ReceiveHeader(char* bytes, size_t size, size_t count, void* context) {
    std::string_view line(bytes, size * count);
    auto& transfer = *static_cast<HttpCall::Transfer*>(context);
    if (line.starts_with("HTTP/")) {
        // After a redirect, only the headers of the last reply count.
        transfer.reply.headers.clear();
        // A server that answers 400 may not have read the whole request. The unread rest would spoil the next
        // request on this connection.
        if (line.find(" 400") != std::string_view::npos)
            curl_easy_setopt(transfer.easy, CURLOPT_FORBID_REUSE, 1L);
    }
    size_t colon = line.find(':');
    if (colon != std::string_view::npos) {
        std::string name(line.substr(0, colon));
        for (char& c : name)
            c = char(tolower(c));
        std::string_view value = line.substr(colon + 1);
        size_t first = value.find_first_not_of(" \t"), last = value.find_last_not_of(" \t\r\n");
        if (first != std::string_view::npos)
            transfer.reply.headers[name] = value.substr(first, last - first + 1);
    }
    return size * count;
}

int CheckAbort(void* context, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<HttpCall::Transfer*>(context)->aborted ? 1 : 0;
}

// Runs transfers in parallel, and keeps connections open for further requests. The owner has to call `Work`
// regularly.
class Network {
public:
    Network() : multi_(curl_multi_init()) {
        // Limit the connections to each host, and queue further requests. Otherwise the download of the
        // master data would open nearly two hundred connections at once.
        curl_multi_setopt(multi_, CURLMOPT_MAX_HOST_CONNECTIONS, 6L);
    }
    ~Network() {
        for (auto& [easy, transfer] : running_) {
            curl_multi_remove_handle(multi_, easy);
            curl_easy_cleanup(easy);
        }
        for (CURL* easy : free_)
            curl_easy_cleanup(easy);
        curl_multi_cleanup(multi_);
    }

    void Add(Transfer transfer) {
        std::lock_guard lock(mutex_);
        added_.push_back(std::move(transfer));
    }
    void Wake() { curl_multi_wakeup(multi_); }
    void Work() {
        Begin();
        int running = 0, left = 0;
        curl_multi_perform(multi_, &running);
        while (CURLMsg* message = curl_multi_info_read(multi_, &left))
            if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
    }
    void Wait(std::chrono::milliseconds longest) {
        curl_multi_poll(multi_, nullptr, 0, int(longest.count()), nullptr);
    }
    bool IsBusy() const { return !running_.empty() || !added_.empty(); }
    bool IsAwaited(int run) {
        std::lock_guard lock(mutex_);
        return std::ranges::any_of(added_, [run](auto& transfer) { return transfer->run == run; }) ||
               std::ranges::any_of(running_, [run](auto& each) { return each.second->run == run; });
    }
    void AbortAll(int run) {
        std::lock_guard lock(mutex_);
        for (auto& transfer : added_)
            if (transfer->run == run) transfer->aborted = true;
        for (auto& [easy, transfer] : running_)
            if (transfer->run == run) transfer->aborted = true;
        Wake();
    }

private:
    void Begin() {
        std::lock_guard lock(mutex_);
        for (Transfer& transfer : added_) {
            CURL* easy = free_.empty() ? curl_easy_init() : free_.back();
            if (!free_.empty()) free_.pop_back();
            Prepare(easy, *transfer);
            curl_multi_add_handle(multi_, easy);
            running_.emplace(easy, std::move(transfer));
        }
        added_.clear();
    }

    static void Prepare(CURL* easy, HttpCall::Transfer& transfer) {
        const HttpRequest& request = transfer.request;
        transfer.easy = easy;
        curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(easy, CURLOPT_TCP_NODELAY, 1L);
        curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, 30L);
        // Don't reuse connections that may be closed already: a request fails after trying a few of them.
        // Servers close idle connections, the local server after 30 seconds.
        curl_easy_setopt(easy, CURLOPT_MAXAGE_CONN, 20L);
        curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, long(request.timeoutSeconds * 1000));
        if (request.timeoutSeconds == 0) {
            curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
            curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, long(transfer.silenceSeconds));
        }
        if (!transfer.certificate.empty())
            curl_easy_setopt(easy, CURLOPT_CAINFO, transfer.certificate.c_str());
        if (request.body) {
            curl_easy_setopt(easy, CURLOPT_POST, 1L);
            curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body->data());
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body->size()));
            // Omit the header "Expect: 100-continue": large bodies would wait up to a second for the server's
            // permission.
            transfer.headers = curl_slist_append(transfer.headers, "Expect:");
        } else {
            // Follow redirects only for downloads: posted data must not reach another address.
            curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
            curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 10L);
            curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR,
                             request.url.starts_with("https:") ? "https" : "http,https");
        }
        for (const std::string& header : request.headers)
            transfer.headers = curl_slist_append(transfer.headers, header.c_str());
        curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &ReceiveBody);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
        curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &ReceiveHeader);
        curl_easy_setopt(easy, CURLOPT_HEADERDATA, &transfer);
        curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
        curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, &CheckAbort);
        curl_easy_setopt(easy, CURLOPT_XFERINFODATA, &transfer);
    }

    void End(CURL* easy, CURLcode code) {
        HttpCall::Transfer& ended = *running_.at(easy);
        HttpReply& reply = ended.reply;
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        reply.status = int(status);
        if (code != CURLE_OK) reply.error = curl_easy_strerror(code);
        reply.result = ended.aborted                      ? HttpResult::Aborted
                       : code == CURLE_OPERATION_TIMEDOUT ? HttpResult::TimedOut
                       : code != CURLE_OK                 ? HttpResult::ConnectionError
                       : status >= 400                    ? HttpResult::ProtocolError
                                                          : HttpResult::Success;
        curl_multi_remove_handle(multi_, easy);
        curl_easy_reset(easy);
        free_.push_back(easy);
        // Keep the lock until the reply is posted, so that IsAwaited doesn't miss the transfer meanwhile.
        std::lock_guard lock(mutex_);
        Transfer transfer = std::move(running_.extract(easy).mapped());
        // The task belongs to the main thread, so it has to be completed there.
        int run = transfer->run;
        Scheduler::Post(
            run, [transfer = std::move(transfer)] { transfer->done.SetResult(std::move(transfer->reply)); });
    }

    CURLM* multi_;
    std::mutex mutex_;
    std::vector<Transfer> added_;
    std::unordered_map<CURL*, Transfer> running_;
    std::vector<CURL*> free_;
};

// Downloads files, on a thread of its own.
class Downloads : public Network {
public:
    ~Downloads() {
        thread_.request_stop();
        Wake();
        thread_.join();
    }

private:
    std::jthread thread_{[this](std::stop_token stop) {
        while (!stop.stop_requested()) {
            Work();
            Wait(std::chrono::milliseconds(100));
        }
    }};
};

struct Networks {
    // The requests with a body. The main thread works on them in every frame, which saves the time for
    // passing the replies from another thread to the main thread.
    Network posts;
    Downloads downloads;
};

Networks* networks = nullptr;

Networks& TheNetworks() {
    static Networks all;
    if (!networks)
        Scheduler::SetIdleWork(
            {[](std::chrono::milliseconds longest) {
                 all.posts.Wait(longest);
                 all.posts.Work();
             },
             [] { all.posts.Wake(); },
             [](int run) { return all.posts.IsAwaited(run) || all.downloads.IsAwaited(run); }});
    networks = &all;
    return all;
}

const PhaseStep workOnPosts(Phase::Input, [] {
    if (networks && networks->posts.IsBusy()) networks->posts.Work();
});

const PhaseStep readSettings(Phase::Start, [] { *http = LoadSettings<HttpSettings>("http"); });
const PhaseStep abortAll(Phase::Stop, [] {
    if (!networks) return;
    networks->posts.AbortAll(EngineRun::CurrentNumber());
    networks->downloads.AbortAll(EngineRun::CurrentNumber());
});

}

HttpCall::HttpCall(HttpRequest request) : transfer_(std::make_shared<Transfer>()) {
    transfer_->request = std::move(request);
    transfer_->certificate = http->certificate;
    transfer_->silenceSeconds = http->silenceSeconds;
    reply_ = transfer_->done.task();
    Networks& all = TheNetworks();
    if (transfer_->request.body) {
        all.posts.Add(transfer_);
        all.posts.Work();
    } else {
        all.downloads.Add(transfer_);
        all.downloads.Wake();
    }
}

HttpCall::~HttpCall() = default;

void HttpCall::Abort() {
    transfer_->aborted = true;
    (transfer_->request.body ? TheNetworks().posts : TheNetworks().downloads).Wake();
}

uint64_t HttpCall::ReceivedBytes() const { return transfer_->received; }

Task<HttpReply> HttpGet(std::string url, double timeoutSeconds) {
    return HttpCall({.url = std::move(url), .timeoutSeconds = timeoutSeconds}).Reply();
}

void TrustCertificate(const std::filesystem::path& file) { http->certificate = file.string(); }

}
