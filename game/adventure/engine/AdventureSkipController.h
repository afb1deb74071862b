#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// How the story is skipped.
class AdventureSkipController final : public SingletonBehaviour<AdventureSkipController> {
public:
    // While it plays itself quickly: milliseconds a letter and between the blocks, and the seconds of a fade.
    static constexpr float SPEED = 1, NEXTWAIT = 250, SKIPFADE = 0.03f;

    // It plays itself quickly, up to a choice.
    bool speedSkip = false;
    // The next step leads to the last block.
    bool IsSkip = false;
    // The player is asked something, and the story waits.
    bool IsSkipPopup = false;

    // Whether the player wants it, also for a scene that the field plays.
    static Task<bool> AskToSkip();
    bool IsSpeedSkip() const { return speedSkip; }
    bool IsHurried() const { return speedSkip || IsSkip; }
};

}
