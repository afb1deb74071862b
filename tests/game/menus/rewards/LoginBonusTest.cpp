#include "game/core/AndroidBackKeyManager.h"
#include "game/core/MenuManager.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/menus/rewards/LoginBonusRewardPopup.h"
#include "game/ui/CustomButton.h"
#include "tests/support/MasterContent.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

TEST_CASE("a login bonus shows itself without its picture, and gives the back key back") {
    Game game;
    UseMasterContent({"LoginBonusScheduleMaster", "ItemMaster"});
    SetMasterRows("LoginBonusMaster",
                  "loginBonusId,loginBonusScheduleId,nameId,backgroundId,layoutType,openDate,closeDate\n"
                  "2,2,LOGIN_BONUS_2,LoginBonusMenu/Missing,Horizontal,2026-01-01 00:00:00,"
                  "2036-01-01 00:00:00\n");
    int below = 0;
    AndroidBackKeyManager::instance()->AddEvent([&] { ++below; });
    const std::vector<ClientAPI::LoginBonusData> bonuses = {
        {.loginBonusId = 2, .loginDays = 1, .rewardList = {{int(ItemType::Stone), 2, 20}}}};
    MenuManager::instance()->Open(MenuScene::LoginBonus, {},
                                  std::make_shared<LoginBonusMenuScene::InitParameter>(bonuses));
    REQUIRE(game.Until([] { return Game::Find<LoginBonusMenuScene>(); }));
    game.Frames(60);
    PressKey(game, "<Keyboard>/escape");
    CHECK(below == 0);
    game.fingers.Click(*Game::Find<LoginBonusMenuScene>()->_any_input_button);
    game.fingers.Click(*game.Opened<LoginBonusRewardPopup>()._skip_button);
    REQUIRE(game.Until([] { return !Game::Find<LoginBonusMenuScene>(); }, 10));
    game.Frames(30);
    PressKey(game, "<Keyboard>/escape");
    CHECK(below == 1);
}
