#pragma once

#include "game/core/SceneRootBase.h"
#include "game/shop/DmmIAP.h"

namespace solvane {

// The first scene of the build for the DMM GAMES portal: signs the player in, starts the shop, and leads to
// the title.
class DMMStartupScene final : public SceneRootBase {
    void OnStart() override { Begin().Forget(); }
    Task<> Begin();
    // Whether that step went well.
    Task<bool> Initialize(void (DmmIAP::*step)());
    void SaveDMMParameters();
    // Nothing goes on from here: the player can only close the game.
    void ErrorCallback();

    Ref<DmmIAP> sv_shop_iap;
};

}
