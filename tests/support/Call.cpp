/*
 * Sends a request and runs the game until a reply or an error arrives. It throws if neither comes
 * in time.
 */
#include "tests/support/Call.h"

using namespace solvane::ClientAPI;

const ApiResponseStructBase* CallEndpoint(Game& game, EndpointPtr api, std::string* error) {
    const ApiResponseStructBase* reply = nullptr;
    bool answered = false;
    ClientAPIManager::instance()->Send(
        api,
        [&](const ApiResponseStructBase&) {
            // The plain pointer stays valid because `game.replies` shares ownership of the
            // response.
            reply = api->response().get();
            game.replies.push_back(api->response());
            answered = true;
        },
        [&](const ErrorResponce& refused) {
            if (error) *error = refused.code;
            answered = true;
        });
    if (!game.Until([&] { return answered; }))
        throw engine::Error("{} was not answered", api->GetRequestPath());
    game.StepFrames(1);
    return reply;
}
