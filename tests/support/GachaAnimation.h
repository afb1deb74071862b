#pragma once

#include "game/menus/gacha/GachaPerformanceMenuScene.h"
#include "tests/support/Game.h"

// Watches the animation that shows the result of a gacha draw.
class GachaAnimation {
public:
    // Waits for the animation of a draw that the player has started.
    explicit GachaAnimation(Game& game);
    // Opens the animation for a draw in which the player has won these styles.
    GachaAnimation(Game& game, const std::vector<int>& styles);

    // The animation's scene, or null once it has closed.
    static solvane::GachaPerformanceMenuScene* Menu() {
        return Game::Find<solvane::GachaPerformanceMenuScene>();
    }
    // The name of the shot (a part of the animation) that is playing. Empty if no shot is playing.
    static std::string Shot();
    // Waits for the animation of a draw that the player has started, and skips it. False if it doesn't begin
    // or end.
    static bool Skip(Game& game);
    // Taps until this shot is playing. False if the animation closes first.
    bool TapTo(std::string_view shot);
    void Tap();
    // Returns true if no animation is open. Otherwise presses the skip button if possible, and returns false.
    static bool PressSkipUnlessClosed(Game& game);

private:
    Game& game_;
};
