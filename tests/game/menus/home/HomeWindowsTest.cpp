/*
 * Plays the home screen's pop-up pages through simulated clicks and key presses, and checks what
 * remains afterwards. Both tests open the Home scene, start a page as a task and operate its
 * window. They then run that task to its end, so the window has to be answered first. Logged
 * errors are collected throughout and must be empty at the end.
 */
#include "engine/ui/Build.h"
#include "engine/ui/Label.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/home/BirthdayPageWindow.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/ui/SystemUI.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

TEST_CASE("unwatched movies about new gachas are shown on the next visit to the home screen") {
    Game game;
    LoggedErrors errors;
    SaveDataManager::instance()->Load();
    NewPlayer(game);
    PlayerData().res_login_utc_time = FromJapanTime({2026, 12, 24, 18});
    UseMasterContent({"GachaMaster", "StyleMaster"});
    // Only two skips happen over both visits, for 401 and 403. So 402, with style 9999, and the
    // still image 404 must not ask for one.
    SetMasterRows("GachaTopMaster",
                  "gachaTopId,gachaId,styleId,displayOrder,backgroundType,backgroundId,isMovieAutoPlay\n"
                  "401,4,1002,1,Video,GachaTop_1002,True\n"
                  "402,4,9999,2,Video,GachaTop_1002,True\n"
                  "403,4,1002,3,Video,GachaTop_1002,True\n"
                  "404,4,1002,4,Image,GachaTop_1002,False\n");
    auto& screen = ui::Screen(engine::Scene::Open("Home"), "Screen", 5);
    // Looks the window up on each call, because the second visit shows the pages anew. A click
    // counts only once the button is active and the loading display has gone.
    const auto skip = [&] {
        const auto& button = game.WaitForWindow<HomeGachaInfoWindow>()._skip_button;
        const auto loading = UIManager::instance()->SystemUI()->_loadUICtrl;
        REQUIRE(game.Until([&] { return button->IsActive() && !loading->IsShown(); }));
        game.fingers.Click(*button);
        game.StepFrames(5);
    };
    REQUIRE(HomeGachaInfoWindow::HasPages());
    Task<> shown = HomeGachaInfoWindow::ShowPages(&screen.object());
    // The style's name appears once the movie is over.
    auto& window = game.WaitForWindow<HomeGachaInfoWindow>();
    CHECK(game.Until([&] { return window._style_name_plate->object().ActiveSelf(); }));
    CHECK_FALSE(window._style_name_plate->_style_name_label->text.empty());
    skip();
    CHECK_FALSE(window._style_name_plate->object().ActiveSelf());
    // Closes the window on the second movie, which therefore stays unwatched and is what the next
    // visit shows.
    window.Close();
    game.Run(shown);

    REQUIRE(HomeGachaInfoWindow::HasPages());
    shown = HomeGachaInfoWindow::ShowPages(&screen.object());
    skip();
    game.Run(shown);
    CHECK_FALSE(HomeGachaInfoWindow::HasPages());
    CHECK(errors.texts.empty());
}

TEST_CASE("the player can watch or decline the story offered on a character's birthday") {
    Game game;
    LoggedErrors errors;
    UseMasterContent({"BirthdayAdvMaster"});
    auto& screen = ui::Screen(engine::Scene::Open("Home"), "Screen", 5);
    // A birthday without a story finishes the task at once, and `use` is then not called.
    const auto answers = [&](int birthday, auto use) {
        const auto answer = BirthdayPageWindow::Ask(&screen.object(), birthday);
        if (!answer.IsDone()) use(game.WaitForWindow<BirthdayPageWindow>());
        const Choice choice = game.Run(answer);
        CHECK_FALSE(Game::Find<BirthdayPageWindow>());
        return choice;
    };
    CHECK(answers(90031, [&](auto& page) { game.fingers.Click(*page._view_button); }) == Choice::Ok);
    CHECK(answers(90031, [&](auto& page) { game.fingers.Click(*page._back_button); }) == Choice::Cancel);
    CHECK(answers(90031, [&](auto&) { PressKey(game, "<Keyboard>/escape"); }) == Choice::Cancel);
    // The empty function would leave an opened window unanswered, so Cancel has to come without
    // one.
    CHECK(answers(1, [](auto&) {}) == Choice::Cancel);
    CHECK(errors.texts.empty());
}
