#pragma once

#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

// Stands beside the runner of a first-generation session, and hears what happens there.
class MultiplaySystem final : public NetworkInput {
public:
    // Set by the template: what the host spawns.
    std::string multiplay_game_template;
    // Of a lobby; none before the first list.
    std::optional<std::vector<SessionInfo>> session_list;

    void OnPlayerJoined(SessionRunner& runner, PlayerRef player) override;
    void OnPlayerLeft(SessionRunner& runner, PlayerRef player) override;
    void OnSessionList(SessionRunner& runner, const std::vector<SessionInfo>& sessions) override {
        session_list = sessions;
    }
    void OnDisconnected(SessionRunner& runner, ShutdownReason reason) override;
    void OnHostLeft(SessionRunner& runner) override;
    void OnResume(SessionRunner& runner, const SessionLegacy& legacy) override;
};

}
