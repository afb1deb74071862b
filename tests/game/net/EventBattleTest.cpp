/*
 * Plays, skips and refills event battles on a local server, and checks stamina, points, experience
 * and gems in the game's data against fixed numbers or the server's account. Each test fetches the
 * event info before it starts, skips or refills anything. To reach a late situation quickly, tests
 * write stage points, items or gems straight into the account. A Refresh or a later reply then
 * brings these to the game where the checks need them.
 */
#include "engine/core/Ranges.h"
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/EventBattleAPI.h"
#include "game/platform/ItemHoldings.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// Stamina, points and tickets are held as ordinary items, so GetItemNum reads the game's count of
// them and player.Count the server's.
constexpr int eventStamina = 1000002, points = 4000001, skipTicket = 29000001;

// Covers all that a skip or a refill may change: player and character experience, gems, money and
// item counts. Malformed replies are checked against this text.
std::string EventBattleState() {
    std::string text = fmt::format("{} {} {} {}", PlayerData().user.exp, PlayerData().free_stone,
                                   PlayerData().paid_stone, PlayerData().currency);
    for (auto& item : PlayerData().item)
        text += fmt::format(" {}x{}", item.item_id, item.count);
    for (auto& character : PlayerData().character)
        text += fmt::format(" {}", character.exp);
    return text;
}

auto EventInfo(Game& game) { return Call(game, NewRequest<EventBattleGetInfoAPI>(1)); }

}

TEST_CASE("event battles cost stamina, earn points and open the next stage") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ItemMaster"});
    auto info = EventInfo(game);
    REQUIRE(info);
    REQUIRE(info->battleQuestList.size() == 3);
    // As the checks here show, status 2 is a stage that can be played, 0 one that is still closed,
    // and 3 one that has been won.
    CHECK(info->battleQuestList[0].status == 2);
    CHECK(info->battleQuestList[1].status == 0);
    CHECK(SystemUtility::GetItemNum(eventStamina) == 100);
    // Stage 40002 is still closed, because 40001 hasn't been won.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<EventBattleStartBattleAPI>(1, 40002), ""));

    REQUIRE(Call(game, NewRequest<EventBattleStartBattleAPI>(1, 40001)));
    auto end = Call(game, NewRequest<EventBattleEndBattleAPI>(1, 40001, std::vector<int>(40, 501)));
    REQUIRE(end);
    CHECK(end->evaluation == 3);
    // The points include the bonus for a character in the party whom the event favours.
    CHECK(end->point.itemNum == 480);
    CHECK(end->characterExpList.size() == 3);
    CHECK_FALSE(end->dropReward.dropReward.addItemList.empty());
    CHECK(SystemUtility::GetRewardPlayerExp(end->evaluationReward) == 50);
    CHECK(SystemUtility::GetItemNum(points) == player.Count(points));

    info = EventInfo(game);
    CHECK(info->battleQuestList[0].status == 3);
    // The best result leaves out the bonus: 40 enemies at 10 points each make 400, while the
    // player earned 480 points.
    CHECK(info->battleQuestList[0].maxEvaluation == 400);
    CHECK(info->battleQuestList[1].status == 2);
    CHECK(SystemUtility::GetItemNum(eventStamina) == 90);
    // The battle has already been ended, so a second end for it is refused and can't pay again.
    CHECK_FALSE(
        CallWithRawReply(game, NewRequest<EventBattleEndBattleAPI>(1, 40001, std::vector<int>{501}), ""));
    // The player has no skip tickets here, and a best result of 400. The skip test below sets up
    // both tickets and 700 points.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<EventBattleSkipAPI>(1, 40001, 1), ""));
}

TEST_CASE("an event battle with the lowest rank gives no experience and completes no mission") {
    constexpr int winAnyStage = 100301;
    // The limit lies between four and five beaten enemies, so both sides of it are tested, as well
    // as a battle without any. Each round needs a new Game, or a mission completed in one round
    // could affect the next.
    for (const auto& [defeated, is_success] : {std::pair(0, false), {4, false}, {5, true}}) {
        CAPTURE(defeated);
        Game game;
        NewPlayer(game);
        UseMasterContent({"ItemMaster"});
        REQUIRE(EventInfo(game));
        REQUIRE(Call(game, NewRequest<EventBattleStartBattleAPI>(1, 40001)));
        const std::vector<int> enemies(size_t(defeated), 501);
        const auto end = Call(game, NewRequest<EventBattleEndBattleAPI>(1, 40001, enemies));
        // A battle with the lowest rank still ends normally. It only lacks the experience and the
        // mission.
        REQUIRE(end);
        CHECK((SystemUtility::GetRewardPlayerExp(end->evaluationReward) > 0) == is_success);
        CHECK(end->characterExpList.empty() != is_success);
        CHECK(Contains(end->challengeList, winAnyStage) == is_success);
    }
}

