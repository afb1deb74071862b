/*
 * Repeats a request while its error code is -1, with growing pauses, and returns any other answer
 * at once. Tries are counted by name in `titleTries`, so callers that pass the same name share one
 * count.
 */
#include "game/title/Patience.h"

#include "engine/async/Async.h"
#include "engine/core/Global.h"

namespace solvane {

static Global<std::map<std::string, int>> titleTries;

Task<ClientAPI::ClientAPIManager::Answer> Patience::Ask(std::string what,
                                                        std::function<ClientAPI::EndpointRef()> make) {
    for (;;) {
        auto answer = co_await ClientAPI::ClientAPIManager::instance()->Ask(make());
        if (answer) Forget(what);
        if (answer || answer.error->code != "-1" || !co_await Wait(what)) co_return answer;
    }
}

Task<bool> Patience::Wait(std::string what) {
    constexpr int most = 4;
    // A new name starts at 0, so its first failure gives 1. The fifth ends the series, after 15
    // seconds of pauses, and clears the count.
    int tries = ++(*titleTries)[what];
    if (tries > most) {
        Forget(what);
        co_return false;
    }
    // 1, 2, 4 and 8 seconds.
    co_await Delay(double(1 << (tries - 1)));
    co_return true;
}

void Patience::Forget(const std::string& what) { titleTries->erase(what); }

}
