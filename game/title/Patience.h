#pragma once

#include "game/net/api/ClientAPIManager.h"

namespace solvane {

// Between two tries of a request that the title repeats by itself: each wait is longer than the last, and
// after a few there is an end, so that a server in trouble is not stormed.
class Patience {
public:
    // Sends what `make` gives, and a new one each time the connection fails.
    template <class Make, class Api = typename std::invoke_result_t<Make>::element_type>
    static Task<ClientAPI::ClientAPIManager::Answer<Api>> Ask(std::string what, Make make) {
        for (;;) {
            auto answer = co_await ClientAPI::ClientAPIManager::instance()->Ask(make());
            if (answer) Forget(what);
            if (answer || answer.error->code != "-1" || !co_await Wait(what)) co_return answer;
        }
    }
    // False, at once, when that thing has been tried often enough.
    static Task<bool> Wait(std::string what);
    // It has worked, or the player begins anew.
    static void Forget(const std::string& what);
};

}
