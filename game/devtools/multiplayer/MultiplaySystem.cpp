/*
 * Turns the session's events into changes of the `MultiplayGame` and calls to the
 * `MultiplayManager`. Only the host adds and removes players; the other clients just log these
 * events. When the host leaves, `OnHostLeft` hands a snapshot to the manager, and
 * `OnSessionRestored` later picks from a snapshot what the new host revives.
 */
#include "game/devtools/multiplayer/MultiplaySystem.h"

#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplayManager.h"

namespace solvane {

void MultiplaySystem::OnPlayerJoined(SessionRunner& runner, PlayerRef player) {
    log::Info("player {} joined", player.id);
    if (!runner.IsHost()) return;
    // The first player to join causes the game to be spawned. It must exist before `AddPlayer`,
    // and later joins reuse it.
    if (!MultiplayGame::Current()) runner.Spawn<MultiplayGame>(multiplay_game_template);
    MultiplayGame::Current()->AddPlayer(player);
}

void MultiplaySystem::OnPlayerLeft(SessionRunner& runner, PlayerRef player) {
    log::Info("player {} left", player.id);
    if (const auto game = MultiplayGame::Current(); game && runner.IsHost()) game->RemovePlayer(player);
}

void MultiplaySystem::OnDisconnected(SessionRunner&, ShutdownReason reason) {
    MultiplayManager::instance()->OnSessionLost(reason);
}

void MultiplaySystem::OnHostLeft(SessionRunner& runner) {
    MultiplayManager::instance()->HostMigration(runner.Snapshot()).Forget();
}

// On the new host, restores the MultiplayGame and the objects of all players but the former host. After that,
// UpdateNetworkPawn creates new pawns for the fighters.
void MultiplaySystem::OnSessionRestored(SessionRunner& runner, const SessionSnapshot& snapshot) {
    log::Info("this client is now the host of the session {}", snapshot.info.name);
    std::vector<SessionSnapshot::Thing> kept;
    for (const auto& thing : snapshot.things) {
        // Here `runner.Host()` still has to name the former host, whose objects are dropped. An
        // object without an input authority is kept only if it is the game itself.
        const bool is_member = thing.inputAuthority && thing.inputAuthority != runner.Host();
        if (is_member || thing.templateKey == multiplay_game_template) kept.push_back(thing);
    }
    runner.Revive(kept);
}

}
