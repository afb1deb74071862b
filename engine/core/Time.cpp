/*
 * Keeps a scaled and an unscaled clock for the current run. Advance sets both deltas and adds them
 * to the totals, which the getters read.
 */
#include "engine/core/Time.h"

#include "engine/core/RunLocal.h"
#include "engine/core/Speed.h"

namespace engine {
namespace {

struct LoopTime {
    double delta = 0, now = 0, unscaledDelta = 0, unscaledNow = 0;
    float scale = 1;
    int64_t frame = 0;
};

RunLocal<LoopTime> loopTime;

}

float Time::Delta() { return float(loopTime->delta); }
double Time::Now() { return loopTime->now; }
float Time::UnscaledDelta() { return float(loopTime->unscaledDelta); }
double Time::UnscaledNow() { return loopTime->unscaledNow; }
int64_t Time::Frame() { return loopTime->frame; }
float Time::Scale() { return loopTime->scale; }
void Time::SetScale(float scale) { loopTime->scale = std::max(scale, 0.0f); }

void Time::Advance(double seconds) {
    LoopTime& time = *loopTime;
    // Three steps of 0.02 seconds at scale 1, the last two marked as repetitions, add 0.06 to now
    // but 0.02 to unscaledNow.
    time.unscaledDelta = Speed::IsRepeating() ? 0 : seconds;
    time.delta = seconds * time.scale;
    time.unscaledNow += time.unscaledDelta;
    time.now += time.delta;
    ++time.frame;
}

}
