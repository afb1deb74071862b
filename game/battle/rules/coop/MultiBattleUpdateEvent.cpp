/*
 * Remembers whether the fight was going on while the room was alive, because a lost room can't be
 * asked any more, and uses this to decide whether the loss needs an error window.
 */
#include "game/battle/rules/coop/MultiBattleUpdateEvent.h"

#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane::Battle {

MainStateEvent MultiBattleUpdateEvent::Proc() {
    const auto sessions = MultiManager::instance();
    if (const auto room = sessions->GetRoom(); !NetworkUtility::IsNotAlive(room))
        // Once the battle is decided, the loss of the session mustn't interrupt the result.
        is_fighting = room->GameState == MultiRoom::NetworkGameState::Game && !room->is_battle_decided;
    else if (is_fighting && !popup && sessions->IsSessionLost())
        TellPlayer();
    return MainStateEvent::None;
}

void MultiBattleUpdateEvent::TellPlayer() {
    log::Warning("MultiBattleUpdateEvent:Room == null.");
    popup = true;
    // A session that ended because the host left gets its own message. Setting `popup` beforehand
    // keeps Proc from opening a second window.
    const bool is_closed = MultiManager::instance()->IsHostGone();
    NetworkUtility::OpenErrorPopup(true, "System", "PHOTON_TIMEOUT_TITLE", is_closed ? "Multiplay" : "System",
                                   is_closed ? "ROOM_BREAK_UP" : "PHOTON_TIMEOUT_ERROR_MESSAGE");
}

}
