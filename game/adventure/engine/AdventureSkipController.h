#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Holds whether the player skips the story or fast-forwards it.
class AdventureSkipController final : public SingletonBehaviour<AdventureSkipController> {
public:
    // Fast-forward takes `SPEED` milliseconds per letter, `NEXTWAIT` milliseconds between blocks, and
    // `SKIPFADE` seconds to fade the screen out.
    static constexpr float SPEED = 1, NEXTWAIT = 250, SKIPFADE = 0.03f;

    // Fast-forward is on: the story plays by itself, quickly, and only waits at choices.
    bool speedSkip = false;
    // The player has chosen to skip: the script's last block is played next.
    bool IsSkip = false;
    // The player is being asked whether to skip. The story waits meanwhile.
    bool IsSkipPopup = false;

    // Asks the player whether to skip the current story or cut scene.
    static Task<bool> AskToSkip();
    bool IsSpeedSkip() const { return speedSkip; }
    bool IsHurried() const { return speedSkip || IsSkip; }
};

}
