#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/data/NetworkPlayerObject.h"

namespace solvane {

enum class CoopStart : uint8_t {
    // The field with the battle is loading.
    Begun,
    // The game server refused. The player has been told, and has left the session.
    Refused,
    // The room no longer exists, or the host doesn't respond.
    Dissolved
};

// On the host: registers a team for the quest with the game server. Returns the key with which all members
// enter the battle. If the server refuses, leaves the session and returns an empty text; the player has been
// told.
Task<std::string> CreateCoopKey(int quest_id,
                                std::vector<NetworkPlayerObject::NetworkCharacterParameter> members);
// Takes this player into the battle: loads the field where the quest begins. `generation` is the flag in
// GameParameters to set: `multiplay2`, or `multiplay` for the first version of co-op.
void GoIntoBattle(int quest_id, int player_max, bool GameParameters::* generation);
// Asks the game server to start the battle for this player, then calls GoIntoBattle. On the host, first
// registers the room's party with the game server.
Task<CoopStart> StartCoopBattle(int quest_id, int player_max);

}
