#pragma once

#include "game/core/SceneRootBase.h"
#include "game/shop/DmmIAP.h"

namespace solvane {

// The first scene of the build for the DMM GAMES portal: signs the player in, starts the shop, and leads to
// the title.
class DMMStartupScene final : public SceneRootBase {
public:
    enum StateEvent { Next, Error, Close, MAX };

    Ref<DmmIAP> sv_shop_iap;
    Own<StateMachine<DMMStartupScene>> state_machine;
    // Whether the running step failed.
    Event<bool> on_result_init_event;

    void SetupIAP() { sv_shop_iap = &object().Add<DmmIAP>(); }
    Task<> DMMAndroidLoginTask();
    void InitializeOnlineServices();
    void SetupIAPItemList();
    void InitializeIAP();
    void SaveDMMParameters();
    // Nothing goes on from here: the player can only close the game.
    void ErrorCallback();

protected:
    void OnStart() override { Begin().Forget(); }
    void OnFrame() override;

private:
    Task<> Begin();
};

}
