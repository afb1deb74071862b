#pragma once

#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"

// What leads sessions, in a scene without the game's system, for a player of this user id. It asks no game
// server.
solvane::MultiManager& AddSessions(engine::Scene& scene, std::string user_id);
