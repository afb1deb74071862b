#pragma once

#include "engine/http/Http.h"
#include "game/core/SingletonBehaviour.h"
#include "game/net/api/ClientAPIBase.h"

namespace solvane {
struct CommonWindowInitData;
}

namespace solvane::ClientAPI {

// Sends all requests to the game server: encrypts and signs them, aborts them after a time-out, and retries
// them if the player wants to.
class ClientAPIManager final : public SingletonBehaviour<ClientAPIManager> {
public:
    static constexpr int TIME_OUT = 30;

    // Raised for every successful reply, after the endpoint and the caller's callback have handled it.
    Event<const ApiResponseStructBase&> apiSuccessAvtion;
    // Whether the player was told of maintenance or an unusable reply since the last request was sent.
    bool isMaintenance = false;

    // The result of a request.
    struct Answer {
        std::optional<ErrorResponce> error;
        // The player has already been told of the error, so the caller must not show another message.
        bool playerInformed = false;
        explicit operator bool() const { return !error; }
    };
    // Sends a request. The Answer contains the error, if any; the reply is in `api->response()`. After some
    // errors, such as maintenance, the game goes to the title; with `toTitleError`, after most errors. If the
    // game goes to the title before the reply arrives, the reply still updates the game data, but the waiting
    // coroutine is cancelled.
    Task<Answer> SendRequest(EndpointPtr api, bool toTitleError = false);
    // For callers that can't continue without the reply: if the request fails, the game goes to the title and
    // the waiting coroutine is cancelled. It is also cancelled if `asker` was destroyed meanwhile.
    Task<> SendRequired(Ref<Object> asker, EndpointPtr api);

    using Received = Callback<const ApiResponseStructBase&>;
    // Like SendRequest, but with callbacks, and with another default for `toTitleError`.
    template <class Api> void Request(std::shared_ptr<Api> api, Callback<const typename Api::Reply&> success,
                                      Callback<const ErrorResponce&> error = {}, bool toTitleError = true) {
        Received call;
        if (success)
            call = [success](const ApiResponseStructBase& reply) {
                success(static_cast<const typename Api::Reply&>(reply));
            };
        Send(std::move(api), std::move(call), std::move(error), toTitleError);
    }
    // Like Request, for callbacks that need only the common fields of the reply.
    void Send(EndpointPtr api, Received success, Callback<const ErrorResponce&> error = {},
              bool toTitleError = true);

    bool isRequestExist() const { return !runRequestList.empty(); }
    const ErrorResponce& errorResponce() const { return _errorResponce; }
    void SetMaintenance() { isMaintenance = true; }

protected:
    void OnFrame() override;

private:
    struct Running {
        EndpointPtr api;
        HttpCall request;
        float timeout = TIME_OUT;
        bool isAbort = false;
    };

    Task<> SendAsync(EndpointPtr api, Received success, Callback<const ErrorResponce&> error,
                     bool toTitleError);
    Task<Answer> RequestAsync(EndpointPtr api, Received success, bool toTitleError);
    Task<HttpReply> Exchange(EndpointPtr api);
    HttpRequest CreateWebRequest(Endpoint& api);
    // Handles a reply. Returns the error if the server or the version check refuses the request.
    Task<std::optional<ErrorResponce>> Receive(EndpointPtr api, std::string key, HttpReply reply,
                                               Received success);
    Task<std::shared_ptr<ApiResponseStructBase>> Read(EndpointPtr api, HttpReply reply);
    void Deliver(Endpoint& api, const std::string& key, std::shared_ptr<ApiResponseStructBase> reply,
                 const Received& success);
    // Updates the game data from the reply. If the same request is answered twice, the endpoint's own
    // `Success` runs only once.
    static void UpdateGameData(Endpoint& api, const std::string& key, ApiResponseStructBase& reply);
    ErrorResponce ReadError(const Endpoint& api, const HttpReply& reply) const;
    void ShowConnecting(bool shown, bool isError);
    std::optional<ErrorResponce> CheckVersions(const Endpoint& api, const ApiResponseStructBase& reply) const;
    bool CheckResourceVersion(const ApiResponseStructBase& reply) const;

    // Shows the error in a pop-up and returns true. If IsLeftToCaller is true for the error, only returns
    // false, and the caller has to show the error.
    Task<bool> CommonError(EndpointPtr api, ErrorResponce error, bool toTitleError);
    // Returns whether the player wants to retry.
    Task<bool> OpenFailurePopup();
    // Returns the pressed button. Requests that fail with the same message share one pop-up and its answer.
    Task<int> OpenErrorPopup(CommonWindowInitData data);
    static bool IsLeftToCaller(const Endpoint& api, int code);
    static bool IsTitleScene();

    std::list<Running> runRequestList;
    ErrorResponce _errorResponce;
    // The open error pop-ups. The key is the pop-up's text, and the value receives the player's answer.
    std::map<std::string, TaskSource<int>> popupAnswers_;
    bool isCheckAbsoluteUrl = false;
    std::string _mtToken;
};

}
