#pragma once

#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

// Handles the events of the SessionRunner in the old co-op mode.
class MultiplaySystem final : public NetworkInput {
public:
    // The key of the template from which the host spawns the MultiplayGame.
    std::string multiplay_game_template;
    // The open sessions. Has no value until the lobby has sent its first list.
    std::optional<std::vector<SessionInfo>> session_list;

    void OnPlayerJoined(SessionRunner& runner, PlayerRef player) override;
    void OnPlayerLeft(SessionRunner& runner, PlayerRef player) override;
    void OnSessionList(SessionRunner& runner, const std::vector<SessionInfo>& sessions) override {
        session_list = sessions;
    }
    void OnDisconnected(SessionRunner& runner, ShutdownReason reason) override;
    void OnHostLeft(SessionRunner& runner) override;
    void OnSessionRestored(SessionRunner& runner, const SessionSnapshot& snapshot) override;
};

}
