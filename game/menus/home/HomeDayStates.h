#pragma once

#include "game/menus/home/HomeScene.h"

namespace solvane {

// What has happened since the player was here last, and the home itself.

// New gachas with a film.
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

// How many advertisements the player may still watch today.
class HomeGetUserState final : public HomeState {
    void Enter() override { Refresh().Forget(); }
    Task<> Refresh();

    // Whoever stays here sees the notices also when they come only with the next day.
    Event next_stete_event = Event::Next;
};

// The notices, once each time the game is started, but not on a day for which the player has put them off.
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

// Into the field, to walk about.
class HomeStartMainQuestState final : public HomeState {
    void Enter() override { Leave().Forget(); }
    Task<> Leave();
};

}
