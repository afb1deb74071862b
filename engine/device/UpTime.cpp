/*
 * Measures time by subtracting a stored reading of the boot clock from the current one; unlike
 * CLOCK_MONOTONIC, CLOCK_BOOTTIME keeps counting during sleep.
 */
#include "engine/device/UpTime.h"

#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "engine/Engine.h"

#include <time.h>

namespace engine {

static double SecondsSinceBoot() {
    timespec time;
    clock_gettime(CLOCK_BOOTTIME, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

static RunLocal<double> started(&SecondsSinceBoot);

double UpTime() {
    return Engine::Options().deterministic ? Time::UnscaledNow() : SecondsSinceBoot() - *started;
}

}
