#include "engine/render/Device.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/title/DownloadWindows.h"
#include "game/title/Title2AccountStates.h"
#include "game/title/TitlePopups.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

SceneManager::Scene Place() { return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_; }

// A person at the title: taps through whatever window comes, until the game is entered.
struct Newcomer : Game {
    Newcomer() : Game({.pictures = true}) { PlayTitle(); }

    Title2Scene& Title() { return *Find<Title2Scene>(); }
    void WaitForTitle() {
        REQUIRE(Until([&] {
            return Find<Title2Scene>() && Title().state_machine &&
                   Title().state_machine->IsCurrentState<Title2MainState>();
        }));
        Frames(30);
    }
    void Picture(const std::string& name) { Device::SavePng("build/title-" + name + ".png"); }
};

}

TEST_CASE("a newcomer goes from the logos into the game") {
    LoggedErrors errors;
    Newcomer game;
    game.Frames(60);
    game.Picture("logo");
    game.WaitForTitle();
    game.Picture("screen");
    game.fingers.Click(*game.Title().tap_screen);
    game.Until([&] {
        auto w = Game::Find<TitleAgreementPopup>();
        return w && !w->_webView->page->text.empty();
    });
    game.Picture("terms");
    game.fingers.Click(*game.Opened<TitleAgreementPopup>()._button2);
    game.Frames(30);
    game.fingers.Click(*game.Opened<TitleAgreementPopup>()._button2);
    // The phone's game services, then the download.
    game.fingers.Click(*game.Opened<CommonWindow>()._button1);
    game.fingers.Click(*game.Opened<UpdateDownloadPopup>().okButton);
    auto& name = game.Opened<InputUserNamePopup>();
    game.fingers.Click(*name._inputField);
    Input::TypeText("さくら");
    game.Frames(2);
    game.Picture("name");
    game.fingers.Click(*name._okButton);
    // The rest may come while they play.
    game.fingers.Click(*game.Opened<CommonWindow>()._button2);
    REQUIRE(game.Until([] { return Place() == SceneManager::Scene::MAIN; }));
    CHECK(GameDataAccessor::instance()->system->user.user_name == "さくら");
    CHECK(errors.texts.empty());
}
