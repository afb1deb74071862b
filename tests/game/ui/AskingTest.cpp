/*
 * Checks who gets the player's input while windows open, wait for a server, close or are
 * destroyed. The tests share a screen whose back-key handler counts the presses that no window has
 * taken, so a count that stays at 0 means that the back key was blocked or used by a window. They
 * bring a window into a certain phase by stepping frames, press keys or click, and then compare
 * the count, the window's state and its answer.
 */
#include "engine/ui/Build.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/InputWindow.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/TutorialMaskOrganizer.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

namespace {

struct AskingScreen {
    Game game;
    SceneObject& root = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();
    // Has to stay below `root`, because members are initialized in the order of declaration and
    // `Make` instantiates the window under `root`.
    InputWindow& window = Make();
    int backs = 0;

    AskingScreen() {
        AndroidBackKeyManager::instance()->AddEvent([this] { ++backs; });
    }
    // Adds one more input window to the same screen. Tests call it again when they need a second
    // window or a replacement for a destroyed one.
    InputWindow& Make() {
        auto& made =
            AuthoredTemplate::Find(InputWindow::address)->Instantiate(root).GetRequired<InputWindow>();
        made.Initialize(
            {"PROFILE_NAME_CHANGE", "PROFILE_NAME_CHANGE_TEXT", "PROFILE_WARNING_TEXT", "さくら"});
        return made;
    }
    // Holds the key for one frame and releases it for another, so that the next call counts as a
    // new press. A call therefore also moves animations on by two frames.
    void PressBack() {
        Input::Set("<Keyboard>/escape", 1);
        game.StepFrames(1);
        Input::Set("<Keyboard>/escape", 0);
        game.StepFrames(1);
    }
    bool IsClosed() {
        return game.Until([this] { return !window.IsActive(); });
    }
};

// Blocks the window until `answer` ends, as a window's own coroutine does during a request.
Task<> AskServer(Ref<InputWindow> window, Task<> answer) {
    // The lock is a local of the coroutine, so it is held across the wait and released both when
    // `answer` succeeds and when it throws.
    auto lock = window->LockWindow();
    co_await answer;
}

}

TEST_CASE("a window can't be used or closed until the server has answered the window's request") {
    AskingScreen screen;
    auto& window = screen.window;
    auto choice = window.Ask();
    screen.game.WaitForWindow<InputWindow>();
    // The failing round has to come last, because it also calls Close, and the window then closes
    // as soon as the lock is gone.
    for (bool fails : {false, true}) {
        TaskSource<> server;
        screen.game.fingers.Click(*window._input_field);
        Input::TypeText("a");
        std::string text = window._input_field->Text();
        auto asking = AskServer(&window, server.task());
        // The field still has the focus from before the lock, so this covers typing on without a
        // new click. The "c" below covers a click on the field during the lock.
        Input::TypeText("b");
        screen.game.fingers.Click(*window._input_field);
        Input::TypeText("c");
        for (auto& button : {window._button2, window._button1, window._backgroundButton})
            screen.game.fingers.Click(*button);
        screen.PressBack();
        CHECK(window._input_field->Text() == text);
        CHECK_FALSE(choice.IsDone());
        CHECK_FALSE(window.IsClosing());
        CHECK(screen.backs == 0);
        // Even if Close is called during the request, the window must stay open until the server has
        // answered.
        if (fails) window.Close();
        CHECK_FALSE(window.IsClosing());
        fails ? server.SetError(std::make_exception_ptr(Error("refused"))) : server.SetResult();
        REQUIRE(screen.game.Until([&] { return asking.IsDone(); }));
        CHECK(asking.HasFailed() == fails);
    }
    CHECK(screen.IsClosed());
    // The window was closed by Close and not by one of its buttons, which counts as a cancelled
    // question.
    CHECK(screen.game.Run(choice) == Choice::Cancel);
    // Afterwards the window can be used for the next question.
    choice = window.Ask();
    screen.game.WaitForWindow<InputWindow>();
    screen.game.fingers.Click(*window._input_field);
    Input::TypeText("d");
    screen.game.fingers.Click(*window._button2);
    screen.game.fingers.Click(*window._button2);
    CHECK(screen.game.Run(choice) == Choice::Ok);
}

TEST_CASE("if a window is destroyed before the player answers, the game stops waiting for the answer") {
    AskingScreen screen;
    auto choice = screen.window.Ask();
    screen.game.WaitForWindow<InputWindow>();
    SceneObject::Remove(&screen.window.object());
    // The task has to end with an exception here. Otherwise a caller would wait forever for a
    // window that no longer exists.
    CHECK_THROWS_AS(screen.game.Run(choice), Cancelled);
}

TEST_CASE("an open window blocks the back key only until the window is destroyed") {
    AskingScreen screen;
    const auto guide = ControllerData::New(KeyGuideType::None, "below");
    guide->SetFinished();
    screen.PressBack();
    REQUIRE(guide->IsOn());
    // After 1 frame the window has only begun to open, and after 60 it has had time to finish. It
    // is removed without Close, so its destruction alone has to undo the blocking.
    for (const int frames : {1, 60}) {
        CAPTURE(frames);
        auto& window = screen.Make();
        window.Open();
        screen.game.StepFrames(frames);
        CHECK_FALSE(guide->IsOn());
        SceneObject::Remove(&window.object());
        screen.game.StepFrames(1);
        CHECK(guide->IsOn());
        CHECK(CustomButton::InputEnabled());
        // The count isn't reset between rounds, so only the difference made by the next press is
        // checked.
        const int backs = screen.backs;
        screen.PressBack();
        CHECK(screen.backs == backs + 1);
    }
}

