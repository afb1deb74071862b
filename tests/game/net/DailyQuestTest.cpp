/*
 * Runs daily quest requests against a local server and compares the replies with two records: the
 * game's own copy in PlayerData() and the server's account behind player. Edits made directly to
 * the account reach the game's copy only with a reply, so the tests call Refresh before they read
 * it. Each test has its own Game, and moves the server clock or the stored quest day to cross a
 * daily reset.
 */
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/platform/GameDefine.h"
#include "game/ui/TipsType.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// Each entry ends in a space, such as "1:3 ". The checks use starts_with, so group 1 must come
// first in the list, and the space keeps "1:3 " from matching 30 tries.
std::string Tries() {
    std::string text;
    for (auto& group : PlayerData().daily_quest)
        text += fmt::format("{}:{} ", group.daily_quest_group_id, group.remaining_num);
    return text;
}

}

TEST_CASE("the player can play or skip a daily quest, and can buy more tries for the same day") {
    Game game;
    auto& player = NewPlayer(game);
    player.Give(int(ItemType::QuestSkipTicket), GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, 5);
    auto skip = [](int count) { return NewRequest<SkipDailyQuestAPI>(30001, 1, count); };
    // Holding tickets isn't enough: the player hasn't won this quest yet. The same kind of request
    // succeeds below, after the win.
    CHECK_FALSE(CallWithRawReply(game, skip(1), ""));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<StartDailyQuestAPI>(30002, 0), ""));

    auto start = Call(game, NewRequest<StartDailyQuestAPI>(30001, 0));
    REQUIRE(start);
    REQUIRE(start->currentQuestDatas.size() == 1);
    auto own = std::ranges::find(start->enemyDatas, 3102, &EnemyDataAPI::generateId);
    REQUIRE(own != start->enemyDatas.end());
    auto battle = Call(game, NewRequest<BattleEndAPI>(3102));
    REQUIRE(battle);
    CHECK_FALSE(battle->reward.addItemList.empty());
    CHECK(battle->onceFieldGenerateIdDataList.empty());
    // After a restart the player may have to win the same battle again, but gets its reward only once.
    CHECK(Call(game, NewRequest<BattleEndAPI>(3102))->reward.addItemList.empty());
    // Starting another quest doesn't make the reward for this battle available again.
    REQUIRE(Call(game, NewRequest<StartSubQuestAPI>(20001)));
    CHECK(Call(game, NewRequest<BattleEndAPI>(3102))->reward.addItemList.empty());
    REQUIRE(Call(game, NewRequest<QuestRetireAPI>(20001, int(QuestTypes::Sub))));
    auto end = NewRequest<EndDailyQuestAPI>(1, 30, 500, std::vector<SkillUseStatus>{});
    auto reply = Call(game, end);
    REQUIRE(reply);
    CHECK(reply->currentQuestDatas.empty());
    CHECK(reply->firstReward.addItemList.at(0).itemNum == 10);
    CHECK(reply->questReward.addItemList.size() == 4);

    // Three tries minus the win above leave two, so a request for three skips is refused as a
    // whole and takes no tickets. Skipping two then leaves 5 - 2 = 3 tickets.
    CHECK_FALSE(CallWithRawReply(game, skip(3), ""));
    auto skipped = Call(game, skip(2));
    REQUIRE(skipped);
    CHECK(skipped->skipLimit == 0);
    CHECK(skipped->skipRewardList.size() == 2);
    CHECK(player.Count(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET) == 3);
    CHECK_FALSE(CallWithRawReply(game, NewRequest<StartDailyQuestAPI>(30001, 0), ""));

    player.info.stone = {.paidStone = 200, .freeStone = 30};
    Refresh(game);
    CHECK(Tries().starts_with("1:0 "));
    // Two tries cost 100 gems below. At that rate four would cost 200 of the 230 gems, so the
    // refusal isn't for lack of gems.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<DailyQuestRecoverAPI>(1, 4), ""));
    CHECK(PlayerData().paid_stone == 200);
    auto bought = Call(game, NewRequest<DailyQuestRecoverAPI>(1, 2));
    REQUIRE(bought);
    CHECK(bought->tryCount == 2);
    // Free gems are spent first: the price of 100 takes all 30 free gems and 70 paid ones, which
    // leaves 200 - 70 = 130.
    CHECK(PlayerData().free_stone == 0);
    CHECK(PlayerData().paid_stone == 130);
    CHECK(Tries().starts_with("1:2 "));

    // The tries are reset each day. Pretend that the last tries were made yesterday.
    --player.field.questDay;
    Refresh(game);
    CHECK(Tries().starts_with("1:3 "));
}

