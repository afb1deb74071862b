/*
 * Passes the events of a session on to the room, the lobby and the MultiManager. On the host, a
 * player's arrival creates the room if there is none yet, and arrivals and departures then go to
 * that room. A lost connection and a departed host both end in OnSessionLost.
 */
#include "game/multiplayer/core/MultiSystem.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"

namespace solvane {

void MultiSystem::OnPlayerJoined(SessionRunner& runner, PlayerRef player) {
    log::Info("player {} joined", player.id);
    if (!runner.IsHost()) return;
    if (!room_instance) room_instance = &runner.Spawn<MultiRoom>(room_prefub);
    room_instance->SpawanPlayer(player);
}

void MultiSystem::OnPlayerLeft(SessionRunner& runner, PlayerRef player) {
    log::Info("player {} left", player.id);
    if (room_instance && runner.IsHost()) room_instance->DespawanPlayer(player);
}

void MultiSystem::OnSessionList(SessionRunner&, const std::vector<SessionInfo>& sessions) {
    std::vector<SessionInfo> rooms;
    // Only co-op rooms have the property "un", the name of the host.
    std::ranges::copy_if(sessions, std::back_inserter(rooms),
                         [](const SessionInfo& session) { return session.properties.contains("un"); });
    lobby_callback(std::move(rooms));
}

void MultiSystem::OnDisconnected(SessionRunner& runner, ShutdownReason reason) {
    log::Warning("the session was lost: {}", EnumName(reason));
    constexpr size_t most = 9;
    // The lobby no longer offers the rooms in this list.
    auto& hidden = GameDataAccessor::instance()->temp->multi_exclusion_room;
    // Without session info there is no name to hide.
    if (const SessionInfo* info = runner.Info()) hidden.push_back(info->name);
    // With nine names in the list, a tenth pushes out the oldest. One removal is enough, because a
    // call adds at most one name.
    if (hidden.size() > most) hidden.erase(hidden.begin());
    MultiManager::instance()->OnSessionLost(reason);
}

// Unlike OnDisconnected, this leaves the list of hidden rooms unchanged.
void MultiSystem::OnHostLeft(SessionRunner&) {
    log::Warning("ホストが落ちたのでセッションを切断する.");
    MultiManager::instance()->OnSessionLost(ShutdownReason::HostLeft);
}

}
