#pragma once

#include "game/net/api/ClientAPIManager.h"

namespace solvane {

// Between two tries of a request that the title repeats by itself: each wait is longer than the last, and
// after a few there is an end, so that a server in trouble is not stormed.
class Patience {
public:
    // Sends what `make` gives, and a new one each time the connection fails.
    static Task<ClientAPI::ClientAPIManager::Answer> Ask(std::string what,
                                                         std::function<ClientAPI::EndpointRef()> make);
    // False, at once, when that thing has been tried often enough.
    static Task<bool> Wait(std::string what);
    // It has worked, or the player begins anew.
    static void Forget(const std::string& what);
};

}
