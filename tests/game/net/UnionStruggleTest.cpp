/*
 * Tests the union contests, in which players join a union, fight for points and receive daily and
 * final rewards. UnionInfo is the central request: it returns the contest's state, and the first
 * one after a day or a contest has ended also brings the rewards. A player has to join a union
 * before the battles, and a battle's end needs an open battle in the account. Many tests write to
 * unionSeason or move the server's clock to reach such a moment, and then ask for the info twice
 * to see that a reward comes only once.
 */
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/master/StruggleTables.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "localserver/MasterFiles.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// The item that players earn in the contest has the same id, so player.Count(event) returns how
// many of it the player owns.
constexpr int event = 4000003;
// In a union contest, each union stands for a theme. The test's players join the union of this theme, which
// takes part in the contest on a new server's first day.
constexpr int theme = 4;

// Joins the values that buying stamina can change into one text. In "9 0 2 0 170", the last two
// numbers are the free and the paid gems.
std::string UnionState() {
    auto& season = PlayerData().union_struggle_data;
    return fmt::format("{} {} {} {} {}", season.stamina, season.addStamina, season.staminaRecoverCount,
                       PlayerData().free_stone, PlayerData().paid_stone);
}

// The tests keep the returned pointer and compare it with later replies, so a reply must stay
// valid after further requests.
const ResponseUnionStruggleGetInfo* UnionInfo(Game& game) {
    auto info = Call(game, NewRequest<UnionStruggleGetInfoAPI>(event));
    REQUIRE(info);
    return info;
}

// Creates a player who has joined a union.
localserver::PlayerAccount& Join(Game& game) {
    UseMasterContent({"ItemMaster"});
    auto& player = NewPlayer(game);
    UnionInfo(game);
    REQUIRE(Call(game, NewRequest<UnionStruggleTeamSelectAPI>(theme)));
    return player;
}

// The theme has to be in the list, because the result of the search is used directly.
int64_t PointsOfTheme(const ResponseUnionStruggleGetInfo& info, int id = theme) {
    return std::ranges::find(info.themaPointList, id, &ThemaPoint::themaId)->point;
}

}

TEST_CASE("after joining a union, a player fights the other unions for points") {
    Game game;
    UseMasterContent({"ItemMaster"});
    auto& player = NewPlayer(game);
    auto before = UnionInfo(game);
    CHECK(before->themaGroupId == 2);
    // A theme of 0 means that the player hasn't joined a union.
    CHECK(before->themaId == 0);
    CHECK_FALSE(before->tutorialView);
    CHECK(before->stamina == 15);
    // Theme 1 doesn't take part in this contest. Theme 5 does, but the player has already joined
    // theme 4 when asking for it, and the choice is final.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<UnionStruggleTeamSelectAPI>(1), ""));
    REQUIRE(Call(game, NewRequest<UnionStruggleTeamSelectAPI>(theme)));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<UnionStruggleTeamSelectAPI>(theme + 1), ""));

    auto joined = UnionInfo(game);
    CHECK(joined->themaId == theme);
    CHECK(joined->tutorialView);
    REQUIRE(joined->opponentList.size() == 4);
    CHECK(joined->teamMemberList.size() == 3);
    CHECK(joined->partyDataList.at(0).detailList.at(0).slotEquipInsIdList.size() == 7);

    // The client collects the choices for the battle here before it sends them. The start request
    // reads the theme, the party, the opponent and the strength from this object, so they must be
    // set first.
    UnionStruggleParameter& choice = PlayerData().union_struggle_data;
    choice.SetThemeId(theme);
    choice.SetPlayerParty(joined->partyDataList[0]);
    choice.SetOpponentInfo(joined->opponentList[1]);
    choice.SetStrength(3);
    CHECK(choice.opponentInfo.partyInsData.detailList.size() == 3);
    auto start = Call(game, NewRequest<UnionStruggleStartBattleAPI>(choice));
    REQUIRE(start);
    CHECK(start->stamina == 14);
    CHECK(choice.stamina == 14);
    CHECK(UnionInfo(game)->inBattle);

    int item = player.Count(event);
    // The two entries add up to 1200, the total that the request also carries. The server stores
    // this total in scores[3] and the 500 of the first entry in scores[4].
    std::vector<BattleDamageDealtSp> damage = {{3001, 500}, {1001, 700}};
    auto end = Call(game, NewRequest<UnionStruggleEndBattleAPI>(theme, 1, 5, damage, 1200, 60));
    REQUIRE(end);
    REQUIRE(end->reward.addItemList.size() == 1);
    CHECK(end->reward.addItemList[0].itemNum == 300);
    CHECK(player.Count(event) == item + 300);
    auto after = UnionInfo(game);
    CHECK_FALSE(after->inBattle);
    // The win is worth 300 in three places: as the player's points, as points of the union and as
    // items.
    CHECK(after->battlePoint == 300);
    CHECK(PointsOfTheme(*after) == PointsOfTheme(*joined) + 300);
    CHECK(after->opponentList[1].destroy);
    CHECK_FALSE(after->opponentList[0].destroy);
    CHECK(player.unionSeason.scores[3] == 1200);
    CHECK(player.unionSeason.scores[4] == 500);

    // Pretend that the player won points yesterday, and has beaten all opponents. The player must now get two
    // rewards.
    player.unionSeason.day -= 1;
    player.unionSeason.hasBeatenAll = true;
    auto nextDay = UnionInfo(game);
    CHECK(nextDay->oneDayRewardThemaId == theme);
    REQUIRE(nextDay->oneDayReward.addItemList.size() == 2);
    CHECK(nextDay->oneDayReward.addItemList[0].itemNum == 300);
    CHECK(nextDay->beforeThemaPoint == PointsOfTheme(*joined));
    CHECK(nextDay->stamina == 15);
    CHECK_FALSE(nextDay->opponentList[1].destroy);
    CHECK(UnionInfo(game)->oneDayReward.addItemList.empty());
}

