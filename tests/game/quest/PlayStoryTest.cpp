#include "game/quest/PlayStory.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("a server that is busy is asked again for the quests before the player hears of it") {
    Game game;
    NewPlayer(game);
    UseMasterContent({"DailyQuestMaster", "DailyQuestGroupMaster"});
    Refresh(game);
    const int before = game.server.api.CountAsked("/user/getInfo");
    const auto asked = [&] { return game.server.api.CountAsked("/user/getInfo") - before; };
    SUBCASE("at last it answers") {
        game.server.api.Make({.path = "/user/getInfo", .times = 2, .code = "1002"});
        CHECK(game.Run(BeginDailyQuest(30001)));
        CHECK(asked() == 3);
        CHECK_FALSE(Game::Find<CommonWindow>());
    }
    SUBCASE("it doesn't") {
        game.server.api.Make({.path = "/user/getInfo", .times = 4, .code = "1002"});
        const auto begun = BeginDailyQuest(30001);
        game.fingers.Click(*game.Opened<CommonWindow>()._button1);
        CHECK(game.Until([&] { return begun.IsDone(); }));
        CHECK(begun.HasFailed());
        CHECK(asked() == 4);
    }
}
