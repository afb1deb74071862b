#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/Engine.h"

// Steps several runs in turn, as if each had a machine of its own:
//
//     Game host, guest;
//     Together both{host.engine, guest.engine};
//     both.Until(guest.engine, [] { return MultiManager::instance()->GetRoom(); });
class Together {
public:
    template <class... Engines> explicit Together(Engines&... engines) : engines_{&engines...} {}

    void Frames(int count);
    // Looks at one of the runs. False when it did not come true within that many seconds of an idle machine.
    bool Until(engine::Engine& where, engine::FunctionRef<bool()> condition, double seconds = 60);

private:
    std::vector<engine::Engine*> engines_;
};
