/*
 * Adds up frames and, about once a second, writes the averages of the shared `DrawStats` counters
 * to the label. It then clears the counters for the next interval.
 */
#include "game/devtools/BatcherProfiler.h"

#include "engine/render/GpuTimer.h"
#include "engine/scene/Template.h"
#include "game/core/SceneManager.h"

namespace solvane {

// Creates the profiler in the managers' scene, which stays loaded when other scenes change.
BatcherProfiler& BatcherProfiler::Create() {
    return AuthoredTemplate::Find("DevTools/BatcherProfiler")
        ->Instantiate(*SceneManager::instance()->object().scene())
        .GetRequired<BatcherProfiler>();
}

void BatcherProfiler::OnFrame() {
    // Counting before the early return keeps the divisor above zero. For example, 6000 calls in 60
    // frames show as 100.
    ++frames_;
    if (Time::UnscaledNow() < next_) return;
    DrawStats& stats = DrawStats::Get();
    text->text = fmt::format("Batcher:{}\nthings:{}\ncalls:{}", stats.usesBatching ? "ON" : "OFF",
                             stats.things / frames_, stats.calls / frames_);
    stats.things = stats.calls = frames_ = 0;
    next_ = Time::UnscaledNow() + 1;
}

}
