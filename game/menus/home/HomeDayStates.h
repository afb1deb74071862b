#pragma once

#include "game/menus/home/HomeScene.h"

namespace solvane {

// States that show what has happened since the player's last visit, and the home itself.

// Shows the films of new gachas.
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

// Updates the number of advertisements that the player may still watch today.
class HomeGetUserState final : public HomeState {
    void Enter() override { Refresh().Forget(); }
    Task<> Refresh();

    // The event that begins the next state. Once set to StartInfo, it keeps this value: if a new day begins,
    // notices that the player has hidden for the previous day can appear.
    Event next_stete_event = Event::Next;
};

// Shows the notices once after each start of the game, unless the player has chosen to hide them for the day.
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

// Starts free mode, where the player can walk about in the field.
class HomeStartMainQuestState final : public HomeState {
    void Enter() override { Leave().Forget(); }
    Task<> Leave();
};

}
