#pragma once

#include "engine/sessions/SessionRunner.h"
#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

class MultiRoom;

// Stands beside a session's runner and hears what happens there. On the host it opens the room.
class MultiSystem final : public NetworkInput {
public:
    // Set by the template: what the host spawns.
    std::string room_prefub;
    // Hears of the rooms of a lobby.
    Callback<std::vector<SessionInfo>> lobby_callback;
    // None before the host has opened it.
    Ref<MultiRoom> room_instance;

    void OnPlayerJoined(SessionRunner& runner, PlayerRef player) override;
    void OnPlayerLeft(SessionRunner& runner, PlayerRef player) override;
    void OnSessionList(SessionRunner& runner, const std::vector<SessionInfo>& sessions) override;
    void OnDisconnected(SessionRunner& runner, ShutdownReason reason) override;
    void OnHostLeft(SessionRunner& runner) override;
};

}
