#pragma once

#include "tests/support/FieldWalk.h"

// The whole game, in which the player walks through a field without a story, past people, quests and enemies.
struct FreeField : Game {
    explicit FreeField(int field_id = 1, engine::EngineOptions options = {});
};
