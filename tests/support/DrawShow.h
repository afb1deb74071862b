#pragma once

#include "game/menus/gacha/GachaPerformanceMenuScene.h"
#include "tests/support/Game.h"

// Watches the animation of a draw.
class DrawShow {
public:
    // Of one that begins now.
    explicit DrawShow(Game& game);
    // Of one that has brought these styles.
    DrawShow(Game& game, const std::vector<int>& styles);

    // None once it has closed.
    static solvane::GachaPerformanceMenuScene* Menu() {
        return Game::Find<solvane::GachaPerformanceMenuScene>();
    }
    // What is seen now; empty while nothing is.
    static std::string Shot();
    // Of a draw that the game itself makes: waits for its animation, and ends it with the button for that.
    static bool Skip(Game& game);
    // Taps until that is seen; false when it never was.
    bool TapTo(std::string_view shot);
    void Tap();
    // For those who wait for what comes after it: true when none is shown any more.
    static bool IsLeft(Game& game);

private:
    Game& game_;
};
