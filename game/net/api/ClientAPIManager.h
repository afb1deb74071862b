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

    // What became of a request.
    struct Answer {
        std::optional<ErrorResponce> error;
        // The player has read of the error and chosen what follows; the caller adds no message of its own.
        bool told = false;
        explicit operator bool() const { return !error; }
    };
    // Ends in every case, also when the player gives up. The reply is then the endpoint's `response()`. After
    // an error that concerns this request only, the player stays where he is, or with `toTitleError` goes to
    // the title. What comes after the game has left for the title is booked, and whoever waits is cancelled.
    Task<Answer> Ask(EndpointRef api, bool toTitleError = false);
    // For who can't go on without the answer: it comes, or the game goes to the title. Whoever waits is then
    // cancelled, as he is when `asker` has gone meanwhile.
    Task<> Insist(Ref<Object> asker, EndpointRef api);

    using Received = Callback<const ApiResponseStructBase&>;
    // The same for those who want to be called back.
    template <class Api> void Request(std::shared_ptr<Api> api, Callback<const typename Api::Reply&> success,
                                      Callback<const ErrorResponce&> error = {}, bool toTitleError = true) {
        Received call;
        if (success)
            call = [success](const ApiResponseStructBase& reply) {
                success(static_cast<const typename Api::Reply&>(reply));
            };
        Send(std::move(api), std::move(call), std::move(error), toTitleError);
    }
    // The same for those whom the common fields suffice.
    void Send(EndpointRef api, Received success, Callback<const ErrorResponce&> error = {},
              bool toTitleError = true);

    bool isRequestExist() const { return !runRequestList.empty(); }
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

    Task<> SendAsync(EndpointRef api, Received success, Callback<const ErrorResponce&> error,
                     bool toTitleError);
    Task<Answer> RequestAsync(EndpointRef api, Received success, bool toTitleError);
    Task<HttpReply> Exchange(EndpointRef api);
    HttpRequest CreateWebRequest(Endpoint& api);
    // Gives what is wrong with the reply, if anything.
    Task<std::optional<ErrorResponce>> Receive(EndpointRef api, std::string key, HttpReply reply,
                                               Received success);
    Task<std::shared_ptr<ApiResponseStructBase>> Read(EndpointRef api, HttpReply reply);
    void Deliver(Endpoint& api, const std::string& key, std::shared_ptr<ApiResponseStructBase> reply,
                 const Received& success);
    // Once for each key, however often the reply comes.
    static void Book(Endpoint& api, const std::string& key, ApiResponseStructBase& reply);
    ErrorResponce ReadError(const Endpoint& api, const HttpReply& reply) const;
    void ShowConnecting(bool shown, bool isError);
    std::optional<ErrorResponce> CheckVersions(const Endpoint& api, const ApiResponseStructBase& reply) const;
    bool CheckResourceVersion(const ApiResponseStructBase& reply) const;

    // Tells the player of an error. False when that is left to the caller.
    Task<bool> CommonError(EndpointRef api, ErrorResponce error, bool toTitleError);
    // False when the player gives up.
    Task<bool> OpenFailurePopup();
    // Gives the pressed button. Requests that fail of the same cause share one pop-up and its answer.
    Task<int> OpenErrorPopup(CommonWindowInitData data);
    static bool IsLeftToCaller(const Endpoint& api, int code);
    static bool IsTitleScene();

    std::list<Running> runRequestList;
    ErrorResponce _errorResponce;
    // The answers that pop-ups wait for, by their texts.
    std::map<std::string, TaskSource<int>> popupAnswers_;
    bool isCheckAbsoluteUrl = false;
    std::string _mtToken;
};

}
