#include "game/battle/rules/coop/MultiBattleUpdateEvent.h"

#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane::Battle {

MainStateEvent MultiBattleUpdateEvent::Proc() {
    const auto sessions = MultiManager::instance();
    if (popup || !NetworkUtility::IsNotAlive(sessions->GetRoom()) || !sessions->IsSessionLost())
        return MainStateEvent::None;
    log::Warning("the room of the co-op battle has gone");
    popup = true;
    NetworkUtility::OpenErrorPopup(true, "System", "PHOTON_TIMEOUT_TITLE", "Multiplay", "ROOM_BREAK_UP");
    return MainStateEvent::None;
}

}
