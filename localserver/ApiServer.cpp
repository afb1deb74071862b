/*
 * Receives encrypted API calls, runs the handler registered for the path and encrypts its reply.
 * Answer takes a matching Fault first, which can delay, cut, replace or refuse the reply.
 * HandleCall then checks the signature and looks for a retry, and CarryOut converts between JSON
 * and the handler's records. ApplyFault does the same spoiling for replies that were made
 * elsewhere. One mutex guards the faults, the recorded requests and the kept replies.
 */
#include "localserver/ApiServer.h"

#include "engine/core/Error.h"
#include "engine/files/Cipher.h"
#include "engine/files/Compress.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "localserver/PlayerAccount.h"

namespace localserver {
namespace {

constexpr size_t worthPacking = 4096;
constexpr size_t repliesKept = 100;

void Spoil(ServerReply& reply, const Fault& fault) {
    reply.delaySeconds = fault.delay;
    // A cut of 0 is a cut as well; only negative values mean none. For the status, 0 means
    // unchanged.
    if (fault.cut >= 0) reply.cutAfter = size_t(fault.cut);
    if (fault.status != 0) reply.status = fault.status;
}

std::string HeaderIn(const ServerRequest& request, const std::string& name) {
    auto found = request.headers.find(name);
    return found == request.headers.end() ? "" : found->second;
}

}

ApiServer::ApiServer() : ApiServer(LoadSettings<ApiSettings>("api")) {}
ApiServer::ApiServer(const ApiSettings& settings)
    : romVersion_(int(settings.romVersion)), cipher_(settings) {}

// Keeps only a pointer to `records`, which must outlive the server. A second handler for the same
// path replaces the first.
void ApiServer::Add(std::string path, const Records& records, Handler handler) {
    handlers_[std::move(path)] = {&records, std::move(handler)};
}

void ApiServer::InjectFault(Fault fault) {
    std::lock_guard lock(mutex_);
    faults_.push_back(std::move(fault));
}

void ApiServer::ClearFaults() {
    std::lock_guard lock(mutex_);
    faults_.clear();
}

ServerReply ApiServer::ApplyFault(const std::string& path, ServerReply reply) {
    std::lock_guard lock(mutex_);
    if (recordsRequests) files_.push_back(path);
    Spoil(reply, TakeFault(path, false));
    return reply;
}

std::vector<std::pair<std::string, std::string>> ApiServer::Calls() const {
    std::lock_guard lock(mutex_);
    return calls_;
}

size_t ApiServer::CountRequests(std::string_view path) const {
    std::lock_guard lock(mutex_);
    return size_t(std::ranges::count_if(calls_, [&](auto& call) { return call.first.starts_with(path); }) +
                  std::ranges::count_if(files_, [&](auto& file) { return file.starts_with(path); }));
}

// Finds the first fault whose path is a prefix of this one. A fault with an empty path applies to
// API calls but not to files. The caller must hold the mutex.
Fault ApiServer::TakeFault(const std::string& path, bool isCall) {
    for (size_t i = 0; i < faults_.size(); ++i) {
        if (!path.starts_with(faults_[i].path) || (faults_[i].path.empty() && !isCall)) continue;
        Fault fault = faults_[i];
        // A fault with `times` 2 is used twice and then removed. With 0 or less, it stays until
        // ClearFaults.
        if (faults_[i].times > 0 && --faults_[i].times == 0) faults_.erase(faults_.begin() + int(i));
        return fault;
    }
    return {};
}

// Handles an API call and returns the reply as JSON. Throws Refusal if the signature is wrong or the call is
// refused.
std::string ApiServer::HandleCall(const ServerRequest& request, const std::string& path, const Fault& fault) {
    // Refuses before the handler runs, so the call has no effect on the player.
    if (!fault.code.empty()) throw Refusal{fault.code, fault.message};
    std::string plain = cipher_.Decrypt(request.body);
    // The signature covers the decrypted text, so decryption has to come first.
    if (!SameSecret(cipher_.Sign(plain), HeaderIn(request, "x-api-signature")))
        throw Refusal{"901", "the signature is wrong"};
    std::string session = HeaderIn(request, "authorization");
    if (session.starts_with("Bearer ")) session.erase(0, 7);
    const std::string key = HeaderIn(request, "x-api-retry-key");
    if (key.empty()) return CarryOut(plain, path, session, fault);
    // A call repeated with the same key gets the stored reply, and its handler doesn't run twice.
    // The path is part of the key, so equal keys on different paths don't collide. A refused call
    // throws before it is stored, so its retry is carried out anew.
    auto known = std::ranges::find(carriedOut_, path + key, &std::pair<std::string, std::string>::first);
    if (known != carriedOut_.end()) return known->second;
    std::string reply = CarryOut(plain, path, session, fault);
    carriedOut_.emplace_back(path + key, reply);
    // The 101st reply pushes out the oldest one.
    if (carriedOut_.size() > repliesKept) carriedOut_.pop_front();
    return reply;
}

std::string ApiServer::CarryOut(const std::string& plain, const std::string& path, const std::string& session,
                                const Fault& fault) {
    auto found = handlers_.find(path);
    if (found == handlers_.end()) throw Refusal{"1001", fmt::format("the server has no API {}", path)};
    auto& [records, handler] = found->second;
    auto asked = records->newRequest(), reply = records->reply.create();
    ReadJson(plain, records->requestType, asked.get());
    ApiResponseStructBase& common = *records->reply.common(reply.get());
    // The common fields are set before the handler runs, because handlers read them, such as the
    // timestamp. A fault can report other versions; negative values leave the server's own.
    common.code = "0";
    common.timestamp = NowMilliseconds() + clockOffset;
    common.requestId = std::to_string(++requests_);
    common.romVersion = romVersion_;
    common.masterVersion = fault.masterVersion >= 0 ? fault.masterVersion : masterVersion;
    common.resourceVersion = fault.resourceVersion >= 0 ? fault.resourceVersion : resourceVersion;
    handler(asked.get(), reply.get(), session);
    return WriteJson(records->reply.type, reply.get());
}

ServerReply ApiServer::Answer(const ServerRequest& request, const std::string& path) {
    // Held until the reply is complete, so API calls are carried out one after another.
    std::lock_guard lock(mutex_);
    if (recordsRequests) calls_.emplace_back(path, HeaderIn(request, "x-api-retry-key"));
    Fault fault = TakeFault(path, true);
    ServerReply reply;
    Spoil(reply, fault);
    // A fault with only a status answers without a body and without running the handler. With a
    // code as well, it goes on and becomes a JSON error with that status.
    if (fault.status != 0 && fault.code.empty()) return reply;
    std::string json;
    try {
        json = fault.body.empty() ? HandleCall(request, path, fault) : fault.body;
    } catch (const Refusal& refusal) {
        // Errors are sent as plain JSON, neither packed nor encrypted, and marked by their content
        // type.
        ErrorResponce error{refusal.code, refusal.message, std::to_string(++requests_), NowMilliseconds()};
        reply.status = fault.status != 0 ? fault.status : 400;
        reply.type = "application/json";
        reply.body = ToJson(error);
        return reply;
    } catch (const std::exception& error) {
        reply.status = 400;
        reply.type = "application/json";
        reply.body = ToJson(ErrorResponce{"904", error.what(), "", NowMilliseconds()});
        return reply;
    }
    if (fault.plain) {
        reply.body = std::move(json);
        return reply;
    }
    // Packed before encryption, since encrypted data hardly shrinks. A reply of exactly 4096 bytes
    // is still sent unpacked, and the header tells the client which it is.
    bool packed = json.size() > worthPacking;
    reply.headers["X-Api-Compression"] = packed ? "gzip" : "no";
    if (packed) json = Deflate(json, Compression::Gzip);
    reply.body = cipher_.Encrypt(json);
    return reply;
}

}