TEST_CASE("an interrupted union battle is reported as lost") {
    Game game;
    auto& player = Join(game);
    // An opponent in the account means that a battle is open, as if the game had been closed
    // during it.
    player.unionSeason.opponentId = 1;
    auto lost = NewRequest<UnionStruggleEndBattleAPI>();
    lost->SetLoseRequestParam(theme);
    const RequestUnionStruggleEndBattle& request = lost->requestParam();
    CHECK(request.result == 2);
    CHECK(request.damageDealtSpList.empty());
    CHECK_FALSE(request.nonce.empty());
    REQUIRE(Call(game, lost));
    CHECK(player.unionSeason.beaten.empty());
    // A lost battle still earns 10 points, which go to scores[2]. The opponent must not count as
    // beaten.
    CHECK(player.unionSeason.scores[2] == 10);
}

TEST_CASE("when a union contest ends, the members of the winning union receive a title") {
    Game game;
    auto& player = Join(game);
    // The stored contest is group 1, but group 2 is running, so the server has to close the old
    // one. The huge score makes sure that the player's union has won it.
    player.unionSeason = {.themaGroupId = 1, .themaId = 1, .scores = {{2, 1000000}}};
    auto info = UnionInfo(game);
    CHECK(info->themaReward.userThemaId == 1);
    CHECK(info->themaReward.winThemaId == 1);
    REQUIRE(info->themaReward.reward.addItemList.size() == 1);
    CHECK(info->themaReward.reward.addItemList[0].itemId == 17000008);
    // The union belonged to the old contest, so the player has to choose again.
    CHECK(info->themaId == 0);
    CHECK(UnionInfo(game)->themaReward.winThemaId == 0);
}

TEST_CASE("the final day of a union contest gives daily rewards, but the following day gives none") {
    constexpr int64_t hour = 60 * 60 * 1000;
    Game game;
    auto& player = Join(game);
    const auto* period = game.server.Find<&UnionStruggleThemaPeriodMasterData::themaGroupId>(
        "UnionStruggleThemaPeriodMaster", 2);
    const int64_t closes = ReadEpoch(period->closeDate);
    // One hour before the end still lies on the last day of the contest, so the account looks as
    // if the player was last there on that day.
    player.unionSeason.day = localserver::DayOf(closes - hour);
    // One hour after the end, the last day is paid with two rewards. After 25 hours another day
    // has passed, but it had no contest and so gives nothing.
    for (const auto& [hours, rewards] : {std::pair(1, 2), {25, 0}}) {
        CAPTURE(hours);
        // The offset is computed anew from the real time, so the server's clock shows the end of
        // the contest plus 1 or 25 hours, however long the test has run.
        game.server.api.clockOffset = closes + hours * hour - localserver::NowMilliseconds();
        CHECK(UnionInfo(game)->oneDayReward.addItemList.size() == size_t(rewards));
    }
}

