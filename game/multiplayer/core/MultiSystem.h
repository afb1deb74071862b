#pragma once

#include "engine/sessions/SessionRunner.h"

namespace solvane {

class MultiRoom;

// How a player's own character is, for the host to take into its pawn.
struct NetworkInputData {
    glm::vec3 position = {0, 0, 0};
    glm::vec3 rotation = {0, 0, 0};
    int current_hp = 0;
    uint8_t locomotion_state_id = 0;
    int16_t speed = 0;
    int16_t velocity_z = 0;
    FIELDS(NetworkInputData, position, rotation, current_hp, locomotion_state_id, speed, velocity_z)
};

// Stands beside a session's runner and hears what happens there. On the host it opens the room.
class MultiSystem final : public Behaviour, public SessionListener {
public:
    // Set by the template: what the host spawns.
    std::string room_prefub;
    // Hears of the rooms of a lobby.
    Callback<std::vector<SessionInfo>> lobby_callback;
    // None before the host has opened it.
    Ref<MultiRoom> room_instance;
    NetworkInputData network_input_data;

    void SetInput(const NetworkInputData& in_data) { network_input_data = in_data; }

    void OnPlayerJoined(SessionRunner& runner, PlayerRef player) override;
    void OnPlayerLeft(SessionRunner& runner, PlayerRef player) override;
    void OnInput(SessionRunner& runner, TickInput& input) override { input.Set(network_input_data); }
    void OnSessionList(SessionRunner& runner, const std::vector<SessionInfo>& sessions) override;
    void OnDisconnected(SessionRunner& runner, ShutdownReason reason) override;
    void OnHostLeft(SessionRunner& runner) override;
};

}
