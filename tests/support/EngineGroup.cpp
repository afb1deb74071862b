/*
 * Steps several engines in turn within one process, for a number of frames or until a condition
 * holds in one of them.
 */
#include "tests/support/EngineGroup.h"

void EngineGroup::StepFrames(int count) {
    for (int i = 0; i < count; ++i)
        for (engine::Engine* engine : engines_)
            engine->Step();
}

bool EngineGroup::Until(engine::Engine& where, engine::FunctionRef<bool()> condition, double seconds) {
    // `StepUntil` steps `where` itself, so this steps only the others.
    auto stepOthers = [&] {
        if (condition()) return true;
        for (engine::Engine* engine : engines_)
            if (engine != &where) engine->Step();
        where.MakeCurrent();
        return false;
    };
    return where.StepUntil(stepOthers, seconds);
}
