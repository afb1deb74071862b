#pragma once

#include "game/menus/home/HomeScene.h"

namespace solvane {

// Offers an advertisement, and the server's reward to who has watched it to its end.
class HomeAdRewardState final : public HomeState {
    void Enter() override { Offer().Forget(); }
    Task<> Offer();
    Task<bool> Watch();
    Task<bool> Play();
    Task<bool> Grant();
};

}
