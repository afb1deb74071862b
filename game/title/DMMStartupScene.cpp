/*
 * Runs the start of the game at the portal as a fixed chain: login, online services, purchasing,
 * saving the portal's ids, title. Each stage waits for the one before, and a failure leads to an
 * error window instead of the title.
 */
#include "game/title/DMMStartupScene.h"

#include "engine/device/LocalDevice.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"

namespace solvane {

Task<> DMMStartupScene::Begin() {
    co_await SystemRootInitializeTask();
    sv_shop_iap = &object().Add<DmmIAP>();
    sv_shop_iap->Login({this, &DMMStartupScene::ErrorCallback});
    // Only a successful login ends this wait. Errors come through the callback given to `Login`.
    co_await Until([shop = sv_shop_iap] { return shop->IsLogin(); });
    if (!co_await Initialize(&DmmIAP::InitializeOnlineServices)) co_return ErrorCallback();
    sv_shop_iap->SetPurchaseItems({sv_shop_iap->GetDummyPurhcaseItem()}, {});
    if (!co_await Initialize(&DmmIAP::InitializePurchasing)) co_return ErrorCallback();
    SaveDMMParameters();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE2);
}

Task<bool> DMMStartupScene::Initialize(void (DmmIAP::*step)()) {
    const TaskSource<bool> is_done;
    // The handlers are added before the step runs, so that a result reported at once isn't missed.
    // They hold copies of `is_done`, which outlive this call.
    sv_shop_iap->AddInitializeEvent({this, [is_done] { is_done.SetResult(true); }},
                                    {this, [is_done](std::string) { is_done.SetResult(false); }});
    (*sv_shop_iap.*step)();
    return is_done.task();
}

void DMMStartupScene::SaveDMMParameters() {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    system.dmm_game_id = sv_shop_iap->GetDMMGamesId();
    system.dmm_game_id_signature = sv_shop_iap->GetDMMGamesIdSignature();
    SaveDataManager::instance()->GameToSaveDataDMM();
}

void DMMStartupScene::ErrorCallback() {
    CommonWindowInitData data("Title", "DMM_LOGIN_ERROR_TITLE", "DMM_LOGIN_ERROR_BODY");
    // With the first button off, the remaining one quits the game.
    data._button1Parameter._enable = false;
    data._button2Parameter._key = "APPLICATION_CLOSE";
    data._selectButtonEvent = [](int) { LocalDevice::Quit(); };
    UIManager::instance()->OpenPopup(std::move(data), CommonWindow::WindowType::Small);
}

}
