#pragma once

#include "game/menus/home/HomeScene.h"

namespace solvane {

// The home screen's main state, the states that run before it, and the states that run when the player leaves

// Introduces new gachas to the player, each with a video.
class HomeGachaInfoState final : public HomeState {
    void Enter() override { Show().Forget(); }
    Task<> Show();
};

class HomeLoginBonusState final : public HomeState {
    void Enter() override { LogIn().Forget(); }
    Task<> LogIn();
    Task<> UpdateBanners();
    void ShowDisplay(bool shown);
};

// Fetches the player's state from the server: how many advertisements the player may still watch today.
class HomeGetUserState final : public HomeState {
    void Enter() override { Refresh().Forget(); }
    Task<> Refresh();

    // The event that leads to the next state. Don't reset StartInfo to Next: HomeStartInfoState must run
    // again, to show the notices on the day after the player has hidden them.
    Event next_stete_event = Event::Next;
};

// Shows the game's notices once after each start of the game. If the player has hidden the notices for the
// day, they appear on the next day.
class HomeStartInfoState final : public HomeState {
    void Enter() override { Show().Forget(); }
    Task<> Show();
};

class HomeMainState final : public HomeState {
    void Enter() override;
    void Exit() override;
    Task<> OfferSale();
};

class HomeExitGameState final : public HomeState {
    void Enter() override { Ask().Forget(); }
    Task<> Ask();
};

// Despite its name, starts free mode.
class HomeStartMainQuestState final : public HomeState {
    void Enter() override { Leave().Forget(); }
    Task<> Leave();
};

}