TEST_CASE("daily and contest rewards use the ranking at the end of the period, and ignore later points") {
    constexpr int64_t minute = 60 * 1000, day = 24 * 60 * minute;
    Game game;
    Join(game);
    const auto* period = game.server.Find<&UnionStruggleThemaPeriodMasterData::themaGroupId>(
        "UnionStruggleThemaPeriodMaster", 2);
    const int64_t closes = ReadEpoch(period->closeDate);
    // The simulated members of this union earn the fewest points each day. So the union would lose its lead
    // if points from the next day counted.
    constexpr int slowest = theme + 1;
    auto& players = game.server.accounts.All();
    players.front().unionSeason.themaId = slowest;
    // Add a second player to this union, and one player to each of the two other unions.
    for (int other : {slowest, theme, theme - 1}) {
        players.push_back(players.front());
        players.back().playerId += int64_t(players.size());
        players.back().sessionToken = std::to_string(other);
        players.back().unionSeason.themaId = other;
    }
    // The references are taken after all accounts have been added, so that the growing list can't
    // affect them.
    auto &own = players.at(0), &comrade = players.at(1);
    // The first end is that of an ordinary day, three days before the contest closes. The second
    // one is the end of the contest itself, where a winner must also be named.
    for (const int64_t end : {closes - 3 * day, closes}) {
        const bool is_last = end == closes;
        CAPTURE(is_last);
        game.server.api.clockOffset = end - 6 * minute - localserver::NowMilliseconds();
        UnionInfo(game);
        // The player and `comrade` share the first place in each ranking of their union. Their union leads
        // the contest by one point.
        for (size_t i = 1; i < players.size(); ++i)
            players[i].unionSeason.scores.clear();
        for (const BonusRankingInfo& ranking : UnionInfo(game)->bonusRankingList)
            own.unionSeason.scores[ranking.type] = ranking.topScore + 1;
        // The copy gives both players equal scores in each ranking, so a single later point of
        // `comrade` would push the player from the first place.
        comrade.unionSeason = own.unionSeason;
        const auto* info = UnionInfo(game);
        for (size_t i = 2; i < players.size(); ++i) {
            auto& season = players[i].unionSeason;
            // Fills each other union up to one point below the leader. If the leader has 5000
            // points and the other 4200, the score is 799 and the sum 4999.
            season.scores[2] = PointsOfTheme(*info, slowest) - 1 - PointsOfTheme(*info, season.themaId);
        }

        // The clock goes from 6 minutes before the end to 6 minutes after it.
        game.server.api.clockOffset += 12 * minute;
        // `comrade` now wins a battle before the player asks for the rewards. These points belong
        // to the next period and must not change the finished ranking. The second swap makes the
        // client act for the player again.
        std::swap(own.sessionToken, comrade.sessionToken);
        comrade.unionSeason.opponentId = 1;
        comrade.unionSeason.strength = 3;
        const std::vector<BattleDamageDealtSp> damage = {{3001, 500}};
        REQUIRE(Call(game, NewRequest<UnionStruggleEndBattleAPI>(slowest, 1, 5, damage, 1200, 60)));
        std::swap(own.sessionToken, comrade.sessionToken);
        const auto* next = UnionInfo(game);
        constexpr int for_being_there = 1000, for_a_first_place = 1000;
        // Shared first places count in full: 1000 + 4 * 1000 = 5000.
        CHECK(next->oneDayReward.addItemList.at(1).itemNum == for_being_there + 4 * for_a_first_place);
        CHECK(next->themaReward.winThemaId == (is_last ? slowest : 0));
    }
}

TEST_CASE("a player who missed the end of a union contest gets the result during the next contest") {
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    const int64_t now = localserver::NowMilliseconds();
    // Group 3 differs from the current contest. Group 2 is the same as the current one, so there
    // only the stored opening and closing times show that the player's contest is an earlier one.
    for (const auto& [group, own] : {std::pair(3, 6), {2, theme}}) {
        CAPTURE(group);
        Game game;
        auto& player = Join(game);
        player.unionSeason = {.themaGroupId = group,
                              .themaId = own,
                              .opens = now - 30 * day,
                              .closes = now - 18 * day,
                              .scores = {{2, 1000000}}};
        const auto info = UnionInfo(game);
        CHECK(info->themaReward.winThemaId == own);
        CHECK(info->themaGroupId == 2);
        CHECK(info->themaId == 0);
        // Theme 6 isn't in the new contest and has to be added for the result, while theme 4 is in
        // both. In both cases it must be listed once.
        CHECK(std::ranges::count(info->themaPointList, own, &ThemaPoint::themaId) == 1);
        // The result shows the points at the end of the previous contest. They don't count in the new one.
        CHECK(std::ranges::find(info->themaPointList, own, &ThemaPoint::themaId)->point >= 1000000);
        CHECK(PointsOfTheme(*UnionInfo(game)) < 1000000);
    }
}

