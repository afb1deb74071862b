/*
 * Switches the engine's globals between runs: the current run's globals are in place, while those
 * of a waiting run rest in its values_. Leave puts them away and MakeCurrent brings them back,
 * each running its phase while that run's globals are in place.
 */
#include "engine/core/EngineRun.h"

#include "engine/core/Object.h"
#include "engine/core/Phases.h"

namespace engine {
namespace {

std::vector<EngineRun*> runs;
EngineRun* current = nullptr;
int lastRun = 0;

}

EngineRun::EngineRun() : number_(++lastRun) {
    if (current)
        current->Leave();
    else
        ResetRunLocals();
    runs.push_back(this);
    current = this;
}

EngineRun::~EngineRun() {
    std::erase(runs, this);
    // Cleared first, so that MakeCurrent doesn't call Leave on the run being destroyed.
    current = nullptr;
    if (!runs.empty()) runs.back()->MakeCurrent();
}

void EngineRun::Leave() {
    RunPhase(Phase::Leave);
    // Free the destroyed objects before the globals are exchanged, as destructors still use this run's
    // globals.
    Reclaim();
    values_.Exchange();
}

void EngineRun::MakeCurrent() {
    if (current == this) return;
    if (current) current->Leave();
    values_.Exchange();
    values_ = {};
    current = this;
    RunPhase(Phase::Return);
}

int EngineRun::CurrentNumber() { return current ? current->number_ : 0; }

bool EngineRun::Exists(int number) {
    return std::ranges::find(runs, number, &EngineRun::number_) != runs.end();
}

}
