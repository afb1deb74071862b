/*
 * Registers two gallery exhibits: one dot indicator, and three gauges over the range 0 to 100 that
 * show it empty, partly filled and full.
 */
#include "game/ui/DotIndicator.h"
#include "game/ui/Gauge.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit dots("dots", [](Gallery& gallery) {
    gallery.Add<DotIndicator>("UI/Common/DotIndicator").Initialize(5, 7);
});

static const Exhibit gauges("gauges", [](Gallery& gallery) {
    for (int value : {0, 40, 100})
        gallery.Add<Gauge>("UI/Common/Gauge").Initialize(0, 100, value);
});
