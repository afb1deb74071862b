/*
 * Takes an endpoint's request to the game server and brings the reply into the game data. The
 * public ways to send meet in RequestAsync, which repeats Exchange until the server has answered
 * or the player gives up. Receive then parses the reply, checks its versions and has Deliver
 * update the game data before the caller's callback and the listeners run. HTTP errors, unreadable
 * replies and outdated versions become an ErrorResponce for CommonError. Requests under way stay
 * in runRequestList, where OnFrame counts down their time, and a changed TitleVisit tells a
 * waiting request that the game went to the title meanwhile.
 */
#include "game/net/api/ClientAPIManager.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/ClassName.h"
#include "engine/core/Time.h"
#include "engine/device/LocalDevice.h"
#include "engine/files/Compress.h"
#include "engine/files/Json.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/APIUtility.h"
#include "game/net/api/StatusCode.h"
#include "game/platform/SceneHelpers.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"

namespace solvane::ClientAPI {
namespace {

// Replies with more bytes than this are parsed on a worker thread, so that no frame waits for them.
constexpr size_t longReply = 32 << 10;
// Replies that are longer than this after decompression, in bytes, are refused. The longest reply of the
// server, a player's complete data, is far below this limit.
constexpr size_t longestReply = 16 << 20;

// A missing header reads as an empty text, so comparisons with an expected value simply fail.
std::string HeaderOf(const HttpReply& reply, const std::string& name) {
    auto found = reply.headers.find(name);
    return found == reply.headers.end() ? "" : found->second;
}

// JSON is taken as it is, and other content is decrypted. Decryption has to come before Inflate,
// as the compressed data is inside the encrypted body. `longestReply` limits what Inflate may
// produce.
std::string PlainText(const HttpReply& reply) {
    if (HeaderOf(reply, "content-type") == "application/json") return reply.body;
    std::string text = ApiCipher::Get().Decrypt(reply.body);
    return HeaderOf(reply, "x-api-compression") == "gzip" ? Inflate(text, longestReply) : text;
}

// Reads the game server's error from a reply. If the reply contains no error, the result's `code` is empty.
ErrorResponce OwnError(const HttpReply& reply) {
    try {
        if (HeaderOf(reply, "content-type") == "application/json") return FromJson<ErrorResponce>(reply.body);
    } catch (const Error& broken) {
        // A body that claims to be JSON but can't be read counts as having no error of the server.
        log::Warning("{}", broken.what());
    }
    return {};
}

// Whether the game server has answered the request. If the server is down or overloaded, an HTTP error comes
// instead, which says nothing about the request.
bool IsAnswer(const HttpReply& reply) {
    // A 503 with an HTML page is no answer and leads to a retry, but a 503 with the server's own
    // JSON error is one. A 404 counts as an answer with or without such an error.
    const bool is_busy = reply.status == 429 || reply.status >= 500;
    return reply.result == HttpResult::Success ||
           (reply.result == HttpResult::ProtocolError && (!is_busy || !OwnError(reply).code.empty()));
}

int TitleVisit() {
    const auto scenes = SceneManager::instance();
    return scenes ? scenes->TitleVisit() : 0;
}

std::string CodeOf(ClientError error) { return std::to_string(int(error)); }

// Accepts only ASCII from space to tilde. A line break, for example, would end the header that
// carries the token too early.
bool IsPrintable(std::string_view text) {
    return std::ranges::all_of(text, [](char c) { return c >= ' ' && c <= '~'; });
}

}

Task<ClientAPIManager::Answer> ClientAPIManager::SendRequest(EndpointPtr api, bool toTitleError) {
    return RequestAsync(std::move(api), {}, toTitleError);
}

Task<> ClientAPIManager::SendRequired(Ref<Object> asker, EndpointPtr api) {
    const bool isAnswered = bool(co_await SendRequest(std::move(api), true));
    // The title is opened only for an asker that still exists. If the asker is gone, even a
    // successful request ends in Cancelled, though its reply has already updated the game data.
    if (asker && !isAnswered) SystemUtility::ToTitle();
    if (!asker || !isAnswered) throw Cancelled();
}

void ClientAPIManager::Send(EndpointPtr api, Received success, Callback<const ErrorResponce&> error,
                            bool toTitleError) {
    SendAsync(std::move(api), std::move(success), std::move(error), toTitleError).Forget();
}

Task<> ClientAPIManager::SendAsync(EndpointPtr api, Received success, Callback<const ErrorResponce&> error,
                                   bool toTitleError) {
    // `success` is passed down because it has to run inside Deliver, before the listeners. `error`
    // runs here, after CommonError is done. A cancelled request calls no `error`.
    Answer answer = co_await RequestAsync(std::move(api), std::move(success), toTitleError);
    if (!answer) error(*answer.error);
}

HttpRequest ClientAPIManager::CreateWebRequest(Endpoint& api) {
    // The time must be set before GetSendParam turns the request into text. Retries come through
    // here again and so get a new time.
    api.Request().requestTime = SystemUtility::GetUnixTime();
    std::string plain = api.GetSendParam();
    // Log only the endpoint's name, as the body contains secrets.
    log::Info("リクエストAPI:{}", ClassName(api));
    // The launch link is examined for the first request only, and its token is kept for the later
    // ones. A link that ends in "app?abc" gives the token "abc", as the 4 characters of "app?" are
    // skipped.
    if (!std::exchange(isCheckAbsoluteUrl, true)) {
        const std::string& link = LocalDevice::LaunchUrl();
        size_t begin = link.find("app?");
        if (begin != std::string::npos && IsPrintable(link)) _mtToken = link.substr(begin + 4);
    }
    HttpRequest request{.url = api.GetRequestPath(), .timeoutSeconds = TIME_OUT};
    // The body is encrypted, but the signature below is made from the plain text. Both must use
    // the same `plain`.
    request.body = ApiCipher::Get().Encrypt(plain);
    request.headers = {
        "Content-Type: application/octet-stream", "X-Api-Signature: " + ApiCipher::Get().Sign(plain),
        "X-Api-Platform: " + api.Request().platform, "X-Language-Code: " + APIUtility::GetLanguageCode()};
    // The token is read anew for each attempt, so a retry uses the one that is current then.
    if (api.traits().needLogin)
        request.headers.push_back("Authorization: Bearer " +
                                  GameDataAccessor::instance()->system->web.session_token);
    request.headers.push_back("X-Api-Retry-Key: " + api.retryKey());
    request.headers.push_back("X-Api-Compression: no");
    // A header without a value is written with a semicolon, as in libcurl's notation; with a
    // colon, libcurl would leave the header out.
    request.headers.push_back(_mtToken.empty() ? "X-MToken;" : "X-MToken: " + _mtToken);
    return request;
}

void ClientAPIManager::ShowConnecting(bool shown, bool isError) {
    if (auto ui = UIManager::instance())
        ui->SystemUI()->ConnectUIDisp(shown, SystemUI::ConnectType::api, isError);
}

// Makes one attempt. The list entry owns the HttpCall and must stay until the reply is there.
// Since the list is a std::list, `running` stays valid while other requests come and go.
Task<HttpReply> ClientAPIManager::Exchange(EndpointPtr api) {
    ShowConnecting(true, false);
    runRequestList.push_back({api, HttpCall(CreateWebRequest(*api))});
    auto running = std::prev(runRequestList.end());
    HttpReply reply = co_await running->request.Reply();
    runRequestList.erase(running);
    co_return reply;
}

Task<ClientAPIManager::Answer> ClientAPIManager::RequestAsync(EndpointPtr api, Received success,
                                                              bool toTitleError) {
    isMaintenance = false;
    // Without this, the reply to an earlier use of the endpoint could pass for the new one.
    api->response_ = nullptr;
    // The copy still names this request if the endpoint's key changes during the wait.
    const std::string key = api->retryKey();
    const int visit = TitleVisit();
    HttpReply reply = co_await Exchange(api);
    // The loop also ends when the game has gone to the title, so that no retry pop-up appears
    // there. Receive then gets a reply that is no answer, but the check of `visit` below discards
    // its error.
    while (!IsAnswer(reply) && visit == TitleVisit()) {
        log::Warning("サーバーとの通信に失敗しました。{} {}", reply.status, reply.error);
        ShowConnecting(false, true);
        if (!api->traits().retries || !co_await OpenFailurePopup()) {
            log::Info("リトライせず");
            // The endpoint may supply a reply of its own instead. Such a reply goes only to the
            // caller's callback: it doesn't update the game data or reach `apiSuccessAvtion`.
            api->response_ = co_await api->Failure();
            if (!api->response_)
                co_return Answer{ErrorResponce{.code = CodeOf(ClientError::NoReply), .message = reply.error},
                                 true};
            CatchAndLog("a reply's callback", [&] { success(*api->response_); });
            co_return Answer{};
        }
        log::Info("リトライ開始");
        reply = co_await Exchange(api);
    }
    std::optional<ErrorResponce> error;
    try {
        // Cancelled is caught first, so that a cancellation isn't reported as an unreadable reply.
        error = co_await Receive(api, key, std::move(reply), std::move(success));
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& thrown) {
        // A reply also counts as unreadable if updating the game data from it has failed.
        error = ErrorResponce{.code = CodeOf(ClientError::Unreadable), .message = thrown.what()};
    }
    // This check comes after Receive on purpose: the game data is updated even if nobody waits for
    // the reply any more.
    if (visit != TitleVisit()) {
        ShowConnecting(false, false);
        throw Cancelled();
    }
    if (!error) co_return Answer{};
    ShowConnecting(false, true);
    _errorResponce = *error;
    // Raised before CommonError, so that listeners don't have to wait until the player closes a
    // pop-up.
    CatchAndLog("a refused request", [&] { api->refused.Raise(); });
    bool playerInformed = co_await CommonError(api, *error, toTitleError);
    co_return Answer{error, playerInformed};
}

Task<std::optional<ErrorResponce>> ClientAPIManager::Receive(EndpointPtr api, std::string key,
                                                             HttpReply reply, Received success) {
    if (reply.result == HttpResult::ProtocolError) co_return ReadError(*api, reply);
    auto record = co_await Read(api, std::move(reply));
    ShowConnecting(false, false);
    // The versions are checked before Deliver, so a reply for other master or resource data
    // changes nothing in the game data.
    auto outdated = CheckVersions(*api, *record);
    if (!outdated) Deliver(*api, key, record, success);
    api->InitRequest();
    co_return outdated;
}

Task<std::shared_ptr<ApiResponseStructBase>> ClientAPIManager::Read(EndpointPtr api, HttpReply reply) {
    // The size must be read before `reply` is moved into the lambda. It is the size as received,
    // before decompression: 32768 bytes are still parsed at once, 32769 on a worker thread.
    bool isLong = reply.body.size() > longReply;
    // The lambda owns the reply and shares the endpoint, as it may run on another thread. What it
    // throws reaches RequestAsync, which reports the reply as unreadable.
    auto read = [api, reply = std::move(reply)] {
        std::string json = PlainText(reply);
        if (json.empty()) throw Error("the reply is empty");
        auto record = api->GetResponceParam(json);
        if (record->code.empty()) throw Error("the reply has no code");
        return record;
    };
    if (isLong) co_return co_await RunInBackground(std::move(read));
    co_return read();
}

std::optional<ErrorResponce> ClientAPIManager::CheckVersions(const Endpoint& api,
                                                             const ApiResponseStructBase& reply) const {
    const VersionParameter& version = GameDataAccessor::instance()->system->version;
    // Master data comes first, so if both versions differ, only the new master data is reported.
    if (api.traits().checksMasterVersion && reply.masterVersion != version.master_version)
        return ErrorResponce{.code = CodeOf(ClientError::NewMasterData)};
    if (!CheckResourceVersion(reply)) return ErrorResponce{.code = CodeOf(ClientError::NewResourceData)};
    return std::nullopt;
}

void ClientAPIManager::UpdateGameData(Endpoint& api, const std::string& key, ApiResponseStructBase& reply) {
    auto data = GameDataAccessor::instance();
    SystemParameters& system = *data->system;
    system.version.server_master_version = reply.masterVersion;
    system.version.server_resource_version = reply.resourceVersion;
    system.challenge_parameter.Clear(reply.challengeList);
    // Must be read before ApplyReply. If that raises the experience from 100 to 150, the gain is
    // 100 to 150; for a repeated answer it is 150 to 150, so no rank-up is seen twice.
    reply.playerExp.before = system.user.exp;
    const bool isNew = api.lastAppliedKey_ != key && api.ApplyReply(reply);
    // If ApplyReply throws, this line isn't reached, and a later answer with the same key is
    // applied again.
    api.lastAppliedKey_ = key;
    reply.playerExp.after = system.user.exp;
    if (isNew || !reply.challengeList.empty())
        CatchAndLog("the player's data", [&] { data->changed.Raise(); });
}

void ClientAPIManager::Deliver(Endpoint& api, const std::string& key,
                               std::shared_ptr<ApiResponseStructBase> reply, const Received& success) {
    // Set first, so that the callbacks below can already read the reply from the endpoint. If
    // UpdateGameData throws, they don't run.
    api.response_ = reply;
    UpdateGameData(api, key, *reply);
    log::Info("{} Success", ClassName(api));
    CatchAndLog("a reply's callback", [&] { success(*reply); });
    CatchAndLog("a reply's listener", [&] { apiSuccessAvtion.Raise(*reply); });
}

// On the title any version is accepted. Until the tutorial is over, its own version is accepted
// too: with resource version 12 and tutorial version 3, a reply with 3 passes only during the
// tutorial.
bool ClientAPIManager::CheckResourceVersion(const ApiResponseStructBase& reply) const {
    if (IsTitleScene()) return true;
    auto data = GameDataAccessor::instance();
    const VersionParameter& version = data->system->version;
    bool tutorial = !data->IsEndTutorial(TipsType::TutorialEnd) &&
                    reply.resourceVersion == version.tutorial_resource_version;
    return tutorial || reply.resourceVersion == version.resource_version;
}

ErrorResponce ClientAPIManager::ReadError(const Endpoint& api, const HttpReply& reply) const {
    if (auto error = OwnError(reply); !error.code.empty()) return error;
    // Without an error of the server, the negative HTTP status becomes the code: 404 gives "-404".
    return {.code = std::to_string(-reply.status),
            .message = fmt::format("responseCode : {0} \n{1}", reply.status, api.GetRequestPath())};
}

// Aborts requests after their time-out. They then count as unanswered.
void ClientAPIManager::OnFrame() {
    for (Running& running : runRequestList) {
        running.timeout -= Time::Delta();
        // An expired entry stays in the list until Exchange removes it, so `isAbort` makes sure
        // that Abort is called only once.
        if (running.timeout > 0 || std::exchange(running.isAbort, true)) continue;
        log::Warning("request Abort");
        running.request.Abort();
    }
}

}
