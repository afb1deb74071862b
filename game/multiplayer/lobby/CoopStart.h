#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/data/NetworkPlayerObject.h"

namespace solvane {

enum class CoopStart : uint8_t {
    // The game is on its way into battle.
    Begun,
    // The game server refused, which the player has been told.
    Refused,
    // The room is no more, or its host is silent.
    Dissolved
};

// Registers a team for the quest, for the host; with this key all of its members enter. Empty when the game
// server refuses, which the player has been told.
Task<std::string> CreateCoopKey(int quest_id,
                                std::vector<NetworkPlayerObject::NetworkCharacterParameter> members);
// To where the quest begins, in either generation.
void GoIntoBattle(int quest_id, int player_max, bool GameParameters::* generation);
// Registers the room's party with the game server, and takes this player into battle with it.
Task<CoopStart> StartCoopBattle(int quest_id, int player_max);

}
