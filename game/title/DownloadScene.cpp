/*
 * Takes the player from the size check to the home screen in a single coroutine, Begin. It asks
 * for consent, starts the download, and then reads DownloadManager in every frame to move the bar.
 * Success records the new resource version and opens the home screen; an error opens a popup that
 * leads back to the title. The state of the download is kept in DownloadManager, not here, so the
 * scene can also pick up a download that is already running.
 */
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

Task<> DownloadScene::Begin() {
    co_await SystemRootInitializeTask();
    const auto ui = UIManager::instance();
    ui->SystemUI()->DisplayDownLoadUI(false);
    ui->FadeIn(0);
    SoundManager::instance()->PlayStreamCRI("sv_bgm_title", "Sound/bgm_title", true);
    const auto downloads = DownloadManager::instance();
    // Ask the player first. If a download is already running, the player has agreed to that download before.
    if (!downloads->isDownloading()) {
        downloads->CheckUpdateDownloadSize();
        co_await Until([downloads] { return !downloads->checkingDownloadData(); });
        // The scene can be destroyed during the wait. Stop here, before its windows are used or
        // another scene is set.
        if (IsDestroyed()) co_return;
        if (!downloads->isDownloadError() && downloads->downloadResourceSize() <= 0) co_return GoHomeScene();
        // Hide the load screen before the error or the question appears. Going home, above, leaves
        // it as it is.
        ui->SystemUI()->DisplayLoadScreen(false);
        if (downloads->isDownloadError()) co_return ShowError();
        if (!co_await Confirm()) co_return SystemUtility::ToTitle();
    }
    PlayMovie();
    // This must come before the loop, because it starts the download the player agreed to.
    // Otherwise isDownloading would be false, the loop would end at once, and the version would be
    // recorded without a download.
    DispDownloadUI();
    // The loop ends after a failure as well as after a success, so the error is checked below.
    while (downloads->isDownloading()) {
        co_await NextFrame();
        UpdateProgressBar();
    }
    SoundManager::instance()->StopBGM();
    if (!downloads->isDownloadError()) co_return GoHomeScene();
    _downloadUI->Close();
    ShowError();
}

Task<bool> DownloadScene::Confirm() {
    UpdateDownloadPopupInitData data;
    data._dataSize = SystemUtility::GetDataSizeString(DownloadManager::instance()->downloadResourceSize());
    _downloadCheckUI->Initialize(data);
    const bool is_agreed = co_await _downloadCheckUI->Ask() == Choice::Ok;
    _downloadCheckUI->Close();
    co_return is_agreed;
}

void DownloadScene::ShowError() {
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
    // Begin also gets here with a download already running, which must not be started a second
    // time.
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
    // Both callers have ruled out an error first, so a failed download keeps the old version and
    // is offered again.
    version.SetDownloadedVersion(version.server_resource_version);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
}

void DownloadScene::OnRemove() {
    // Stops the music on the paths that skip the end of Begin, for example when the player
    // declines. The manager itself may be gone by now.
    if (auto sound = SoundManager::instance()) sound->StopBGM();
}

}
