/*
 * Starts the whole game and checks the parts that every session depends on: reaching the title,
 * fetching the asset catalogue again after failures, the back key, and the queue of pop-ups.
 * Conditions that must hold during the start are set before the Game object is constructed,
 * because its constructor runs the start. Afterwards the tests step the engine by frames or by
 * seconds and send input through simulated fingers and keys.
 */
#include "engine/core/Phases.h"
#include "engine/device/ServiceStubs.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Scene.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/DownloadManager.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/core/WaitSystem.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/MasterDataManager.h"
#include "game/title/Title2Scene.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"
#include "tests/support/Game.h"

using namespace solvane;

static bool pushIsSilent = false;
// Registered once for the whole test program, so it also runs when other tests start a game. The
// flag keeps it without effect there.
static const PhaseStep silencePush(
    Phase::Start,
    [] {
        if (pushIsSilent) ServiceStubs::Set("push", Outcome::NeverAnswer);
    },
    1000);

TEST_CASE("the game starts even if the push notification service never answers") {
    pushIsSilent = true;
    Game game;
    // Cleared right after the start, so that games in later tests get a push service that answers.
    pushIsSilent = false;
    CHECK(ServiceStubs::Of("push") == Outcome::NeverAnswer);
}

TEST_CASE("the game starts with the title screen") {
    // Created before the game, so that errors logged during the start are collected too.
    LoggedErrors errors;
    Game game;
    CHECK(FindAll<Title2Scene>().size() == 1);
    // Only the title and the system scene are open. The first scene, which led to the title, has been closed.
    CHECK(engine::Scene::All().size() == 2);
    CHECK(errors.texts.empty());
}

TEST_CASE("the asset catalogue is requested until it arrives, and the waiting screen reports every failure") {
    Game game;
    using State = DownloadManager::UpdateCatalogState;
    // The content is kept so that the file can be put back once enough failures have been seen.
    std::string path = "/assets/catalogue.hash", good = game.server.File(path);
    game.server.SetFile(path, std::nullopt);
    auto update = DownloadManager::InitializeAssetCatalog();
    auto fails = [&] { return DownloadManager::_updateCatalogState() == State::Error; };
    REQUIRE(game.Until(fails));

    auto title = FindAll<Title2Scene>().at(0);
    engine::Scene::Open("Waiting", AuthoredScene::Find("Assets/Scenes/Logo"));
    game.StepFrames(10);
    auto& waiting = *Game::Find<WaitSystem>();
    CHECK(waiting.dialog->ActiveSelf());
    // The waiting screen continues only after the player has confirmed its message.
    CHECK(title);
    game.fingers.Click(*waiting.dialogButton);
    CHECK_FALSE(waiting.dialog->ActiveSelf());
    // `title` turns false when its scene is destroyed, which shows that the waiting screen has
    // moved on.
    REQUIRE(game.Until([&] { return !title; }));

    // Goes through one more failure: after 5 seconds the state is Retry, the next short step
    // starts the new request, and that fails as well because the file is still missing. The
    // message must then be open again.
    auto failAgain = [&] {
        game.engine.Step(5);
        CHECK(DownloadManager::_updateCatalogState() == State::Retry);
        game.engine.Step(0.1);
        REQUIRE(game.Until(fails));
        game.StepFrames(1);
        CHECK(waiting.dialog->ActiveSelf());
    };
    // The message can also be confirmed by keyboard or gamepad. Each button is released again, so
    // that it doesn't stay held in the next round.
    for (const char* button : {"<Keyboard>/enter", "<Gamepad>/buttonSouth"}) {
        failAgain();
        Input::Set(button, 1);
        game.StepFrames(1);
        Input::Set(button, 0);
        CHECK_FALSE(waiting.dialog->ActiveSelf());
    }
    // This last message isn't confirmed by anyone. It has to close by itself when the catalogue
    // arrives.
    failAgain();
    game.server.SetFile(path, good);
    game.engine.Step(5);
    game.engine.Step(0.1);
    REQUIRE(game.Until([&] { return update.IsDone(); }));
    CHECK(DownloadManager::_updateCatalogState() == State::Finish);
    game.StepFrames(1);
    CHECK_FALSE(waiting.dialog->ActiveSelf());
}

TEST_CASE("the back key calls the most recently added callback, or shows a message if no callback exists") {
    Game game;
    auto keys = AndroidBackKeyManager::instance();
    std::string pressed;
    Callback<> a = [&] { pressed += "a"; }, b = [&] { pressed += "b"; };
    auto press = [&] {
        Input::Set("<Keyboard>/escape", 1);
        game.StepFrames(1);
        Input::Set("<Keyboard>/escape", 0);
        game.StepFrames(1);
    };
    // `a` is added again after `b`, so the first press calls `a`. Once `a` is removed the second
    // press calls `b`, and the third adds nothing because the keys are disabled. The result is
    // "ab".
    keys->AddEvent(a);
    keys->AddEvent(b);
    keys->AddEvent(a);
    press();
    keys->RemoveEvent(a);
    press();
    keys->SetEnabled(false, *keys);
    press();
    CHECK(pressed == "ab");
    keys->SetEnabled(true, *keys);
    keys->RemoveAll();
    press();
    REQUIRE(game.Until([] { return Game::Find<Toast>(); }));
    CHECK(Game::Find<Toast>()->_label->text == "この操作は現在できません");
}

TEST_CASE("if two pop-ups of the same size are requested, the second opens after the first is closed") {
    Game game({.pictures = true});
    std::string answers;
    for (char name : {'x', 'y'}) {
        CommonWindowInitData data;
        data._titleText = "確認";
        data._bodyText = fmt::format("{}を使いますか？\nこの操作は取り消せません。", name);
        // `name` is captured by copy, because the loop variable is gone by the time a button is
        // clicked.
        data._selectButtonEvent = [&answers, name](int button) {
            answers += fmt::format("{}{} ", name, button);
        };
        UIManager::instance()->OpenPopup(data);
    }
    auto& window = game.WaitForWindow<CommonWindow>();
    GraphicsDevice::SavePng("build/popup.png");
    game.fingers.Click(*window._button2);
    // The click on `_button2` gives the answer "x1". While the window closes, a click on `_button1` must not
    // add the answer "x0".
    game.fingers.Click(*window._button1);
    REQUIRE(game.Until([&] { return answers == "x1 "; }));
    game.WaitForWindow<CommonWindow>();
    // The back key answers the second pop-up with 0, like its first button.
    Input::Set("<Keyboard>/escape", 1);
    REQUIRE(game.Until([&] { return answers == "x1 y0 "; }));
    // Opening and closing pop-ups switches button input off for a while, and it must be on again
    // at the end.
    CHECK(CustomButton::InputEnabled());
}
