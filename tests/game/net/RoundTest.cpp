#include "engine/core/Text.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/EventBattleAPI.h"
#include "game/net/api/GachaAPI.h"
#include "game/net/api/MissionAPI.h"
#include "localserver/Missions.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;
using localserver::MissionCondition;

namespace {

constexpr int firstStage = 40001, lastStage = 40003;
// Missions of the festival event: win any stage once, and win the last stage.
constexpr int winOnce = 100301, winLast = 100303;

// A row of master data that is valid during a part of the six-week cycle in which events are repeated.
struct Passing {
    std::string name;
    DateTime opens, closes;
};

std::vector<Passing> PassingRows(const std::string& table) {
    const DateTime begin(2001, 1, 1), end = begin.AddDays(42);
    std::vector<Passing> rows;
    for (const std::string& row : Split(MasterFile(table), '\n')) {
        const auto cells = Split(row, ',');
        std::vector<DateTime> dates;
        for (const std::string& cell : cells)
            if (DateTime date; cell.starts_with("2001-") && ReadText(cell, date)) dates.push_back(date);
        if (dates.empty()) continue;
        CAPTURE(row);
        CHECK(std::ranges::is_sorted(dates));
        CHECK((begin <= dates.front() && dates.back() < end));
        rows.push_back({fmt::format("{} {}", table, cells.at(0)), dates.at(0), dates.at(1)});
    }
    return rows;
}

// A game with a new player, for tests of the events that repeat every six weeks.
struct RoundPlayer {
    Game game;
    localserver::PlayerAccount& player = NewPlayer(game);
    const DateTime began = game.server.FirstDayOfRound();

    // Sets the clock to a day of the current six-week cycle of events. Day 1 is the first day.
    void ItIs(int day) { GoToTime(game, FromJapanTime(began.AddDays(day - 1).AddSeconds(20 * 60 * 60))); }
    // Logs in. Returns each login bonus as `id:days`, with the number of days on which the player has
    // received it.
    std::string LogIn() {
        std::string days;
        for (const LoginBonusData& bonus : Call(game, NewRequest<LoginBonusAPI>())->loginBonusRewardList)
            days += fmt::format("{}:{} ", bonus.loginBonusId, bonus.loginDays);
        return days;
    }
    int UseCode(const char* code) {
        const auto api = NewRequest<SerialCodeAPI>();
        api->SetRequestParamData(code);
        return Call(game, api)->statusCode;
    }
    bool WinStage(int stage) {
        return Call(game, NewRequest<EventBattleStartBattleAPI>(1, stage)) &&
               Call(game, NewRequest<EventBattleEndBattleAPI>(1, stage, std::vector<int>(40, 501)));
    }
    int BestPoints() {
        return Call(game, NewRequest<EventBattleGetInfoAPI>(1))->battleQuestList.at(0).maxEvaluation;
    }
    size_t Presents() { return size_t(Call(game, NewRequest<BadgeAPI>())->present); }
};

}

TEST_CASE("on each day of the six-week cycle some events are open, but never all of them") {
    std::vector<Passing> all;
    for (const char* table : {"EventQuestScheduleMaster", "DailyQuestGroupMaster", "DailyQuestCampaignMaster",
                              "BillingShopItemMaster", "LoginBonusMaster"})
        std::ranges::move(PassingRows(table), std::back_inserter(all));
    for (const char* table :
         {"BannerMaster", "ChallengeGroupMaster", "GachaMaster", "SerialCodeMaster", "ShopItemMaster"})
        CHECK_FALSE(PassingRows(table).empty());
    // Leave out the union event, which is open for more than 40 days. With this event, `count` would be above
    // 0 on nearly every day, even if no other event was open.
    std::erase_if(all, [](const Passing& row) { return row.opens.AddDays(40) < row.closes; });
    const auto page = ReadFile(ContentFolder() / "site/info/update/index.html");
    for (int day = 0; day < 42; ++day) {
        const DateTime noon = DateTime(2001, 1, 1, 12).AddDays(day);
        std::string runs;
        size_t count = 0;
        for (const Passing& row : all)
            if (IsWithin(row.opens, row.closes, noon)) {
                runs += row.name + ", ";
                ++count;
            }
        CAPTURE(day);
        CAPTURE(runs);
        CHECK(count > 0);
        CHECK(count < all.size() - 2);
        // The news page must show dates in Japan's time in place of all placeholders.
        const localserver::Calendar calendar;
        const auto news =
            localserver::RenderNewsPage(page, ContentFolder() / "master", calendar,
                                        calendar.FirstDayOfRound().AddDays(day).AddSeconds(12 * 60 * 60));
        CHECK(news.find("日本時間") != news.npos);
        CHECK(news.find('{') == news.npos);
        CHECK(news.find("<section") == news.npos);
    }
}