TEST_CASE("the player receives the rewards of skipped event battles immediately") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ItemMaster", "BattleEventQuestMaster", "CharacterLevelMaster", "PlayerRankMaster"});
    // Sets a best result directly, which spares the test a battle good enough to allow skipping.
    player.field.stagePoints[40001] = 700;
    player.Give(int(ItemType::EventMarathonSkipTicket), skipTicket, 5);
    REQUIRE(EventInfo(game));
    Refresh(game);
    int exp = PlayerData().user.exp, learned = PlayerData().character.at(0).exp;
    auto skip = [](int count) { return NewRequest<EventBattleSkipAPI>(1, 40001, count); };
    // Six skips are refused because there are only five tickets. The counts below show that the
    // refusal took neither tickets nor stamina.
    CHECK_FALSE(CallWithRawReply(game, skip(6), ""));
    auto reply = Call(game, skip(3));
    REQUIRE(reply);
    CHECK(reply->skipResult.size() == 3);
    // Three skips take 3 of 5 tickets and 3 x 10 of 100 stamina. They bring the player 3 x 50 =
    // 150 experience and the character 3 x 200 = 600.
    CHECK(SystemUtility::GetItemNum(skipTicket) == 2);
    CHECK(SystemUtility::GetItemNum(eventStamina) == 70);
    CHECK(PlayerData().user.exp == exp + 150);
    // The game has to work out the new rank from the total experience, which is why
    // PlayerRankMaster is loaded above.
    CHECK(PlayerData().user.rank == MasterDataAccessor::instance()->GetRankMasterFromExp(exp + 150)->rank);
    CHECK(PlayerData().character[0].exp == learned + 600);
    CHECK(PlayerData().currency == player.info.currency);
    CHECK(SystemUtility::GetItemNum(points) == player.Count(points));

    CheckMalformedReplies(game, ToJson(*reply), [&] { return skip(1); }, EventBattleState, [] {});

    // A reply without experience leaves the player's rank as it is.
    PlayerData().user.rank = 77;
    // The reply holds one skipped battle without rewards. Rank 77 was set only in the game's data,
    // so a rank recalculated from the experience would replace it.
    CallWithReply(game, skip(1), {.skipResult = {{}}});
    CHECK(PlayerData().user.rank == 77);
}

TEST_CASE("after an event ends, the player can finish a running battle but can't start or skip battles") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ItemMaster", "BattleEventQuestMaster"});
    REQUIRE(EventInfo(game));
    REQUIRE(Call(game, NewRequest<EventBattleStartBattleAPI>(1, 40001)));
    player.field.stagePoints[40001] = 700;
    player.Give(int(ItemType::EventMarathonSkipTicket), skipTicket, 1);
    // Move the clock to a time after the event's end.
    constexpr int64_t two_weeks = int64_t(14) * 24 * 60 * 60 * 1000;
    // The battle was started before this jump. Stage points and a ticket are in place too, so the
    // end of the event is what makes the skip fail.
    game.server.api.clockOffset = two_weeks;
    CHECK(Call(game, NewRequest<EventBattleEndBattleAPI>(1, 40001, std::vector<int>{501})));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<EventBattleStartBattleAPI>(1, 40001), ""));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<EventBattleSkipAPI>(1, 40001, 1), ""));
    CHECK(player.Count(skipTicket) == 1);
}

TEST_CASE("event stamina can be refilled for gems") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ItemMaster"});
    auto recover = [] { return NewRequest<EventBattleRecoverAPI>(1); };
    REQUIRE(EventInfo(game));
    // No stamina has been used yet, so there is nothing to refill.
    CHECK_FALSE(CallWithRawReply(game, recover(), ""));
    player.Take(int(ItemType::QuestConsump), eventStamina, 70);
    player.info.stone = {.paidStone = 100, .freeStone = 20};
    Refresh(game);
    auto reply = Call(game, recover());
    REQUIRE(reply);
    // A refill costs 50 gems, free ones first: 20 free and 30 paid, which leaves 70. It adds 50
    // stamina to the remaining 30.
    CHECK(PlayerData().free_stone == 0);
    CHECK(PlayerData().paid_stone == 70);
    CHECK(SystemUtility::GetItemNum(eventStamina) == 80);
    CheckMalformedReplies(game, ToJson(*reply), recover, EventBattleState, [] {});
}
