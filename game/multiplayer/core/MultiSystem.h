#pragma once

#include "engine/network/SessionRunner.h"
#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

class MultiRoom;

// Handles the events of the SessionRunner on the same object. On the host, MultiSystem also creates the room.
class MultiSystem final : public NetworkInput {
public:
    // The key of the template from which the host creates the room.
    std::string room_prefub;
    // Called with the lobby's rooms whenever the list changes.
    Callback<std::vector<SessionInfo>> lobby_callback;
    // Null until the host has created the room.
    Ref<MultiRoom> room_instance;

    void OnPlayerJoined(SessionRunner& runner, PlayerRef player) override;
    void OnPlayerLeft(SessionRunner& runner, PlayerRef player) override;
    void OnSessionList(SessionRunner& runner, const std::vector<SessionInfo>& sessions) override;
    void OnDisconnected(SessionRunner& runner, ShutdownReason reason) override;
    void OnHostLeft(SessionRunner& runner) override;
};

}
