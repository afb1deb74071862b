#pragma once

#include "game/core/SceneRootBase.h"
#include "game/platform/DmmIAP.h"

namespace solvane {

// The first scene of the build for the DMM GAMES portal: signs the player in, starts the shop, and leads to
// the title.
class DMMStartupScene final : public SceneRootBase {
    void OnStart() override { Begin().Forget(); }
    Task<> Begin();
    // Returns whether the step has succeeded.
    Task<bool> Initialize(void (DmmIAP::*step)());
    void SaveDMMParameters();
    // Shows an error, after which the player can only close the game.
    void ErrorCallback();

    Ref<DmmIAP> sv_shop_iap;
};

}
