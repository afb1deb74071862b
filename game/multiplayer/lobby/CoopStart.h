#pragma once

namespace solvane {

enum class CoopStart : uint8_t {
    // The game is on its way into battle.
    Begun,
    // The game server refused, which the player has been told.
    Refused,
    // The room is no more, or its host is silent.
    Dissolved
};

// Registers the room's party with the game server, and takes this player into battle with it.
Task<CoopStart> StartCoopBattle(int quest_id, int player_max);

}
