#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/DPSEvent.h"
#include "game/field/events/EventManager.h"

namespace solvane {

template <class T> void BattleManager::CreateDPSCheckEvent(float in_limit_time) {
    if (dps_check_event) return;
    dps_check_event = EventManager::instance()->CreateEvent<T>(EventData());
    dps_check_event->limit_time = in_limit_time;
}

}
