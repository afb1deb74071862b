#pragma once

#include "game/core/SceneRootBase.h"
#include "game/platform/DmmIAP.h"

namespace solvane {

// The first scene of the build for the DMM GAMES portal. Signs the player in, prepares purchases at the
// portal, and opens the title.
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
