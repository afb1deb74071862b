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
};

// The notices, once each time the game is started.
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
