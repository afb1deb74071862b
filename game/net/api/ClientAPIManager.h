#pragma once

#include "engine/http/Http.h"
#include "game/core/SingletonBehaviour.h"
#include "game/net/api/ClientAPIBase.h"

namespace solvane {
struct CommonWindowInitData;
}

namespace solvane::ClientAPI {

// Sends every request to the game server: enciphered, signed, watched for time-outs, and tried again when the
// player says so.
class ClientAPIManager final : public SingletonBehaviour<ClientAPIManager> {
public:
    static constexpr int TIME_OUT = 30;

    // Every reply that was for this build's data, after the endpoint and its callers.
    Event<const ApiResponseStructBase&> apiSuccessAvtion;
    // The player was told of maintenance or a broken connection since the last request.
    bool isMaintenance = false;

    // The two flags say what an error pop-up leads to, and count only with an error callback.
    template <class Api> void Request(std::shared_ptr<Api> api, Callback<const typename Api::Reply&> success,
                                      Callback<const ErrorResponce&> error = {}, bool toTitleError = true,
                                      bool deletePopupToError = false) {
        Callback<const ApiResponseStructBase&> call;
        if (success)
            call = [success](const ApiResponseStructBase& reply) {
                success(static_cast<const typename Api::Reply&>(reply));
            };
        Send(std::move(api), std::move(call), std::move(error), toTitleError, deletePopupToError);
    }

    // The same for those who can wait. The reply is then the endpoint's `response()`.
    struct Answer {
        std::optional<ErrorResponce> error;
        explicit operator bool() const { return !error; }
    };
    Task<Answer> Ask(EndpointRef api, bool toTitleError = false, bool deletePopupToError = false);

    // The same for those whom the common fields suffice.
    void Send(EndpointRef api, Callback<const ApiResponseStructBase&> success,
              Callback<const ErrorResponce&> error = {}, bool toTitleError = true,
              bool deletePopupToError = false);

    bool isRequestExist() const { return !runRequestList.empty(); }
    // Of other errors the player is told before the caller.
    static bool IsForCaller(const ErrorResponce& error);
    const ErrorResponce& errorResponce() const { return _errorResponce; }
    void SetMaintenance() { isMaintenance = true; }

protected:
    void OnFrame() override;

private:
    struct Running {
        EndpointRef api;
        HttpCall request;
        float timeout = TIME_OUT;
        bool isAbort = false;
    };

    Task<> RequestAsync(EndpointRef api);
    Task<HttpReply> Exchange(EndpointRef api);
    HttpRequest CreateWebRequest(Endpoint& api);
    Task<std::shared_ptr<ApiResponseStructBase>> Read(EndpointRef api, HttpReply reply);
    void Deliver(Endpoint& api, std::shared_ptr<const ApiResponseStructBase> reply);
    ErrorResponce ReadError(const Endpoint& api, const HttpReply& reply) const;
    void ShowConnecting(bool shown, bool isError);

    bool CheckResourceVersion(const ApiResponseStructBase& reply) const;
    void CommonError(EndpointRef api, const ErrorResponce& error);
    void OpenErrorPopup(EndpointRef api, const ErrorResponce& error);
    void OpenUpdatePopUp(const Endpoint& api, const std::string& key);
    static void ExecuteErrorCallBack(const Endpoint& api, const ErrorResponce& error);
    // False when the player gives up. One answer serves all requests that failed meanwhile.
    Task<bool> OpenFailurePopup();
    static bool IsTitleScene();
    static void ToTitleScene();

    std::list<Running> runRequestList;
    ErrorResponce _errorResponce;
    // While the player is being asked.
    std::optional<TaskSource<bool>> retryAnswer_;
    bool isCheckAbsoluteUrl = false;
    std::string _mtToken;
};

}