TEST_CASE("a daily quest that is won after the tries were reset costs none of the new tries") {
    Game game;
    NewPlayer(game);
    // Midnight in Japan plus 36 hours is noon of the next day, so the clock moves forward whatever
    // the time is now.
    const DateTime noon = JapanTime(game.server.Now()).Date().AddHours(36);
    const auto is = [&](int minutes) { GoToTime(game, FromJapanTime(noon.AddSeconds(60 * minutes))); };
    const auto win = [&] {
        REQUIRE(Call(game, NewRequest<EndDailyQuestAPI>(1, 30, 500, std::vector<SkillUseStatus>{})));
        Refresh(game);
    };
    // The tries are reset at the first request after noon. This can be the one that ends the quest.
    for (const bool is_reset_before_end : {false, true}) {
        CAPTURE(is_reset_before_end);
        // The second round runs a day later, from 11:55 to 12:05, because it needs a reset of its
        // own. It begins with the two tries that the first round leaves.
        is(is_reset_before_end ? 24 * 60 - 5 : -5);
        REQUIRE(Call(game, NewRequest<StartDailyQuestAPI>(30001, 0)));
        is(is_reset_before_end ? 24 * 60 + 5 : 5);
        if (is_reset_before_end) Refresh(game);
        win();
        // The win is charged to the day on which the quest was started, so all three new tries
        // remain. The quest that is started after the reset then costs one.
        CHECK(Tries().starts_with("1:3 "));
        REQUIRE(Call(game, NewRequest<StartDailyQuestAPI>(30001, 0)));
        win();
        CHECK(Tries().starts_with("1:2 "));
    }
}

TEST_CASE("an abandoned daily quest brings no reward and can be played again") {
    Game game;
    auto& player = NewPlayer(game);
    REQUIRE(Call(game, NewRequest<StartDailyQuestAPI>(30001, 0)));
    auto retired = Call(game, NewRequest<QuestRetireAPI>(30001, int(QuestTypes::Daily)));
    REQUIRE(retired);
    CHECK(retired->currentQuestDatas.empty());
    CHECK_FALSE(
        CallWithRawReply(game, NewRequest<EndDailyQuestAPI>(1, 0, 0, std::vector<SkillUseStatus>{}), ""));
    // This counts tries used, not tries remaining, so zero means that the abandoned quest cost
    // nothing.
    CHECK(player.info.dailyQuestUserInfo.at(0).tryCntDay == 0);
    REQUIRE(Call(game, NewRequest<StartDailyQuestAPI>(30001, 0)));
}

TEST_CASE("daily quests become available in the course of the story, and only on their days of the week") {
    Game game;
    auto& player = NewPlayer(game);
    // Fetches the quest list anew at noon in Japan on the given day, so that changes made to the
    // account between two calls take effect.
    const auto offers = [&](DateTime day, int quest) {
        GoToTime(game, FromJapanTime(day.AddHours(12)));
        Refresh(game);
        return std::ranges::count(PlayerData().quest_status, quest, &QuestStatusParameter::questId) > 0;
    };
    constexpr int always = 30001, harder = 30002, on_thursdays = 30031, on_saturdays = 30011;
    const DateTime thursday(2030, 1, 3), saturday(2030, 1, 5);
    CHECK_FALSE(offers(thursday, always));
    player.Give(int(ItemType::TutorialFlag), int(TipsType::TutorialDailyQuestOpen), 1);
    CHECK(offers(thursday, always));
    CHECK(offers(thursday, on_thursdays));
    CHECK_FALSE(offers(thursday, harder));
    localserver::SetQuestStatus(player, always, QuestTypes::Daily, QuestStatusType::Clear);
    CHECK(offers(saturday, harder));
    CHECK(offers(saturday, on_saturdays));
    CHECK_FALSE(offers(saturday, on_thursdays));
}
