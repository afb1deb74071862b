#pragma once

#include "tests/support/FirstPlay.h"

// Something that a simulated player does on some days, such as drawing a style.
struct DailyErrand {
    const char* name;
    // The beginning of the path of the request that completes the errand. Empty if there is none.
    const char* request;
    // Functions that return the buttons on the way to the errand, in reverse order. The player presses the
    // first button in this list that can be reached now. If `way` is empty, the player continues the story.
    std::vector<const solvane::CustomButton* (*)()> way;
    int first_day = 2;
    // Some errands can't be done every day.
    bool (*can_be_done)() = [] { return true; };
};

// A simulated player who does `errand`, or goes home if it is null.
struct ErrandPlayer : FirstPlay {
    using FirstPlay::FirstPlay;

    static const std::vector<DailyErrand>& Errands();
    // Whether a finger could press the button now.
    static bool IsInReach(const solvane::CustomButton* button);
    // The button of a message that leads to the title or the store, or null.
    static const solvane::CustomButton* WayOut();
    // Describes what the player could press now, to explain a failed test.
    static std::string Sight();
    static bool IsAsking();
    static bool IsHome();

    const DailyErrand* errand = nullptr;
    // Whether the errand's last button has been pressed. It is the first in `way`, which has the buttons in
    // reverse order.
    bool is_at_end = false;

    localserver::PlayerAccount& Account() { return server.accounts.All().back(); }
    void Act() override;
    void PlayOn() override;
    const solvane::CustomButton* Wish() override;
    // Drops the errand and goes home. False if that fails.
    bool ComesHome();
    void BeginStory();
    // Sends the player presents with everything that errands use up.
    void SendPresents();

private:
    void Fight();
    void WalkHome();

    int waits_ = 0;
};