TEST_CASE("a window that is reopened during the closing animation stays open") {
    AskingScreen screen;
    auto& window = screen.window;
    window.Open();
    screen.game.WaitForWindow<InputWindow>();
    window.Close();
    screen.game.StepFrames(2);
    // Makes sure that the closing animation is really under way, since reopening a window that has
    // already closed would test nothing.
    REQUIRE(window.IsClosing());
    window.Open();
    // Long enough for the interrupted closing animation to hide the window if it were still
    // running.
    screen.game.StepFrames(60);
    CHECK(window.IsActive());
    CHECK(CustomButton::InputEnabled());
    // The first press is used up by closing the window, so `backs` stays 0. Only the second press
    // reaches the screen's handler.
    screen.PressBack();
    CHECK(screen.IsClosed());
    CHECK(screen.backs == 0);
    screen.PressBack();
    CHECK(screen.backs == 1);
}

TEST_CASE("closing one window doesn't enable the back key while another window is opening") {
    AskingScreen screen;
    auto& window = screen.window;
    auto& other = screen.Make();
    other.Open();
    screen.game.StepFrames(60);
    other.Close();
    // A few frames into the closing of `other`, `window` starts to open, so the end of the one
    // animation falls into the other.
    screen.game.StepFrames(5);
    window.Open();
    // Each press steps two frames, so the loop advances the animation as well as testing it. The
    // presses must neither reach the handler nor close the window.
    while (window.IsOpening())
        screen.PressBack();
    CHECK(screen.backs == 0);
    CHECK(window.IsActive());
    screen.PressBack();
    CHECK(screen.IsClosed());
}

TEST_CASE("if a tutorial or menu opens behind a pop-up, the pop-up still receives the key presses") {
    AskingScreen screen;
    UseMasterContent({"TipsMaster"});
    auto& organizer = screen.root.Add<TutorialMaskOrganizer>();
    organizer._tutorialMaskDataList = {{"a", {TutorialMaskOrganizer::TutorialStepData{._isButton = true}}}};
    // Opens the thing named by `what` while the pop-up is already showing. The "home" case isn't a
    // window: it registers key guide data and a back-key handler of its own, which also counts
    // into `backs`.
    const auto below = [&](const char* what) {
        if (what == std::string("a tutorial")) {
            organizer.Open("a", &screen.root);
            REQUIRE(screen.game.Until([&] { return bool(organizer.Mask()); }));
        } else if (what == std::string("tips")) {
            UIManager::instance()->OpenTipsWindow(210002, false, {}, false);
            screen.game.WaitForWindow<TipsWindow>();
        } else {
            ControllerData::New(KeyGuideType::None, what)->SetFinished();
            SystemUtility::SetAndroidBackKeyEvent([&] { ++screen.backs; });
        }
        screen.game.StepFrames(10);
    };
    // Press a key, so that the game is controlled by the keyboard.
    screen.PressBack();
    for (const char* what : {"home", "a tutorial", "tips"})
        for (const char* key : {"<Keyboard>/enter", "<Keyboard>/escape"}) {
            CAPTURE(what);
            CAPTURE(key);
            // Collects the number of each button reported, so a key press that is handled twice
            // would show up as "1 1 " and fail the check.
            std::string answers;
            CommonWindowInitData data;
            data._selectButtonEvent = [&](int button) { answers += fmt::format("{} ", button); };
            UIManager::instance()->OpenPopup(data);
            screen.game.WaitForWindow<CommonWindow>();
            below(what);
            Input::Set(key, 1);
            screen.game.StepFrames(1);
            Input::Set(key, 0);
            screen.game.StepFrames(60);
            CHECK(answers == (key == std::string("<Keyboard>/enter") ? "1 " : "0 "));
            // Cleans up after all three cases alike, so that the next pop-up starts without a mask
            // or tips window left from this round.
            organizer.Release();
            UIManager::instance()->CloseTipsWindow();
            REQUIRE(screen.game.Until([] { return !Game::Find<TipsWindow>(); }));
        }
    // The one press counted is the one made before the loop. None of the escape presses in the
    // loop may get past the pop-up.
    CHECK(screen.backs == 1);
}

TEST_CASE("closing the tips window doesn't enable the back key during a tutorial") {
    AskingScreen screen;
    UseMasterContent({"TipsMaster"});
    auto& organizer = screen.root.Add<TutorialMaskOrganizer>();
    organizer._tutorialMaskDataList = {{"a", {TutorialMaskOrganizer::TutorialStepData()}}};
    organizer.Open("a", &screen.root);
    REQUIRE(screen.game.Until([&] { return bool(organizer.Mask()); }));
    UIManager::instance()->OpenTipsWindow(210002, false, {}, false);
    screen.game.WaitForWindow<TipsWindow>();
    // The tutorial and the tips window both block the back key at this point. Closing the tips may
    // only end its own share of the blocking, so the next press still has no effect, and the key
    // works again only after the tutorial is released.
    UIManager::instance()->CloseTipsWindow();
    REQUIRE(screen.game.Until([] { return !Game::Find<TipsWindow>(); }));
    screen.game.StepFrames(3);
    screen.PressBack();
    CHECK(screen.backs == 0);
    organizer.Release();
    screen.game.StepFrames(3);
    screen.PressBack();
    CHECK(screen.backs == 1);
}
