#include "game/title/DMMStartupScene.h"

#include "engine/device/Phone.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"

namespace solvane {
namespace {

using DMMStateBase = StateMachine<DMMStartupScene>::State;

// A step that tells how it went; a failure is shown to the player.
struct DMMStep : DMMStateBase {
    void WaitForResult() {
        context().on_result_init_event.Add(this, [this](bool failed) {
            context().on_result_init_event.Clear();
            if (failed) return context().ErrorCallback();
            Succeeded();
            stateMachine().SendEvent(DMMStartupScene::Next);
        });
    }
    virtual void Succeeded() {}
};

struct DMMStartupInitState : DMMStep {
    void Enter() override { Run().Forget(); }
    Task<> Run() {
        log::Info("DMMStartupInitState:Enter");
        context().SetupIAP();
        co_await context().DMMAndroidLoginTask();
        log::Info("DMMStartupInitState:Login Finished");
        WaitForResult();
        context().InitializeOnlineServices();
    }
    void Exit() override { log::Info("DMMStartupInitState:Exit"); }
};

struct DMMStartupSetupIAPState : DMMStep {
    void Enter() override {
        log::Info("DMMStartupMainState:Enter");
        WaitForResult();
        context().SetupIAPItemList();
        context().InitializeIAP();
    }
    void Succeeded() override { context().SaveDMMParameters(); }
    void Exit() override { log::Info("DMMStartupMainState:Exit"); }
};

struct DMMStartupCloseState : DMMStateBase {
    void Enter() override { SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE2); }
};

}

Task<> DMMStartupScene::Begin() {
    log::Info("DMMScene: Start");
    co_await SystemRootInitializeTask();
    log::Info("DMMScene: SystemInit");
    state_machine = Make<StateMachine<DMMStartupScene>>(*this);
    state_machine->AddTransition<DMMStartupInitState, DMMStartupSetupIAPState>(Next);
    state_machine->AddTransition<DMMStartupSetupIAPState, DMMStartupCloseState>(Next);
    state_machine->SetStartState<DMMStartupInitState>();
    log::Info("DMMScene: Start End");
}

void DMMStartupScene::OnFrame() {
    if (state_machine) state_machine->Update();
}

Task<> DMMStartupScene::DMMAndroidLoginTask() {
    log::Info("DMMAndroidLoginTask: Start");
    sv_shop_iap->Login({this, &DMMStartupScene::ErrorCallback});
    co_await Until([shop = sv_shop_iap] { return shop->IsLogin(); });
    log::Info("DMMAndroidLoginTask: End");
}

void DMMStartupScene::InitializeOnlineServices() {
    auto tell = [this](bool failed) {
        sv_shop_iap->RemoveInitializeEvent();
        on_result_init_event.Raise(failed);
    };
    sv_shop_iap->AddInitializeEvent({this, [tell] { tell(false); }},
                                    {this, [tell](std::string) { tell(true); }});
    sv_shop_iap->InitializeOnlineServices();
}

void DMMStartupScene::SetupIAPItemList() {
    sv_shop_iap->SetPurchaseItems({sv_shop_iap->GetDummyPurhcaseItem()}, {});
}

void DMMStartupScene::InitializeIAP() {
    sv_shop_iap->AddInitializeEvent({this, [this] { on_result_init_event.Raise(false); }},
                                    {this, [this](std::string) { on_result_init_event.Raise(true); }});
    sv_shop_iap->InitializePurchasing();
}

void DMMStartupScene::SaveDMMParameters() {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    system.dmm_game_id = sv_shop_iap->GetDMMGamesId();
    system.dmm_game_id_signature = sv_shop_iap->GetDMMGamesIdSignature();
    SaveDataManager::instance()->GameToSaveDataDMM();
}

void DMMStartupScene::ErrorCallback() {
    CommonWindowInitData data("Title", "DMM_LOGIN_ERROR_TITLE", "DMM_LOGIN_ERROR_BODY");
    data._button1Parameter._enable = false;
    data._button2Parameter._key = "APPLICATION_CLOSE";
    data._selectButtonEvent = [](int) { Phone::Quit(); };
    UIManager::instance()->OpenPopup(std::move(data), CommonWindow::WindowType::Small);
}

}
