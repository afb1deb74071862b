#pragma once

#include "game/ui/CommonWindow.h"
#include "tests/support/TitlePlayer.h"

// A player who wants to get from the title into the game, and answers every message and window on the way.
struct Beginner : TitlePlayer {
    using TitlePlayer::TitlePlayer;
    virtual ~Beginner() = default;

    // Whether the player links the account to the phone's game services when asked.
    bool linksAccount = false;
    // The length of a frame. Tests that wait for timeouts use longer frames.
    double frameSeconds = 0.05;

    // The open pop-up that waits for an answer, or null.
    static solvane::CommonWindow* Popup();
    static bool Says(const solvane::CommonWindow& window, const std::string& key);
    // The text of the pop-up or error on the screen. Empty for the questions about linking the account
    // and about downloads in the background, because both belong to a normal start of the game.
    static std::string Message();
    // Presses the button that the title screen, or a window open on it, asks for. False if nothing on the
    // screen waits for the player.
    bool Answer();
    // The player's next action. `PlayUntil` calls this every four frames.
    virtual void Act() { Answer(); }
    bool PlayUntil(const std::function<bool()>& done, int looks = 2000);
};

// Publishes another asset bundle on the server, so that the title screen has something to download.
void PublishMore(Game& game);
