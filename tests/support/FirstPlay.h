#pragma once

#include "tests/support/Beginner.h"

namespace solvane {
class CustomButton;
class PartyMenuScene;
class TutorialMask;
}

// A simulated player who plays the story from the title on, follows tutorials, and wins every fight at once.
struct FirstPlay : Beginner {
    using Beginner::Beginner;

    // Describes how far the player is: scene, step of the main quest, and number of completed tutorials.
    static std::string DescribeProgress();
    void Hurry();
    void Act() override;

protected:
    // Presses a control. A player with a gamepad presses `button` instead, which does the same.
    virtual void Press(const engine::Behaviour& control, const char* button) { fingers.Click(control); }
    // Wins the current fight, or continues the story if there is no fight. Called when no window is open.
    virtual void PlayOn();
    // Returns a button that the player wants to press before continuing the story, or null.
    virtual const solvane::CustomButton* Wish() { return nullptr; }
    // The button that closes an open window, such as a hint or a result, or shows the window's next page.
    // Null if there is none.
    static const solvane::CustomButton* WayOn();

private:
    bool Follow(const solvane::TutorialMask& tutorial);
    void FormParty(solvane::PartyMenuScene& menu);
};
