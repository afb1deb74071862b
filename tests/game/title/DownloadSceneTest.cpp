/*
 * Both tests start in the DOWNLOAD scene, with a resource version of 7 given by the server, and
 * wait for the pop-up that asks for the download. Agreeing leads through Downloading2 to the home
 * screen and stores the new version. Declining or a failed download leads back to the title.
 */
#include "game/title/DownloadScene.h"
#include "engine/assets/Catalogue.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Scene.h"
#include "game/core/DownloadManager.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

SceneManager::Scene CurrentScene() {
    return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_;
}

struct DownloadGame : Game {
    DownloadGame() : Game({.pictures = true}) {
        // The version has to be set before the scene starts. The first test expects the same 7 as
        // the stored version after the download.
        GameDataAccessor::instance()->system->version.server_resource_version = 7;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::DOWNLOAD);
        ask = &WaitForWindow<UpdateDownloadPopup>();
    }
    // Points to the open pop-up, so use it only until the player's answer closes the window.
    UpdateDownloadPopup* ask;
};

}

TEST_CASE("the main download starts after the player agrees, and the home screen opens after the download") {
    DownloadGame game;
    game.StepFrames(5);
    GraphicsDevice::SavePng("build/download-ask.png");
    CHECK(game.ask->sizeLabel->text.find("B") != std::string::npos);
    game.fingers.Click(*game.ask->okButton);
    REQUIRE(game.Until([] { return Game::Find<Downloading2>(); }));
    GraphicsDevice::SavePng("build/download.png");
    REQUIRE(game.Until([] { return CurrentScene() == SceneManager::Scene::Home; }));
    const VersionParameter& version = GameDataAccessor::instance()->system->version;
    CHECK(version.resource_version == 7);
    CHECK(version.downloaded_resouce_rom_version == GameDefine::APP_VERSION);
    // Asks for the size once more. The check runs over several frames, so its result of 0 can be
    // read only after it has ended.
    DownloadManager::instance()->CheckUpdateDownloadSize();
    REQUIRE(game.Until([] { return !DownloadManager::instance()->checkingDownloadData(); }));
    CHECK(DownloadManager::instance()->downloadResourceSize() == 0);
}

TEST_CASE("after a declined or failed download, the game returns to the title") {
    DownloadGame game;
    SUBCASE("the player declines the download") { game.fingers.Click(*game.ask->cancelButton); }
    SUBCASE("the download fails") {
        // The bundles are spoiled on the server before the click on OK, so the download receives
        // the wrong content.
        for (const AssetLocation* asset : Catalogue::Locate("Download"))
            for (const BundleLocation* bundle : Catalogue::BundlesOf(*asset))
                game.server.SetFile("/assets/" + bundle->internalId, "damaged");
        game.fingers.Click(*game.ask->okButton);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    }
    REQUIRE(game.Until([] { return CurrentScene() == SceneManager::Scene::TITLE2; }));
}
