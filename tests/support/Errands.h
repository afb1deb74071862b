#pragma once

#include "tests/support/FirstPlay.h"

// What somebody does on some days.
struct DailyErrand {
    const char* name;
    // What the server is asked for at its end.
    const char* request;
    // He presses the first of these that he can reach. Without any he goes on with the story.
    std::vector<const solvane::CustomButton* (*)()> way;
    int first_day = 2;
    // Some can't be done every day.
    bool (*can_be_done)() = [] { return true; };
};

// Plays as he likes, or does an errand.
struct ErrandPlayer : FirstPlay {
    using FirstPlay::FirstPlay;

    static const std::vector<DailyErrand>& Errands();
    // Whether a finger could press it now.
    static bool IsInReach(const solvane::CustomButton* button);
    // Of a message that offers the title, or the store.
    static const solvane::CustomButton* WayOut();
    // What could be pressed, for whoever looks into a failure.
    static std::string Sight();
    static bool IsAsking();
    static bool IsHome();

    const DailyErrand* errand = nullptr;
    // He has pressed the first button on its way.
    bool is_at_end = false;

    localserver::PlayerAccount& Account() { return server.accounts.All().back(); }
    void Act() override;
    void GoOn() override;
    const solvane::CustomButton* Wish() override;
    // False when he finds no way there.
    bool ComesHome();
    void BeginStory();
    // An apology of the makers, for all that he does.
    void SendPresents();

private:
    void Fight();
    void WalkHome();

    int waits_ = 0;
};
