#include "game/net/api/ClientAPIManager.h"

#include "engine/core/ClassName.h"
#include "engine/core/Guarded.h"
#include "engine/core/Time.h"
#include "engine/device/Phone.h"
#include "engine/files/Compress.h"
#include "engine/files/Json.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/APIUtility.h"
#include "game/platform/ServerDays.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"

namespace solvane::ClientAPI {
namespace {

// Longer replies are read on a worker, so that no frame waits for them.
constexpr size_t longReply = 32 << 10;

std::string HeaderOf(const HttpReply& reply, const std::string& name) {
    auto found = reply.headers.find(name);
    return found == reply.headers.end() ? "" : found->second;
}

std::string PlainText(const HttpReply& reply) {
    if (HeaderOf(reply, "content-type") == "application/json") return reply.body;
    std::string text = ApiCipher::Get().Open(reply.body);
    return HeaderOf(reply, "x-api-compression") == "gzip" ? Inflate(text) : text;
}

bool IsPrintable(std::string_view text) {
    return std::ranges::all_of(text, [](char c) { return c >= ' ' && c <= '~'; });
}

}

void ClientAPIManager::Send(EndpointRef api, Callback<const ApiResponseStructBase&> success,
                            Callback<const ErrorResponce&> error, bool toTitleError,
                            bool deletePopupToError) {
    isMaintenance = false;
    api->response_ = nullptr;
    if (success) api->successCallbacks_.push_back(std::move(success));
    if (error) {
        api->errorCalback.push_back(std::move(error));
        api->_toTitle = toTitleError;
        api->_deleteSystemPopup = deletePopupToError;
    }
    RequestAsync(std::move(api)).Forget();
}

Task<ClientAPIManager::Answer> ClientAPIManager::Ask(EndpointRef api, bool toTitleError,
                                                     bool deletePopupToError) {
    TaskSource<Answer> answer;
    Send(
        std::move(api), [answer](const ApiResponseStructBase&) { answer.SetResult(Answer{}); },
        [answer](const ErrorResponce& error) { answer.SetResult(Answer{error}); }, toTitleError,
        deletePopupToError);
    return answer.task();
}

HttpRequest ClientAPIManager::CreateWebRequest(Endpoint& api) {
    api.Request().requestTime = SystemUtility::GetUnixTime();
    std::string plain = api.GetSendParam();
    // Only its name: the body holds secrets.
    log::Info("リクエストAPI:{}", ClassName(api));
    if (!std::exchange(isCheckAbsoluteUrl, true)) {
        const std::string& link = Phone::LaunchUrl();
        size_t begin = link.find("app?");
        if (begin != std::string::npos && IsPrintable(link)) _mtToken = link.substr(begin + 4);
    }
    HttpRequest request{.url = api.GetRequestPath(), .timeoutSeconds = TIME_OUT};
    request.body = ApiCipher::Get().Close(plain);
    request.headers = {
        "Content-Type: application/octet-stream", "X-Api-Signature: " + ApiCipher::Get().Sign(plain),
        "X-Api-Platform: " + api.Request().platform, "X-Language-Code: " + APIUtility::GetLanguageCode()};
    if (api.traits().needLogin)
        request.headers.push_back("Authorization: Bearer " +
                                  GameDataAccessor::instance()->system->web.session_token);
    request.headers.push_back("X-Api-Retry-Key: " + api.retryKey());
    request.headers.push_back("X-Api-Compression: no");
    request.headers.push_back(_mtToken.empty() ? "X-MToken;" : "X-MToken: " + _mtToken);
    return request;
}

void ClientAPIManager::ShowConnecting(bool shown, bool isError) {
    if (auto ui = UIManager::instance())
        ui->SystemUI()->ConnectUIDisp(shown, SystemUI::ConnectType::api, isError);
}

Task<HttpReply> ClientAPIManager::Exchange(EndpointRef api) {
    ShowConnecting(true, false);
    runRequestList.push_back({api, HttpCall(CreateWebRequest(*api))});
    auto running = std::prev(runRequestList.end());
    HttpReply reply = co_await running->request.Reply();
    runRequestList.erase(running);
    co_return reply;
}

Task<> ClientAPIManager::RequestAsync(EndpointRef api) {
    HttpReply reply = co_await Exchange(api);
    while (reply.result != HttpResult::Success && reply.result != HttpResult::ProtocolError) {
        log::Warning("サーバーとの通信に失敗しました。{}", reply.error);
        ShowConnecting(false, true);
        if (!api->traits().retries || !co_await OpenFailurePopup()) {
            log::Info("リトライせず");
            api->Failure();
            // Elsewhere the game is on its way to the title; there somebody waits.
            if (IsTitleScene()) ExecuteErrorCallBack(*api, {.code = "-1", .message = reply.error});
            co_return;
        }
        log::Info("リトライ開始");
        reply = co_await Exchange(api);
    }
    ErrorResponce error;
    if (reply.result == HttpResult::ProtocolError) {
        error = ReadError(*api, reply);
    } else {
        // A reply that the game data can't take is one that can't be read.
        try {
            auto record = co_await Read(api, std::move(reply));
            ShowConnecting(false, false);
            Deliver(*api, record);
            co_return;
        } catch (const Cancelled&) {
            throw;
        } catch (const std::exception& thrown) {
            error = {.code = "-2", .message = thrown.what()};
        }
    }
    ShowConnecting(false, true);
    _errorResponce = error;
    CommonError(api, error);
}

Task<std::shared_ptr<ApiResponseStructBase>> ClientAPIManager::Read(EndpointRef api, HttpReply reply) {
    bool isLong = reply.body.size() > longReply;
    auto read = [api, reply = std::move(reply)] {
        std::string json = PlainText(reply);
        if (json.empty()) throw Error("the reply is empty");
        return api->GetResponceParam(json);
    };
    if (isLong) co_return co_await OnWorker(std::move(read));
    co_return read();
}

void ClientAPIManager::Deliver(Endpoint& api, std::shared_ptr<const ApiResponseStructBase> reply) {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    if (api.traits().masterGate && reply->masterVersion != system.version.master_version) {
        OpenUpdatePopUp(api, "NEW_MASTER_DATA");
    } else if (!CheckResourceVersion(*reply)) {
        OpenUpdatePopUp(api, "NEW_RESOURCE_DATA");
    } else {
        system.version.server_master_version = reply->masterVersion;
        system.version.server_resource_version = reply->resourceVersion;
        system.challenge_parameter.Clear(reply->challengeList);
        api.response_ = reply;
        api.Succeed(*reply);
        log::Info("{} Success", ClassName(api));
        for (auto& callback : std::vector(api.successCallbacks_))
            Guarded("a reply's callback", [&] { callback(*reply); });
        Guarded("a reply's listener", [&] { apiSuccessAvtion.Raise(*reply); });
    }
    api.InitRequest();
}

bool ClientAPIManager::CheckResourceVersion(const ApiResponseStructBase& reply) const {
    if (IsTitleScene()) return true;
    auto data = GameDataAccessor::instance();
    const VersionParameter& version = data->system->version;
    bool tutorial = !data->IsEndTutorial(TipsType::TutorialEnd) &&
                    reply.resourceVersion == version.tutorial_resource_version;
    return tutorial || reply.resourceVersion == version.resource_version;
}

ErrorResponce ClientAPIManager::ReadError(const Endpoint& api, const HttpReply& reply) const {
    ErrorResponce error;
    try {
        if (HeaderOf(reply, "content-type") == "application/json")
            error = FromJson<ErrorResponce>(reply.body);
    } catch (const Error& broken) {
        log::Warning("{}", broken.what());
    }
    if (!error.code.empty()) return error;
    return {.code = std::to_string(-reply.status),
            .message = fmt::format("responseCode : {0} \n{1}", reply.status, api.GetRequestPath())};
}

// A request that was aborted then counts as one that got no answer.
void ClientAPIManager::OnFrame() {
    for (Running& running : runRequestList) {
        running.timeout -= Time::Delta();
        if (running.timeout > 0 || std::exchange(running.isAbort, true)) continue;
        log::Warning("request Abort");
        running.request.Abort();
    }
}

}
