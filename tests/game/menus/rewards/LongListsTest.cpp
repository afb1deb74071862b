/*
 * Measures how much computing time the inventory, present and mission menus need when their lists
 * are very long. Each subcase fills one list through the local server or the data tables, and then
 * passes the type of the list's cell to CheckSpeed. CheckSpeed opens the menu, waits for the first
 * such cell, and finds the scrolling list among the cell's parents.
 */
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/menus/rewards/PresentMenuScene.h"
#include "tests/support/Player.h"

#include <ctime>

using namespace solvane;

namespace {

// Seconds of computing time of this thread, which other programs on the machine don't affect.
double Worked() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Checks the computing time until the menu has opened, and while its list scrolls.
template <class Cell> void CheckSpeed(Game& game, MenuScene menu) {
    const double begin = Worked();
    MenuManager::instance()->Open(menu, {}, nullptr, false);
    REQUIRE(game.Until([] { return Game::Find<Cell>(); }));
    // The time includes each frame that was stepped while waiting for the first cell, not just the
    // call to Open.
    CHECK(Worked() - begin < 0.3);
    // Lets work left over from opening finish, so that it doesn't count as a slow scrolling frame.
    game.StepFrames(60);
    auto& list = *Game::Find<Cell>()->object().template GetInParents<RecyclingList>();
    double slowest = 0;
    // Positions rise by 200 and stay below 20000, so at most 100 frames are measured, however long
    // the list is.
    for (float at = 0; at < list.ScrollSize() && at < 20000; at += 200) {
        const double frame = Worked();
        list.SetScrollPosition(at);
        game.engine.Step();
        slowest = std::max(slowest, Worked() - frame);
    }
    // The slowest frame counts and not the average, so a single stutter fails the test.
    CHECK(slowest < 1.0 / 60);
}

}

TEST_CASE("inventory, presents and missions open quickly even with very many entries") {
    Game game;
    auto& player = NewPlayer(game);
    SUBCASE("the player has 2,000 items") {
        std::string rows = "itemId,nameId,mainObtainId,textId,itemType,possessionLimit,salePrice";
        // The 2,000 ids run from 14100000 to 14101999. The rows share one name, because only their
        // number matters.
        for (int id = 14100000; id < 14102000; ++id) {
            rows += fmt::format("\n{},ITEM_NAME_14000001,,,14,99999,50", id);
            player.Give(int(ItemType::SkillAbilityUpgrade), id, 1);
        }
        SetMasterRows("ItemMaster", rows + "\n");
        Refresh(game);
        CheckSpeed<InventoryItemIconCell>(game, MenuScene::Inventory);
        // Guards the measurement: a list that left out most of the items would be fast for the
        // wrong reason.
        CHECK(Game::Find<InventoryMenuScene>()->_list->Items().size() >= 2000);
    }
    SUBCASE("the player has 1,000 presents") {
        UseMasterContent({"ItemMaster"});
        for (int i = 0; i < 1000; ++i)
            player.rewards.Send({int(ItemType::Experience), 1000001, 1}, localserver::PresentSource::Apology);
        CheckSpeed<PresentBoxScrollCellView>(game, MenuScene::Present);
    }
    SUBCASE("the player has 300 missions") {
        UseMasterContent({"ItemMaster", "ChallengeMaster", "ChallengeGroupMaster", "ChallengeRewardMaster"});
        game.server.AddPlayerHandler<ClientAPI::RequestMissionListData, ClientAPI::ResponceMissionListData>(
            "/challenge/list", [](localserver::PlayerAccount&, auto&, auto& reply) {
                const auto known = MasterColumn("ChallengeMaster.challengeId");
                // The ids wrap around when the table has fewer than 300 missions. With 120 known
                // ids, entry 120 gets known[0] again.
                for (size_t i = 0; i < 300; ++i)
                    reply.dailyChallengeList.push_back({.challengeId = std::stoi(known[i % known.size()])});
            });
        CheckSpeed<MissionListScrollViewCell>(game, MenuScene::Mission);
        CHECK(Game::Find<MissionMenuScene>()->mission_list->Items().size() >= 300);
    }
}
