#pragma once

#include "game/data/GameClock.h"

namespace solvane {

// When people in the fields share other arena tickets: at noon and at eight in the evening, in Japan.
inline int64_t NextSharedArenaTickets(int64_t time) {
    const DateTime now = JapanTime(time);
    const int hour = now.Hour();
    return FromJapanTime(now.Date().AddHours(hour < 12 ? 12 : hour < 20 ? 20 : 36));
}

}