TEST_CASE("the local server's union contests repeat in the same order every six weeks") {
    const auto table = engine::ContentFolder() / "master/UnionStruggleThemaPeriodMaster.csv";
    const DateTime today = JapanTime(localserver::NowMilliseconds()).Date();
    // `age` is the number of days since the server's first day, and `group` the contest that runs then.
    for (const auto& [age, group] : {std::pair(0, 2), {8, 2}, {11, 3}, {22, 3}, {25, 1}, {42, 2}, {400, 3}}) {
        CAPTURE(age);
        SetMasterRows("UnionStruggleThemaPeriodMaster",
                      localserver::ReadTable(table, {.firstStart = today.AddDays(-age)}));
        // The tables are created after the rows have been replaced, so that they use the shifted
        // dates.
        const StruggleTables tables;
        const auto contest = tables.GetUnionStruggleThemaPeriodMasterData(group);
        // The opening day belongs to the contest, and the closing date must lie after today.
        CHECK(*ReadDate(contest->openDate) <= today);
        CHECK(today < *ReadDate(contest->closeDate));
    }
}

TEST_CASE("the server stores the player's changes to a union team") {
    Game game;
    auto& player = Join(game);
    player.Give(int(ItemType::Equip), 102001, 1);
    int style = player.info.styleList[0].styleId;
    using Slots = std::vector<StyleEquipData>;
    REQUIRE(Call(game, NewRequest<UnionStruggleChangeTeamMemberAPI>(event, 2,
                                                                    std::vector<TeamIndexData>{{3, style}})));
    REQUIRE(Call(game, NewRequest<UnionStruggleChangeFormationAPI>(event, 2, 23000002)));
    // Slots count from 1, so slot 5 is the fifth value in the list that is checked below. For the
    // same reason, slot 0 must be refused.
    REQUIRE(Call(game, NewRequest<UnionStruggleChangeEquipmentAPI>(event, 2, style, Slots{{5, 1}})));
    REQUIRE(Call(game, NewRequest<UnionStruggleChangeAbilityAPI>(event, 2, style, std::vector<int>{10018})));
    CHECK_FALSE(CallWithRawReply(
        game, NewRequest<UnionStruggleChangeEquipmentAPI>(event, 2, style, Slots{{0, 1}}), ""));
    auto info = UnionInfo(game);
    const PartyFormationData& team = info->partyDataList.at(2);
    CHECK(team.formationId == 23000002);
    CHECK(team.detailList.at(3).styleId == style);
    CHECK(team.detailList.at(3).slotEquipInsIdList == std::vector<int64_t>{0, 0, 0, 0, 1, 0, 0});
    CHECK(team.detailList.at(3).abilityIdList == std::vector<int>{10018});
}

TEST_CASE("union stamina can be bought with free gems and paid gems, up to a daily limit") {
    Game game;
    auto& player = Join(game);
    player.unionSeason.stamina = 1;
    // Eight units at 20 gems cost 160. The 30 free gems go first, and the other 130 are paid ones,
    // which leaves 170.
    player.info.stone = {.paidStone = 300, .freeStone = 30};
    auto recover = [] { return NewRequest<UnionStruggleRecoverStaminaAPI>(theme, 8); };
    auto reply = Call(game, recover());
    REQUIRE(reply);
    CHECK(UnionState() == "9 0 2 0 170");
    // Three more units would give 12, which is below the full stamina of 15. So it is the daily
    // limit that refuses them.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<UnionStruggleRecoverStaminaAPI>(theme, 3), ""));
    CHECK(UnionState() == "9 0 2 0 170");
    CheckMalformedReplies(game, ToJson(*reply), recover, UnionState, [] {});

    UnionInfo(game);
    auto info = [] { return NewRequest<UnionStruggleGetInfoAPI>(event); };
    // This is a copy, so the lists can be cut to one element each. The reply stays small but still
    // contains each kind of nested data for the malformed versions.
    auto shown = *UnionInfo(game);
    shown.opponentList.resize(1);
    shown.opponentList[0].partyInsData.detailList.resize(1);
    shown.partyDataList.resize(1);
    shown.partyDataList[0].detailList.resize(1);
    CheckMalformedReplies(game, ToJson(shown), info, UnionState, [] {});
}
