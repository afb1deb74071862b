/*
 * Plays the login bonus menu from its welcome to its end, with one event bonus and one daily
 * bonus, and takes pictures on the way. The menu moves on by clicks, so the exhibit waits until
 * the input button is active before it clicks. The order of waits and clicks follows the order of
 * the menu's steps, and a change to those steps needs the same change here.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/menus/rewards/LoginBonusRewardPopup.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit loginBonus("login-bonus", [](Gallery& gallery) {
    UseMasterContent({"LoginBonusMaster", "LoginBonusScheduleMaster", "ItemMaster", "StyleMaster",
                      "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "HomeActionMaster", "SystemVoiceMaster"});
    GameDataAccessor::instance()->system->user.favorite_style_id = 1001;
    std::vector<ClientAPI::LoginBonusData> bonuses = {
        {.loginBonusId = 1, .loginDays = 3, .rewardList = {{int(ItemType::Stone), 2, 10}}},
        {.loginBonusId = 2, .loginDays = 2, .rewardList = {{int(ItemType::Stone), 2, 20}}},
        {.loginBonusId = 3, .loginDays = 2, .rewardList = {{int(ItemType::Experience), 3010001, 3000}}}};
    MenuManager::instance()->Open(MenuScene::LoginBonus, {},
                                  std::make_shared<LoginBonusMenuScene::InitParameter>(bonuses));
    Game& game = gallery.game;
    REQUIRE(game.Until([] { return Game::Find<LoginBonusMenuScene>(); }));
    // The line above has made sure that the menu exists, so it can be followed without a null
    // check.
    const auto& menu = *Game::Find<LoginBonusMenuScene>();
    // An active button alone can come while things still move, so 60 more frames let them settle.
    const auto wait = [&] {
        REQUIRE(game.Until([&] { return menu._any_input_button->IsActive(); }));
        game.StepFrames(60);
    };
    wait();
    gallery.Take("welcome");
    game.fingers.Click(*menu._skip_button);
    game.StepFrames(30);
    for (const char* name : {"event", "daily"}) {
        wait();
        gallery.Take(name);
        game.fingers.Click(*menu._any_input_button);
        // Comparing with a string_view compares the letters. Two plain char pointers would be
        // compared by address.
        if (name == std::string_view("daily")) {
            // The daily bonus has one more step, a talk, which needs its own time and its own
            // click before the reward popup.
            game.StepFrames(200);
            gallery.Take("daily-talk");
            game.fingers.Click(*menu._any_input_button);
        }
        auto& popup = game.WaitForWindow<LoginBonusRewardPopup>();
        gallery.Take(fmt::format("{}-reward", name));
        game.fingers.Click(*popup._any_input_button);
        wait();
        gallery.Take(fmt::format("{}-done", name));
        game.fingers.Click(*menu._any_input_button);
    }
    // Waits for the menu to close by itself after the last click.
    game.Until([] { return !Game::Find<LoginBonusMenuScene>(); });
});
