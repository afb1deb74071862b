#pragma once

#include "tests/support/FirstPlay.h"

// A task for one day of a simulated player, such as receiving presents or winning a daily quest.
struct DailyErrand {
    const char* name;
    // The errand is complete when the game has sent a request whose path begins with this text. If the text
    // is empty, the errand is complete when the player has pressed the errand's last button.
    const char* request;
    // Functions that return the buttons on the way to the errand, in reverse order. The player presses the
    // first button in this list that can be reached now. If `way` is empty, the player continues the story.
    std::vector<const solvane::CustomButton* (*)()> way;
    int first_day = 2;
    // Some errands can't be done every day.
    bool (*can_be_done)() = [] { return true; };
};

// A simulated player who does `errand`, or goes to the home screen if `errand` is null.
struct ErrandPlayer : FirstPlay {
    using FirstPlay::FirstPlay;

    static const std::vector<DailyErrand>& Errands();
    // Whether a finger could press the button now.
    static bool IsInReach(const solvane::CustomButton* button);
    // Returns the open message's button that leads to the title or the store, or null.
    static const solvane::CustomButton* WayOut();
    // Describes what the player could press now, to explain a failed test.
    static std::string DescribeScreen();
    static bool IsAsking();
    static bool IsHome();

    const DailyErrand* errand = nullptr;
    // Whether the player has pressed the errand's last button.
    bool is_at_end = false;

    localserver::PlayerAccount& Account() { return server.accounts.All().back(); }
    void Act() override;
    void PlayOn() override;
    const solvane::CustomButton* Wish() override;
    // Gives up the current errand and returns to the home screen. False if the player doesn't get there.
    bool GoHome();
    void BeginStory();
    // Sends the player presents with everything that errands use up.
    void SendPresents();

private:
    void Fight();
    void StepTowardsHome();

    int waits_ = 0;
};
