#include "engine/render/Device.h"
#include "engine/scene/Scene.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/title/Title2Scene.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"
#include "tests/support/Game.h"

using namespace solvane;

TEST_CASE("the game boots to the title") {
    LoggedErrors errors;
    Game game;
    CHECK(FindAll<Title2Scene>().size() == 1);
    // The first scene has gone.
    CHECK(engine::Scene::All().size() == 2);
    CHECK(errors.texts.empty());
}

TEST_CASE("the back key runs the newest callback, and says so when there is none") {
    Game game;
    auto keys = AndroidBackKeyManager::instance();
    std::string pressed;
    Callback<> a = [&] { pressed += "a"; }, b = [&] { pressed += "b"; };
    auto press = [&] {
        Input::Set("<Keyboard>/escape", 1);
        game.Frames(1);
        Input::Set("<Keyboard>/escape", 0);
        game.Frames(1);
    };
    keys->AddEvent(a);
    keys->AddEvent(b);
    keys->AddEvent(a);
    press();
    keys->RemoveEvent(a);
    press();
    keys->SetEnabled(false);
    press();
    CHECK(pressed == "ab");
    keys->SetEnabled(true);
    keys->RemoveAll();
    press();
    REQUIRE(game.Until([] { return Game::Find<Toast>(); }));
    CHECK(Game::Find<Toast>()->_label->text == "この操作は現在できません");
}

TEST_CASE("pop-ups of one size come one after the other, and each asker gets its own answer") {
    Game game({.pictures = true});
    std::string answers;
    for (char name : {'x', 'y'}) {
        CommonWindowInitData data;
        data._titleText = "確認";
        data._bodyText = fmt::format("{}を使いますか？\nこの操作は取り消せません。", name);
        data._selectButtonEvent = [&answers, name](int button) {
            answers += fmt::format("{}{} ", name, button);
        };
        UIManager::instance()->OpenPopup(data);
    }
    auto& window = game.Opened<CommonWindow>();
    Device::SavePng("build/popup.png");
    game.fingers.Click(*window._button2);
    // A second press while it closes does nothing.
    game.fingers.Click(*window._button1);
    REQUIRE(game.Until([&] { return answers == "x1 "; }));
    game.Opened<CommonWindow>();
    Input::Set("<Keyboard>/escape", 1);
    REQUIRE(game.Until([&] { return answers == "x1 y0 "; }));
    CHECK(CustomButton::InputEnabled());
}
