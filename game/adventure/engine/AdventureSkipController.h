#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// How the story is skipped.
class AdventureSkipController final : public SingletonBehaviour<AdventureSkipController> {
public:
    // Milliseconds a letter.
    static constexpr float SPEED = 1;

    // It plays itself quickly.
    bool speedSkip = false;
    // The player is asked something, and the story waits.
    bool IsSkipPopup = false;

    bool IsSpeedSkip() const { return speedSkip; }
};

}
