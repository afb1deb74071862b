#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/Engine.h"

// Steps several engines in turn, as if each ran on a machine of its own:
//
//     Game host, guest;
//     EngineGroup both{host.engine, guest.engine};
//     both.Until(guest.engine, [] { return MultiManager::instance()->GetRoom(); });
class EngineGroup {
public:
    template <class... Engines> explicit EngineGroup(Engines&... engines) : engines_{&engines...} {}

    void StepFrames(int count);
    // Steps all engines until the condition is true in the engine `where`. False if that takes longer than
    // `seconds`. Time that other processes take doesn't count.
    bool Until(engine::Engine& where, engine::FunctionRef<bool()> condition, double seconds = 60);

private:
    std::vector<engine::Engine*> engines_;
};