TEST_CASE("an event's missions make progress until their own period ends, also after the event") {
    RoundPlayer life;
    // Enemies in the port, and the event's mission to defeat 20 of them.
    constexpr int place = 2001, beat_enemies = 100601;
    // The event is open until day 15, and its missions until day 19.
    for (const auto& [day, is_open] : {std::pair(14, true), {17, true}, {20, false}}) {
        CAPTURE(day);
        life.ItIs(day);
        const auto before = MissionProgress(life.player, beat_enemies);
        REQUIRE(Call(life.game, NewRequest<BattleEndAPI>(place)));
        CHECK((MissionProgress(life.player, beat_enemies) > before) == is_open);
    }
}

TEST_CASE("a player's progress in events lasts for one six-week cycle, and then starts anew") {
    RoundPlayer life;
    auto& game = life.game;
    auto& player = life.player;
    // On this day the festival event is open.
    life.ItIs(20);
    CHECK(life.LogIn() == "1:1 2:1 ");
    REQUIRE(Call(game, NewRequest<MissionListAPI>(0)));
    CHECK(life.WinStage(firstStage));
    ApiResponseStructBase later{.timestamp = game.server.Now()};
    Achieve(game.server, player, later, MissionCondition::EventQuest, 1, lastStage);
    CHECK(Call(game, NewRequest<GachaDrawAPI>(RequestGachaDrawData{.gachaId = 4, .count = 10}))->tradePoint ==
          10);
    CHECK(life.UseCode("GREATB") == 0);
    CHECK(life.UseCode("GREATB") == 12003);
    life.ItIs(21);
    CHECK(life.LogIn() == "1:2 2:2 ");
    const size_t presents = life.Presents();

    // The festival event has closed, but its rewards can still be collected. Login bonus 4 has begun.
    life.ItIs(32);
    CHECK(life.LogIn() == "1:3 4:1 ");
    CHECK_FALSE(CallWithRawReply(game, NewRequest<EventBattleStartBattleAPI>(1, firstStage), ""));
    CHECK(Call(game, NewRequest<MissionGetAPI>(std::vector<int>{winOnce})));
    CHECK(life.BestPoints() > 0);

    // On day 43, the next six-week cycle begins. The remaining trade points of the gacha become medals, and
    // mission rewards that weren't collected arrive as presents.
    life.ItIs(43);
    const auto gachas = Call(game, NewRequest<GachaListAPI>());
    REQUIRE(gachas->convertedMedalList.size() == 1);
    CHECK(gachas->convertedMedalList[0].convertedMedal == 10);
    CHECK(player.Count(GameDefine::ITEM_MEDAL) == 10);
    const auto missions = Call(game, NewRequest<MissionListAPI>(0));
    CHECK(std::ranges::count(missions->expiredList, winLast, &ExpiredItem::challengeId) == 1);
    CHECK(life.Presents() > presents);

    // The first presents have expired by now.
    life.ItIs(42 + 13);
    CHECK(life.Presents() < presents);

    // The festival is open again. The returning player also gets the comeback bonus, whose id is 3.
    life.ItIs(42 + 20);
    CHECK(life.LogIn() == "1:4 2:1 3:1 ");
    CHECK(life.BestPoints() == 0);
    CHECK(life.UseCode("GREATB") == 0);
    CHECK(life.WinStage(firstStage));
    CHECK(Call(game, NewRequest<MissionGetAPI>(std::vector<int>{winOnce})));
    life.ItIs(42 + 21);
    CHECK(life.LogIn() == "1:5 2:2 3:2 ");
}
