#pragma once

#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "tests/support/LoggedErrors.h"
#include "tests/support/MasterContent.h"

// The player's state, the master tables and some string tables, without the rest of the game.
struct GameState {
    explicit GameState(std::initializer_list<const char*> texts = {}, engine::EngineOptions options = {});

    engine::Engine engine;
    solvane::SystemParameters& System() { return *solvane::GameDataAccessor::instance()->system; }
};
