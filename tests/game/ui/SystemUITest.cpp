/*
 * Drives the system interface through a running game: pop-ups, toasts, sprite atlases and the
 * connection indicator. Pop-ups are requested through a helper that writes each answer into one
 * string, so a single comparison shows which pop-ups were answered, with which button and in which
 * order. Windows load and animate over several frames, which is why the test cases wait for a
 * window or let frames pass between input and check.
 */
#include "game/ui/SystemUI.h"
#include "engine/input/Input.h"
#include "engine/ui/Build.h"
#include "game/core/UIManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/Toast.h"
#include "tests/support/Game.h"

using namespace solvane;
using ConnectType = SystemUI::ConnectType;

namespace {

// The order of the members matters: the game must be running before `ui` can be fetched from the
// UIManager.
struct Popups {
    Game game;
    SystemUI& ui = *UIManager::instance()->SystemUI();
    std::string answers;

    void Ask(const char* name, bool above = false,
             CommonWindow::WindowType type = CommonWindow::WindowType::Middle) {
        CommonWindowInitData data;
        data._titleText = name;
        data._override_sorting_order = above;
        // An answer is the name and the button's index, such as "A1 " for the second button of A.
        // The callback refers to this object and to the name's characters, so both must outlive
        // the pop-up.
        data._selectButtonEvent = [this, name](int button) { answers += fmt::format("{}{} ", name, button); };
        ui.OpenPopup(data, type);
    }
};

}

TEST_CASE("pop-ups of the same size are shown one after another, and each gets its own answer") {
    Popups popups;
    Game& game = popups.game;
    auto& player = Scene::Open("Field").Add("Display").Add<PlayerUI>();
    // This pop-up is deleted before its window has loaded.
    popups.Ask("never");
    // No frame has passed since the request, so the window can't appear yet and "never" must not
    // turn up in the answers.
    popups.ui.DeleteAllPopup();
    popups.Ask("A", true);
    popups.Ask("B");
    auto& first = game.WaitForWindow<CommonWindow>();
    CHECK(first._titleLabel->text == "A");
    CHECK(popups.ui._popupCanvas->sortingOrder == 5011);
    CHECK_FALSE(player.IsPlayerMove);
    game.fingers.Click(*first._button2);
    // The window of A is reused for B, so `first` stays valid and only its title changes. B didn't
    // ask to be above other things, so the raised sorting order has to be gone as well.
    REQUIRE(game.Until([&] { return first._titleLabel->text == "B"; }));
    CHECK(popups.answers == "A1 ");
    CHECK(popups.ui._popupCanvas->sortingOrder != 5011);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    game.StepFrames(30);
    CHECK(popups.answers == "A1 B0 ");
    CHECK(player.IsPlayerMove);
    // Deleted pop-ups don't call their callbacks, and the next one opens normally.
    popups.Ask("C");
    popups.Ask("D");
    game.WaitForWindow<CommonWindow>();
    // C is open and D is still waiting. Both are dropped, and the player can move again without
    // another frame.
    popups.ui.DeleteAllPopup();
    CHECK(player.IsPlayerMove);
    popups.Ask("E");
    CHECK(game.WaitForWindow<CommonWindow>()._titleLabel->text == "E");
    CHECK(popups.answers == "A1 B0 ");
}

TEST_CASE("if one pop-up covers another, a gamepad controls only the pop-up on top") {
    Popups popups;
    Input::ConnectGamepad(true);
    popups.Ask("below");
    popups.game.WaitForWindow<CommonWindow>();
    // Only pop-ups of the same size wait for each other. The small one opens at once, above the
    // middle-sized one.
    popups.Ask("above", false, CommonWindow::WindowType::Small);
    popups.game.StepFrames(60);
    for (const char* answers : {"above1 ", "above1 below1 "}) {
        // One press lasts a single frame. If both windows listened, the first press would already
        // answer both.
        Input::Set("<Gamepad>/buttonSouth", 1);
        popups.game.StepFrames(1);
        Input::Set("<Gamepad>/buttonSouth", 0);
        popups.game.StepFrames(60);
        CHECK(popups.answers == answers);
    }
}

