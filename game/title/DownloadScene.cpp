#include "game/title/DownloadScene.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/DownloadManager.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/SceneHelpers.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/SystemUI.h"

namespace solvane {
namespace {

using DownloadStateBase = StateMachine<DownloadScene>::State;

struct DownloadCheckState : DownloadStateBase {
    void Enter() override {
        log::Info("DownloadCheckState:Enter");
        DownloadManager::instance()->CheckUpdateDownloadSize();
    }
    void Update() override {
        auto downloads = DownloadManager::instance();
        if (waitsForPlayer_ || downloads->checkingDownloadData()) return;
        if (!downloads->isDownloadError() && downloads->downloadResourceSize() <= 0)
            return context().GoHomeScene();
        waitsForPlayer_ = true;
        UIManager::instance()->SystemUI()->DisplayLoadScreen(false);
        downloads->isDownloadError() ? context().TellError() : context().OpenConfirmPopup();
    }
    void Exit() override { log::Info("DownloadCheckState:Exit"); }
    bool waitsForPlayer_ = false;
};

struct DownloadMainState : DownloadStateBase {
    void Enter() override {
        log::Info("DownloadMainState:Enter");
        context().PlayMovie();
        context().DispDownloadUI();
    }
    void Update() override {
        auto downloads = DownloadManager::instance();
        if (downloads->isDownloading() || failed_) return context().UpdateProgressBar();
        SoundManager::instance()->StopBGM();
        if (!downloads->isDownloadError()) return context().GoHomeScene();
        failed_ = true;
        context()._downloadUI->Close();
        context().TellError();
    }
    void Exit() override { log::Info("DownloadMainState:Exit"); }
    bool failed_ = false;
};

// A download that began earlier only has to be watched.
struct BackGroundDownloadCheckState : DownloadStateBase {
    void Enter() override {
        stateMachine().SendEvent(DownloadManager::instance()->isDownloading() ? DownloadScene::MoveMain
                                                                              : DownloadScene::Next);
    }
};

}

Task<> DownloadScene::Begin() {
    co_await SystemRootInitializeTask();
    UIManager::instance()->SystemUI()->DisplayDownLoadUI(false);
    UIManager::instance()->FadeIn(0);
    state_machine = Make<StateMachine<DownloadScene>>(*this);
    state_machine->AddTransition<BackGroundDownloadCheckState, DownloadCheckState>(Next);
    state_machine->AddTransition<BackGroundDownloadCheckState, DownloadMainState>(MoveMain);
    state_machine->AddTransition<DownloadCheckState, DownloadMainState>(Next);
    state_machine->SetStartState<BackGroundDownloadCheckState>();
    SoundManager::instance()->PlayStreamCRI("sv_bgm_title", "Sound/bgm_title", true);
}

void DownloadScene::OnFrame() {
    if (state_machine) state_machine->Update();
}

Task<> DownloadScene::Confirm() {
    UpdateDownloadPopupInitData data;
    data._dataSize = SystemUtility::GetDataSizeString(DownloadManager::instance()->downloadResourceSize());
    _downloadCheckUI->Initialize(data);
    bool agreed = co_await _downloadCheckUI->Ask() == Choice::Ok;
    _downloadCheckUI->Close();
    agreed ? void(state_machine->SendEvent(Next)) : SystemUtility::ToTitle();
}

void DownloadScene::TellError() {
    DownloadManager::instance()->OpenErrorPopup(
        [] { SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE2); });
}

void DownloadScene::PlayMovie() {
    movie_controller->object().SetActive(true);
    movie_controller->SetFile("Movie/Title_Movie01");
    movie_controller->loop = true;
    movie_controller->Play();
}

void DownloadScene::DispDownloadUI() {
    auto downloads = DownloadManager::instance();
    if (!downloads->isDownloading() && downloads->downloadResourceSize() > 0) downloads->DownloadResource();
    _downloadUI->Open();
    AndroidBackKeyManager::instance()->RemoveAll();
}

void DownloadScene::UpdateProgressBar() {
    auto downloads = DownloadManager::instance();
    _downloadUI->ChangeProgress(double(downloads->downloadingSize()),
                                double(downloads->downloadResourceSize()));
}

void DownloadScene::GoHomeScene() {
    VersionParameter& version = GameDataAccessor::instance()->system->version;
    version.HoldResources(version.server_resource_version);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
}

void DownloadScene::OnRemove() {
    if (state_machine && state_machine->IsCurrentState<DownloadCheckState>())
        UIManager::instance()->SetButtonEnabled(true);
    if (auto sound = SoundManager::instance()) sound->StopBGM();
}

}
