#pragma once

#include "game/menus/home/HomeScene.h"

namespace solvane {

// Offers an advertisement. A player who watches it to the end gets a reward from the server.
class HomeAdRewardState final : public HomeState {
    void Enter() override { Offer().Forget(); }
    Task<> Offer();
    Task<bool> Watch();
    Task<bool> Play();
    Task<bool> Grant();
};

}