TEST_CASE("the player can answer pop-ups while the loading screen is shown") {
    Popups popups;
    Game& game = popups.game;
    popups.Ask("question");
    game.WaitForWindow<CommonWindow>();
    popups.ui.DisplayLoadScreen(true);
    popups.Ask("error", true);
    game.StepFrames(10);
    // A scene may block the buttons while it loads. The player must still be able to answer the pop-ups.
    auto lock = CustomButton::LockInput(&popups.ui);
    popups.Ask("other", true);
    for (const char* name : {"question", "error", "other"}) {
        const auto is_open = [name] {
            // The title alone isn't enough, because a window that is still opening can't be
            // answered yet.
            const auto* window = Game::Find<CommonWindow>();
            return window && !window->IsOpening() && window->_titleLabel->text == name;
        };
        REQUIRE(game.Until(is_open));
        game.StepFrames(2);
        // The lock is taken anew after each window has opened, so that the window can't rely on
        // having opened after the lock.
        lock = CustomButton::LockInput(&popups.ui);
        game.StepFrames(2);
        game.fingers.Click(*Game::Find<CommonWindow>()->GetButton1());
        game.StepFrames(30);
    }
    CHECK(popups.answers == "question0 error0 other0 ");
    // The scene's lock is still held. Answering pop-ups must bypass it and not release it.
    CHECK_FALSE(CustomButton::InputEnabled());
}

TEST_CASE("every toast fades in from invisible, including the first") {
    Popups popups;
    for (const char* text : {"A", "B"}) {
        ToastManager::instance()->Show(ToastType::Normal, std::make_shared<ToastData>(text, text));
        // The wait ends as soon as the toast exists, so the next check sees one of its first
        // frames. A toast that started fully visible would flash there.
        REQUIRE(popups.game.Until([] { return Game::Find<Toast>(); }));
        CHECK(Game::Find<Toast>()->object().GetRequired<CanvasGroup>().alpha < 0.2f);
        popups.game.StepFrames(60);
        CHECK(Game::Find<Toast>()->object().GetRequired<CanvasGroup>().alpha == 1);
        ToastManager::instance()->Hide(text);
    }
}

TEST_CASE("a sprite atlas stays loaded until its last user has released it") {
    Popups popups;
    auto common = SpriteAtlasNameEnum::CommonSpriteAtlas;
    // The running game already uses this atlas, so this is the second user. It takes two releases
    // to unload the atlas.
    Task<> second = popups.ui.LoadSpriteAtlas(common);
    CHECK(popups.ui.GetSpriteAtlas(common));
    popups.game.Run(second);
    popups.ui.UnLoadSpriteAtlas(common);
    CHECK(popups.ui.GetSpriteAtlas(common));
    popups.ui.UnLoadSpriteAtlas(common);
    CHECK_FALSE(popups.ui.GetSpriteAtlas(common));
}

TEST_CASE("the connection indicator is visible while any connection is pending") {
    Popups popups;
    SystemUI& ui = popups.ui;
    auto shows = [&](bool on, ConnectType type, bool error = false) {
        ui.ConnectUIDisp(on, type, error);
        return ui.GetConnectUIDispEnable();
    };
    CHECK(shows(true, ConnectType::api));
    // Each type is either pending or not, and isn't counted: two starts of `api` are ended by one
    // stop.
    CHECK(shows(true, ConnectType::api));
    CHECK(shows(true, ConnectType::net));
    CHECK(shows(false, ConnectType::api));
    CHECK_FALSE(shows(false, ConnectType::net));
    CHECK(shows(true, ConnectType::net));
    // With the error flag, stopping one type ends the others too, so the pending `net` no longer
    // keeps the indicator visible.
    CHECK_FALSE(shows(false, ConnectType::api, true));
}
