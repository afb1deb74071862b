#pragma once

#include "tests/support/FieldWalk.h"

// The whole game, with the player in a field without a story. There are people, quests and enemies.
struct FreeField : Game {
    explicit FreeField(int field_id = 1, engine::EngineOptions options = {});
};
