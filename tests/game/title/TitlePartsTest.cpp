/*
 * Tests single parts of the title screen, some in an otherwise empty scene and some within the
 * running title: the creation of pop-ups, the download bar, the platform sign-in, the logos and
 * the window of portal links. In an empty scene, the test builds the component itself and has to
 * assign its labels, gauge or animations before opening or starting it. Time passes only when the
 * test steps the engine, so the frame counts decide how far an animation or a bar has come.
 */
#include "engine/assets/Assets.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/device/ServiceStubs.h"
#include "engine/ui/Build.h"
#include "game/title/DownloadWindows.h"
#include "game/title/PlatformSignIn.h"
#include "game/title/SplashScreenCtrl.h"
#include "game/title/TitlePopups.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

namespace {

// Builds an object without any component, so a pop-up requested from it can't be found.
const AuthoredTemplate bareTemplate("Test/Bare", [](SceneObject&) {});

}

TEST_CASE("if a UI template lacks the requested window, an error is reported") {
    Game game;
    SceneObject& parent = Scene::Open("test").Add("Parent");
    auto popup = CreatePopup<InputUserNamePopup>("Test/Bare", &parent, WindowInitDataBase());
    REQUIRE(game.Until([&] { return popup.IsDone(); }));
    // The error is kept in the finished task and thrown only when the result is asked for.
    CHECK_THROWS_WITH(popup.Result(), "指定されたプレハブにポップアップが設定されていません:Test/Bare");
    game.StepFrames(1);
    // The object made from the template must not stay behind. It is gone after one more frame.
    CHECK(parent.Children().empty());
}

TEST_CASE("a pop-up that would be invisible, as it is outside of all canvases, is reported as an error") {
    Game game;
    Scene::Open("test");
    // The empty second argument means that there is no parent, so nothing gives the pop-up a
    // canvas.
    auto popup = CreatePopup<InputUserNamePopup>("Title/Popup/InputUserNamePopup", {}, WindowInitDataBase());
    REQUIRE(game.Until([&] { return popup.IsDone(); }));
    CHECK_THROWS_WITH(popup.Result(),
                      "the pop-up Title/Popup/InputUserNamePopup has neither a parent nor a canvas");
}

TEST_CASE("a download bar isn't full before the download has ended") {
    Game game;
    bool isAuto = true;
    SUBCASE("if the bar fills at a fixed speed") {}
    SUBCASE("if the bar moves only when new data arrive") { isAuto = false; }
    auto& object = ui::Screen(Scene::Open("test"), "Screen").object();
    auto& window = object.Add<Downloading>();
    for (auto* label : {&window.titleLabel, &window.bodyLabel, &window.percentLabel, &window.tapLabel})
        *label = &ui::Text(object, "Text", "");
    window.gauge = &ui::Gauge(object, "Gauge", {100, 10});
    window.ChangeDownload(isAuto);
    window.Open();
    window.ChangeProgress(50);
    // A quarter is less than the 50 percent reported before. The bar must not move back, so it
    // stays at 0.5 or above.
    window.ChangeProgress(1, 4);
    CHECK(window.gauge->fillAmount >= 0.5f);
    // Lets 20 seconds pass in 200 steps. That is enough for the bar with a fixed speed to reach
    // its limit of 0.99, while the other one waits at 0.5 for new data.
    for (int i = 0; i < 200; ++i)
        game.engine.Step(0.1);
    CHECK(window.gauge->fillAmount == doctest::Approx(isAuto ? 0.99f : 0.5f).epsilon(0.02));
    window.DownloadComplete();
    game.StepFrames(20);
    // The window closes by itself only if the bar fills at a fixed speed; the other one stays
    // open.
    CHECK(window.IsActive() != isAuto);
    CHECK(window.gauge->fillAmount == 1);
}

