/*
 * Keeps one list of functions per phase, which PhaseStep constructors fill in ascending `order`,
 * and runs it forwards, or backwards for Stop.
 */
#include "engine/core/Phases.h"

namespace engine {
namespace {

struct Step {
    int order;
    void (*run)();
};

std::vector<Step>& Steps(Phase phase) {
    // A local static exists as soon as the first PhaseStep constructor needs it. The size relies
    // on Stop being the last phase.
    static std::array<std::vector<Step>, size_t(Phase::Stop) + 1> steps;
    return steps[size_t(phase)];
}

}

PhaseStep::PhaseStep(Phase phase, void (*run)(), int order) {
    auto& steps = Steps(phase);
    steps.insert(std::ranges::upper_bound(steps, order, {}, &Step::order), {order, run});
}

void RunPhase(Phase phase) {
    auto& steps = Steps(phase);
    if (phase == Phase::Stop)
        for (auto step = steps.rbegin(); step != steps.rend(); ++step)
            step->run();
    else
        for (const Step& step : steps)
            step.run();
}

}
