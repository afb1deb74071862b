/*
 * Compares the server's resource version with the one recorded on the device and downloads what is
 * missing before the flow goes on. Enter answers at once where no download is needed or possible,
 * and otherwise starts Run. Run waits for a download already under way, has the missing size
 * worked out, asks the player, downloads and records the version. Each path ends with one event:
 * Success, Failure or FouceExit.
 */
#include "game/title/Title2ResourceVersionState.h"

#include "game/core/DownloadManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/GameDefine.h"
#include "game/title/DownloadWindows.h"
#include "game/title/TitleScreenInformation.h"
#include "game/ui/TipsType.h"

namespace solvane {

void Title2ResourceVersionState::Enter() {
    TitleState::Enter();
    const VersionParameter& version = GameDataAccessor::instance()->system->version;
    log::Info("Resource version of the server {}, here {}", version.server_resource_version,
              version.resource_version);
    // Equal resource versions aren't enough: if the recorded app version differs from APP_VERSION,
    // Run still checks the size of the download.
    bool current = version.server_resource_version == version.resource_version &&
                   version.downloaded_resouce_rom_version == GameDefine::APP_VERSION;
    if (current) return Send(Title2Scene::Success);
    // If the game has already loaded older resources, exit the game, as loaded resources can't be replaced.
    int held = version.resource_version != 0 ? version.resource_version : version.tutorial_resource_version;
    // A held version of 0 means that none is recorded, so there is nothing old to replace. With
    // resource version 0, tutorial version 41 and server version 42, held is 41, and the game must
    // exit if the title was already finished once in this run.
    if (GameDataAccessor::instance()->temp->is_title_scene_finish && held != 0 &&
        held != version.server_resource_version)
        return Send(Title2Scene::FouceExit);
    // During the tutorial, don't wait for the background download: the tutorial's own resources are already
    // on the device.
    if (held == version.server_resource_version && DownloadManager::instance()->isDownloading() &&
        !GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd))
        return Send(Title2Scene::Success);
    Run().Forget();
}

Task<> Title2ResourceVersionState::Run() {
    auto data = GameDataAccessor::instance();
    auto downloads = DownloadManager::instance();
    // One of the three is enough to need everything. A player who may skip the tutorial counts as
    // well, since the first part alone wouldn't do after skipping.
    bool all = data->IsEndTutorial(TipsType::TutorialEnd) || context().title_context.tutorial_skip ||
               data->system->tutorial_data.is_tutorial_end;
    std::string label = all ? "Download" : "FirstDL";
    // Copied before the first wait, so RecordVersion stores the version that Run started with.
    int version = data->system->version.server_resource_version;
    // A background download loads resources that are needed now, so wait for it.
    if (downloads->isDownloading()) co_await Watch();
    downloads->CheckUpdateDownloadSize(label);
    co_await Until([downloads] { return !downloads->checkingDownloadData(); });
    if (downloads->isDownloadError()) co_return ShowError();
    // If nothing is missing, the player isn't asked, but the version is still recorded below.
    if (downloads->downloadResourceSize() > 0) {
        UpdateDownloadPopupInitData size;
        size._dataSize = SizeText(downloads->downloadResourceSize());
        auto ask = co_await machine().CreatePopup<UpdateDownloadPopup>("Title/Popup/UpdateDownloadPopup",
                                                                       std::move(size));
        bool agrees = co_await ask->Ask() == Choice::Ok;
        ask->Close();
        if (!agrees) co_return Send(Title2Scene::Failure);

        // An earlier failure must be cleared before the start, because isFailure decides below
        // whether this download succeeded.
        downloads->ResetFailure();
        downloads->DownloadResource(label);
        co_await Watch();
        if (downloads->isDownloadError() || downloads->isFailure()) co_return ShowError();
    }
    RecordVersion(all, version);
    Send(Title2Scene::Success);
}

Task<> Title2ResourceVersionState::Watch() {
    auto downloads = DownloadManager::instance();
    auto window = co_await machine().CreatePopup<Downloading2>("Title/Downloading2", WindowInitDataBase());
    window->tapLabel = context().information->tap_text;
    window->Open();
    while (downloads->isDownloading()) {
        window->ChangeProgress(double(downloads->downloadingSize()),
                               double(downloads->downloadResourceSize()));
        co_await NextFrame();
    }
    SceneObject::Remove(&window->object());
}

void Title2ResourceVersionState::ShowError() {
    DownloadManager::instance()->OpenErrorPopup({this, [this] { Send(Title2Scene::Failure); }});
}

std::string Title2ResourceVersionState::SizeText(int64_t bytes) {
    // 1572864 bytes become 1.5 and "1.50MB"; 1610612736 bytes become 1536 megabytes and, from 1024
    // on, "1.50GB".
    double megabytes = double(float(bytes) / 1024) / 1024;
    return megabytes >= 1024 ? fmt::format("{:.2f}GB", megabytes / 1024) : fmt::format("{:.2f}MB", megabytes);
}

void Title2ResourceVersionState::RecordVersion(bool all, int version) {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    if (all) {
        system.version.SetDownloadedVersion(version);
    } else {
        // resource_version stays as it is here, so Enter doesn't take the tutorial's part for the
        // full download.
        system.version.tutorial_resource_version = version;
        system.tutorial_data.is_downlodead = true;
    }
    SaveDataManager::instance()->Save();
}

}
