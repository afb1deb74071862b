#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/menus/home/HomeScene.h"
#include "tests/support/Game.h"

// A player who knows the game, before he comes home.
struct HomeComing {
    explicit HomeComing(engine::EngineOptions options = {});

    Game game;
    localserver::PlayerAccount& player;
    solvane::TempParameters& temp;

    // It isn't the first time today.
    void HasBeenHere();
    solvane::HomeScene& Come();
    void SkipBonuses();
    // Nothing lies over the home, and it can be used.
    bool IsFree(const solvane::HomeScene& home);
};

// Whether the gem shop opens over what the player sees, without a black screen.
bool GemShopComesOver(Game& game);
