#pragma once

#include "tests/support/Beginner.h"

namespace solvane {
class CustomButton;
class PartyMenuScene;
class TutorialMask;
}

// Plays from the title on, does what the lessons say, and wins every fight before it is explained.
struct FirstPlay : Beginner {
    using Beginner::Beginner;

    // Where he is: the place, the step of his quest, and how many lessons he knows.
    static std::string Point();
    void Hurry();
    void Act() override;

protected:
    // What a finger touches and the gamepad has that button for.
    virtual void Press(const engine::Behaviour& control, const char* button) { fingers.Click(control); }
    // Nobody asks or explains anything any more.
    virtual void GoOn();
    // What he would rather press then than what leads on with the story; null for nothing.
    virtual const solvane::CustomButton* Wish() { return nullptr; }
    // What leads on where the player is only shown something.
    static const solvane::CustomButton* WayOn();

private:
    bool Follow(const solvane::TutorialMask& lesson);
    void FormParty(solvane::PartyMenuScene& menu);
};
