#pragma once

#include "game/ui/CommonWindow.h"
#include "tests/support/TitlePlayer.h"

// Goes for the game, whatever comes between: reads messages and presses what leads on.
struct Beginner : TitlePlayer {
    using TitlePlayer::TitlePlayer;
    virtual ~Beginner() = default;

    // Links the account to the phone's game services when asked.
    bool links = false;
    // How long a frame lasts: longer for those who wait for time-outs.
    double frameSeconds = 0.05;

    // The one that wants an answer.
    static solvane::CommonWindow* Popup();
    static bool Says(const solvane::CommonWindow& window, const std::string& key);
    // What the player is told, except for the usual questions.
    static std::string Message();
    // What the title and its pop-ups want of him. False when nothing does.
    bool Answer();
    // One look at the screen.
    virtual void Act() { Answer(); }
    bool PlayUntil(const std::function<bool()>& done, int looks = 2000);
};

// The server gets something that isn't needed at the beginning.
void PublishMore(Game& game);
