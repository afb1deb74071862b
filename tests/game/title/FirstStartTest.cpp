/*
 * A new player goes from the logo through the terms, the download and the choice of a name into
 * the game. Then a second game starts with the same data folder and must find the same account
 * without asking for these things again. The order of the clicks follows the order in which the
 * windows appear, and errors are collected over both starts.
 */
#include "engine/files/DataFolder.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/TextInput.h"
#include "game/core/DownloadManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/title/DownloadWindows.h"
#include "game/title/TitlePopups.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Beginner.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

namespace {

void SavePicture(const std::string& name) { GraphicsDevice::SavePng("build/title-" + name + ".png"); }
bool IsInGame() { return TitlePlayer::CurrentScene() == SceneManager::Scene::MAIN; }

}

TEST_CASE("a new player can start the game, and has the same account at the next start") {
    LoggedErrors errors;
    // Declared outside the inner block, so the files outlive the first game and the second one can
    // read them.
    KeptFolder folder;
    int64_t player = 0;
    {
        TitlePlayer game({.pictures = true, .dataFolder = folder.path});
        PublishMore(game);
        game.StepFrames(60);
        SavePicture("logo");
        game.WaitForTitle();
        SavePicture("screen");
        game.fingers.Click(*game.Title().tap_screen);
        // The window opens before its page has loaded. Waiting for the text ensures that the
        // picture shows the terms.
        game.Until([&] {
            auto terms = Game::Find<TitleAgreementPopup>();
            return terms && !terms->_webView->page->text.empty();
        });
        SavePicture("terms");
        game.fingers.Click(*game.WaitForWindow<TitleAgreementPopup>()._button2);
        game.StepFrames(30);
        // A second agreement of the same type follows the first. The frames in between let the
        // first one go away, so that this click meets the new one.
        game.fingers.Click(*game.WaitForWindow<TitleAgreementPopup>()._button2);
        // Decline the phone's game services, then accept the download.
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        game.fingers.Click(*game.WaitForWindow<UpdateDownloadPopup>().okButton);
        auto& name = game.WaitForWindow<InputUserNamePopup>();
        game.fingers.Click(*name._inputField);
        Input::TypeText("さくら");
        game.StepFrames(2);
        SavePicture("name");
        game.fingers.Click(*name._okButton);
        // Let the remaining data load in the background.
        auto& rest = game.WaitForWindow<CommonWindow>();
        SavePicture("rest");
        game.fingers.Click(*rest._button2);
        // The player enters the game while data is still loading, so wait for both before the
        // block ends the first game.
        REQUIRE(game.Until([] { return IsInGame() && !DownloadManager::instance()->isDownloading(); }));
        CHECK(GameDataAccessor::instance()->system->user.user_name == "さくら");
        player = GameDataAccessor::instance()->system->user.player_id;
    }
    TitlePlayer game({.dataFolder = folder.path});
    game.WaitForTitle();
    CHECK(game.Title().title_context.player_id == player);
    // The account must come from the kept folder, so the second start may not ask the server for a
    // new one.
    CHECK(game.server.api.CountRequests("/account/create") == 0);
    game.fingers.Click(*game.Title().tap_screen);
    // The pop-ups for the terms, the download and the player's name don't appear again. Only the game
    // services, which were declined, are offered again.
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(game.Until(&IsInGame));
    CHECK(GameDataAccessor::instance()->system->user.user_name == "さくら");
    CHECK(errors.texts.empty());
}
