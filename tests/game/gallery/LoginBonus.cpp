#include "game/core/MenuManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/menus/rewards/LoginBonusRewardPopup.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit loginBonus("login-bonus", [](Gallery& gallery) {
    UseMasterContent({"LoginBonusMaster", "LoginBonusScheduleMaster", "ItemMaster"});
    std::vector<ClientAPI::LoginBonusData> bonuses = {
        {.loginBonusId = 1, .loginDays = 3, .rewardList = {{int(ItemType::Stone), 2, 10}}},
        {.loginBonusId = 2, .loginDays = 2, .rewardList = {{int(ItemType::Stone), 2, 20}}}};
    MenuManager::instance()->Open(MenuScene::LoginBonus, {},
                                  std::make_shared<LoginBonusMenuScene::InitParameter>(bonuses));
    Game& game = gallery.game;
    REQUIRE(game.Until([] { return Game::Find<LoginBonusMenuScene>(); }));
    const auto& menu = *Game::Find<LoginBonusMenuScene>();
    for (const char* name : {"event", "daily"}) {
        game.Frames(60);
        gallery.Take(name);
        game.fingers.Click(*menu._any_input_button);
        auto& popup = game.Opened<LoginBonusRewardPopup>();
        gallery.Take(fmt::format("{}-reward", name));
        game.fingers.Click(*popup._any_input_button);
        game.Frames(100);
        gallery.Take(fmt::format("{}-done", name));
        game.fingers.Click(*menu._any_input_button);
    }
    game.Until([] { return !Game::Find<LoginBonusMenuScene>(); });
});