TEST_CASE("after a failed sign-in, the game waits until the player has closed the error message") {
    for (bool fails : {false, true}) {
        Game game;
        auto& signIn = Scene::Open("test").Add("SignIn").Add<PlatformSignIn>();
        if (fails) {
            // The window for the message is supplied only here, since a successful sign-in doesn't
            // need one.
            ServiceStubs::Set("signin.google", Outcome::Fail);
            auto made = game.Run(LoadAsset<Template>("UI/CommonPopup_Small").WhenLoaded());
            signIn._commonWindow = &made->Instantiate(ui::Screen(Scene::Open("popup"), "Screen").object())
                                        .GetRequired<CommonWindow>();
        }
        std::string heard;
        signIn.SignInPlatform([&] { heard += "in "; }, [&] { heard += "failed "; });
        if (fails) {
            auto& window = game.WaitForWindow<CommonWindow>();
            // The window is open, but the callback has to wait for the player's tap.
            CHECK(heard.empty());
            game.fingers.Click(*window._button1);
        }
        REQUIRE(game.Until([&] { return !heard.empty(); }));
        // A few more frames would reveal a second callback, as each call adds a word to the text.
        game.StepFrames(5);
        CHECK(heard == (fails ? "failed " : "in "));
    }
}

TEST_CASE("skipping a logo shows the next logo") {
    TitlePlayer game;
    auto& logos = game.Title().splash_parameter;
    auto alpha = [&](int logo) {
        SceneObject& object = logos.at(size_t(logo)).animation_player->object();
        // An object that is switched off counts as invisible, whatever alpha it still has.
        return object.IsActive() ? object.GetRequired<CanvasGroup>().alpha : 0;
    };
    REQUIRE(game.Until([&] { return alpha(0) == 1; }));
    game.fingers.Press({5, 5});
    // Lifts the finger at the same place, which completes the tap.
    game.fingers.Move({5, 5}, false);
    REQUIRE(game.Until([&] { return alpha(1) > 0; }));
    CHECK(alpha(0) == 0);
}

TEST_CASE("logos follow each other, and can be skipped after a short time") {
    Game game;
    auto& object = ui::Screen(Scene::Open("test"), "Screen").object();
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 2;
    object.Add<StateAnimation>().AddState("A", sheet).AddState("B", sheet);
    auto& splash = object.Add<SplashScreenCtrl>();
    splash.splashAnim = &object.Add<UISimpleAnimationPlayer>();
    splash.bg = &ui::Fill(object, "Back", Color(1));
    splash.animStateName = {"A", "B"};
    for (const char* name : {"A", "B"})
        splash.dispObjects.push_back(&ui::Area(object, name).object());
    splash.Initialize();
    splash.Disp();
    auto shown = [&] {
        // Asks for A first, so the result is "B" only if A has been switched off.
        return splash.dispObjects[0]->ActiveSelf() ? "A" : splash.dispObjects[1]->ActiveSelf() ? "B" : "";
    };
    auto press = [&] {
        game.fingers.Press({5, 5});
        // Called while the finger is down, because it reads the input of the moment.
        splash.SkipDispInput();
        game.fingers.Move({5, 5}, false);
    };
    // Comes right after the start and must be ignored. The same press works 40 frames later.
    press();
    CHECK(shown() == std::string("A"));
    game.StepFrames(40);
    press();
    CHECK(shown() == std::string("B"));
    // Long enough for the two seconds of the second logo to run out without another press.
    game.StepFrames(130);
    CHECK(shown() == std::string(""));
    CHECK_FALSE(splash.IsDisplaying());
}

TEST_CASE("the back key closes the title screen's window with links to the PC games portal") {
    TitlePlayer game;
    game.WaitForTitle();
    game.Title().PushDmmMenu();
    game.WaitForWindow<TitleDmmMenuPopup>();
    Input::Set("<Keyboard>/escape", 1);
    game.StepFrames(1);
    // One sound after one frame shows that the key was handled, and by one window only.
    CHECK(std::ranges::count(PlayingSounds(), std::string("se_sys_menu_cancel")) == 1);
    CHECK(game.Until([] { return !Game::Find<TitleDmmMenuPopup>(); }));
}
