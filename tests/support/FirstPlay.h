#pragma once

#include "tests/support/Beginner.h"

namespace solvane {
class PartyMenuScene;
}

// Plays from the title on, does what the lessons say, and wins every fight.
struct FirstPlay : Beginner {
    using Beginner::Beginner;

    // Where he is: the place, the step of his quest, and how many lessons he knows.
    static std::string Point();
    void Act() override;

private:
    void Tap(const char* key);
    void FormParty(solvane::PartyMenuScene& menu);
};
