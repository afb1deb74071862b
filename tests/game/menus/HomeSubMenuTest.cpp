#include "game/menus/home/HomeSubMenu.h"

#include "engine/device/PlatformServices.h"
#include "engine/ui/Build.h"
#include "game/core/MenuSceneBase.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("returning from another menu to the home's side menu requests the daily login bonus") {
    Game game;
    LoggedErrors errors;
    NewPlayer(game);
    UseMasterContent({"PlayerRankMaster", "StyleMaster"});
    GameDataAccessor::instance()->badge->info.emplace();
    auto& canvas = ui::Screen(Scene::Open("Home", nullptr), "Canvas", 900);
    auto& menu =
        AuthoredTemplate::Find("Home/SubMenu")->Instantiate(canvas.object()).GetRequired<HomeSubMenu>();
    auto& party = AuthoredTemplate::Find("Home/Characters")->Instantiate(*canvas.object().scene());
    menu._homeCharacterAction = &party.GetRequired<HomeCharacterAction>();
    game.Run(SignIn::Start("google"));
    menu.Initialize();
    menu.Open();
    game.WaitForWindow<HomeSubMenu>();
    CHECK(menu._achievementButton->IsActive());
    // The platform refuses to show the achievements, or the player has signed out: both end in a message.
    for (const bool is_refused : {true, false}) {
        ServiceStubs::Set("achievements.show", is_refused ? Outcome::Fail : Outcome::Succeed);
        if (!is_refused) SignIn::SignOut("google");
        game.fingers.Click(*menu._achievementButton);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        game.StepFrames(60);
    }

    const auto days = [&] { return game.server.api.CountRequests("/user/login"); };
    const auto leave = [&] {
        REQUIRE(game.Until([] { return Game::Find<MenuSceneBase>() != nullptr; }));
        game.StepFrames(60);
        game.fingers.Click(*Game::Find<MenuSceneBase>()->_backButton->_button);
    };
    // Press the back key together with the profile button: the profile must open all the same.
    const glm::vec2 profile = Fingers::MiddleOf(menu._stateButtons.at(HomeSubMenu::Profile)->object());
    game.fingers.Press(profile);
    Input::Set("<Keyboard>/escape", 1);
    game.fingers.Move(profile, false);
    Input::Set("<Keyboard>/escape", 0);
    leave();
    REQUIRE(game.Until([&] { return days() == 1 && menu._topDisplay->interactable; }));
    CHECK(std::exchange(PlayerData().last_login_time, 0) > 0);
    GameDataAccessor::instance()->temp->jump_inventry = true;
    leave();
    REQUIRE(game.Until([&] { return days() == 2 && menu._topDisplay->interactable; }));
    CHECK_FALSE(GameDataAccessor::instance()->temp->jump_inventry);
    // The game stores only the time of a day's first login. This was the second login of the day, so the time
    // is still the 0 that was set above.
    CHECK(PlayerData().last_login_time == 0);
    CHECK(fmt::format("{}", fmt::join(errors.texts, "\n")) == "");
}
