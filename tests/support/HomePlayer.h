#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/menus/home/HomeScene.h"
#include "tests/support/Game.h"

// A game whose player has finished the tutorials. `EnterHome` opens the home scene.
struct HomePlayer {
    explicit HomePlayer(engine::EngineOptions options = {});

    Game game;
    localserver::PlayerAccount& player;
    solvane::TempParameters& temp;

    // Pretends that the player has already visited the home scene today. The next visit then shows no login
    // bonuses and no news.
    void MarkHomeVisited();
    solvane::HomeScene& EnterHome();
    void SkipBonuses();
    // False if the player still can't use the home scene after 20 seconds.
    bool WaitUntilUsable(const solvane::HomeScene& home);
};

// Waits for the gem shop. True if it opens over the current screen, without a fade to black.
bool GemShopComesOver(Game& game);
