/*
 * Tests the team conflict, a monthly season in which players fight other teams for points and
 * grades. EnterSeason comes first in each test: it sets the clock to the middle of a month and
 * logs in, which creates the season in the account. Tests then write to the account's teamSeason
 * to reach a state quickly, send requests, and compare the replies with the client's data. A
 * season changes either because the clock moves on or because the stored season id is set back by
 * a year. The next login then pays the old season's rewards.
 */
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/platform/ItemHoldings.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

constexpr int conflictPoints = 24000001;
// The server's accounts store the season of May 2026 as 202605: the year times this number, plus the month.
constexpr int idsAYear = 100;

// Puts everything that a team conflict reply can change for the player into one text: stamina,
// points, grade, gems, currency and items. Two equal texts show that a refused or malformed reply
// has left nothing half applied.
std::string TeamState() {
    auto& season = PlayerData().team_conflict_data;
    std::string text =
        fmt::format("{} {} {} {} {} {} {}", season.staminat, season.addStaminat, season.point,
                    season.grade_id, PlayerData().free_stone, PlayerData().paid_stone, PlayerData().currency);
    for (auto& item : PlayerData().item)
        text += fmt::format(" {}x{}", item.item_id, item.count);
    return text;
}

// Takes the time in Japan, where the seasons begin and end, and converts it for the game's clock.
void ItIs(Game& game, DateTime japan) { GoToTime(game, FromJapanTime(japan)); }

// Returns a reference to the account that the server itself uses, so changes to it take effect
// with the next request.
localserver::PlayerAccount& EnterSeason(Game& game) {
    UseMasterContent({"ItemMaster", "TeamStruggleGradeMaster"});
    auto& player = NewPlayer(game);
    // The 10th of a month is in the middle of a season.
    const DateTime now = JapanTime(localserver::NowMilliseconds());
    // Only the day is fixed. The year and the month come from the real clock, so the tests can't
    // take season ids such as 202605 for granted.
    ItIs(game, {now.Year(), now.Month(), 10});
    REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
    return player;
}

}

TEST_CASE("requesting new opponents for the team conflict keeps one easy opponent and changes the others") {
    Game game;
    EnterSeason(game);
    // This is empty at first, so the first draw passes the comparison. Later draws must differ
    // from the one before.
    std::set<std::string> last;
    for (int draw = 0; draw < 4; ++draw) {
        std::set<std::string> names;
        for (const IoOpponentInfo& opponent :
             Call(game, NewRequest<TeamStruggleDrawOpponentAPI>())->opponentUserList)
            names.insert(opponent.userName);
        // A set drops duplicates, so three names also prove that no opponent was drawn twice. As
        // "みかん" must stay, at least one of the two others has to change.
        CHECK(names.size() == 3);
        CHECK(names.contains("みかん"));
        CHECK(names != last);
        last = names;
    }
}

TEST_CASE("a team battle costs stamina and earns points, a grade and rewards") {
    Game game;
    auto& player = EnterSeason(game);
    auto drawn = Call(game, NewRequest<TeamStruggleDrawOpponentAPI>());
    REQUIRE(drawn);
    REQUIRE(drawn->opponentUserList.size() == 3);
    // This refers to a part of the first reply, which must stay valid while the requests below are
    // made.
    const IoOpponentInfo& opponent = drawn->opponentUserList[2];
    REQUIRE(opponent.detailList.size() == 4);
    CHECK(opponent.detailList[0].style.exp > 0);
    CHECK(opponent.detailList[0].chara.characterId > 0);
    CHECK_FALSE(opponent.masteryBonusList.empty());
    CHECK(PlayerData().team_conflict_data.staminat == 5);

    // Neither an unknown opponent nor the second request may start a battle or use stamina. The
    // one valid start below then lowers it from 5 to 4.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<TeamStruggleStartBattleAPI>(0, "nobody"), ""));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<TeamStruggleStartBattleAPI>(1, opponent.playerId), ""));
    // With 950 points, a win of 100 leads to 1050, which lies in grade 2. The points are set only
    // in the account, so the client still shows 0 after the start and learns the total from the
    // end of the battle.
    player.teamSeason.point = 950;
    REQUIRE(Call(game, NewRequest<TeamStruggleStartBattleAPI>(0, opponent.playerId)));
    CHECK(PlayerData().team_conflict_data.staminat == 4);
    CHECK(PlayerData().team_conflict_data.point == 0);
    // If a battle has no result yet, the reply to the login contains the opponent of that battle, so that the
    // game can report a result.
    CHECK(Call(game, NewRequest<TeamStruggleLoginAPI>())->opponentUserId == opponent.playerId);

    REQUIRE(Call(game, NewRequest<TeamStruggleEndBattleAPI>(1)));
    CHECK(PlayerData().team_conflict_data.point == 1050);
    constexpr int beatOpponents = 100102;
    // A single win adds 4 to the mission, as many as the opponent's team has members.
    CHECK(MissionProgress(player, beatOpponents) == 4);
    CHECK(PlayerData().team_conflict_data.grade_id == 2);
    CHECK(SystemUtility::GetItemNum(conflictPoints) == 100);
    // The client has updated itself from the reply alone. A full refresh from the server must give
    // the same state, or the two sides have drifted apart.
    std::string earned = TeamState();
    Refresh(game);
    CHECK(TeamState() == earned);
    // The first result closed the battle, so a second one must not earn points again.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<TeamStruggleEndBattleAPI>(1), ""));

    auto ranking = Call(game, NewRequest<TeamStruggleGetRankingAPI>());
    REQUIRE(ranking);
    CHECK(ranking->battleCount == 1);
    // The list holds six computer-controlled rivals and the player. The ranking counts from 1, so
    // the player's own row is at ranking - 1.
    REQUIRE(ranking->rankingList.size() == 7);
    CHECK(ranking->rankingList[size_t(ranking->ranking) - 1].point == 1050);
    CHECK(std::ranges::is_sorted(ranking->rankingList, std::greater(), &IoTeamStruggleRankingInfo::point));
}

TEST_CASE("buying team stamina uses free gems before paid gems, and can't exceed the stamina limit") {
    Game game;
    auto& player = EnterSeason(game);
    // One unit costs 20 gems. The first purchase takes 20 of the 30 free gems. The second costs
    // 40: the last 10 free gems and 30 paid ones, which leaves 70. Stamina goes from 2 to 3 and
    // then to the limit of 5.
    player.teamSeason.stamina = 2;
    player.info.stone = {.paidStone = 100, .freeStone = 30};
    REQUIRE(Call(game, NewRequest<TeamStruggleRecoverStaminaAPI>(1)));
    CHECK(PlayerData().free_stone == 10);
    CHECK(PlayerData().paid_stone == 100);
    REQUIRE(Call(game, NewRequest<TeamStruggleRecoverStaminaAPI>(2)));
    CHECK(PlayerData().team_conflict_data.staminat == 5);
    CHECK(PlayerData().free_stone == 0);
    CHECK(PlayerData().paid_stone == 70);
    std::string before = TeamState();
    CHECK_FALSE(CallWithRawReply(game, NewRequest<TeamStruggleRecoverStaminaAPI>(1), ""));
    // A negative amount must be refused like one that exceeds the limit. Otherwise a purchase
    // could take stamina away or change the gems in the wrong direction.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<TeamStruggleRecoverStaminaAPI>(-5), ""));
    CHECK(TeamState() == before);
}

TEST_CASE("the server stores the player's changes to the team conflict's teams") {
    Game game;
    auto& player = EnterSeason(game);
    // The three pieces get the instance ids 1, 2 and 3 in this order, and the requests below refer
    // to them by these ids.
    for (int id : {102001, 102002, 102101})
        player.Give(int(ItemType::Equip), id, 1);
    int first = player.info.styleList[0].styleId, second = player.info.styleList[1].styleId;
    auto named = Call(game, NewRequest<TeamStruggleChangeTeamNameAPI>(1, "夜明け団"));
    REQUIRE(named);
    CHECK(named->teamName == "夜明け団");
    using Members = std::vector<TeamIndexData>;
    using Slots = std::vector<StyleEquipData>;
    // Each pair is a position and a style. Positions run from 0 to 4, so the first style goes to
    // the last place and the second style to the first.
    REQUIRE(Call(game, NewRequest<TeamStruggleChangeTeamMemberAPI>(1, Members{{4, first}, {0, second}})));
    REQUIRE(Call(game, NewRequest<TeamStruggleChangeTeamFormationAPI>(1, 23000003)));
    // Each pair is a slot, counted from 1, and an instance id. Slot 7 is the second memory slot,
    // which the check of memorySlot2EquipInsId below confirms.
    REQUIRE(Call(game, NewRequest<TeamStruggleChangeEquipmentAPI>(1, first, Slots{{1, 1}, {5, 2}, {7, 3}})));
    // The piece of equipment with the instance id 1 moves from the style `first` to slot 2 of `second`.
    REQUIRE(Call(game, NewRequest<TeamStruggleChangeEquipmentAPI>(1, second, Slots{{2, 1}}, Slots{})));
    REQUIRE(Call(game, NewRequest<TeamStruggleChangeAbilityAPI>(1, first, std::vector<int>{10018})));

    // These requests must fail: 77 isn't a style of the player, position 5 is past the last place,
    // and there is no piece with the instance id 99. The login below shows that the earlier
    // changes have survived them.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<TeamStruggleChangeTeamMemberAPI>(1, Members{{0, 77}}), ""));
    CHECK_FALSE(
        CallWithRawReply(game, NewRequest<TeamStruggleChangeTeamMemberAPI>(1, Members{{5, first}}), ""));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<TeamStruggleChangeTeamFormationAPI>(5, 23000001), ""));
    CHECK_FALSE(
        CallWithRawReply(game, NewRequest<TeamStruggleChangeEquipmentAPI>(1, first, Slots{{1, 99}}), ""));

    // The login returns the teams as the server has stored them, so the checks don't depend on
    // what the single replies claimed.
    auto entered = Call(game, NewRequest<TeamStruggleLoginAPI>());
    REQUIRE(entered);
    const IoTeamStruggleTeamData& team = entered->teamList.at(1);
    CHECK(team.name == "夜明け団");
    CHECK(team.formationId == 23000003);
    CHECK(team.detailList[0].styleId == second);
    CHECK(team.detailList[0].slot2EquipInsId == 1);
    CHECK(team.detailList[4].styleId == first);
    // Slot 1 is empty again because its piece moved to the other style. One piece can't be worn
    // twice in a team.
    CHECK(team.detailList[4].slot1EquipInsId == 0);
    CHECK(team.detailList[4].slot5EquipInsId == 2);
    CHECK(team.detailList[4].memorySlot2EquipInsId == 3);
    CHECK(team.detailList[4].abilityIdList == std::vector<int>{10018});
    Refresh(game);
    // The client must also keep a single entry for the team that uses piece 1, although two styles
    // have worn it.
    CHECK(GameDataAccessor::instance()->GetEquipParameter(1)->partyUseStatus ==
          std::vector<std::string>{"101"});
}

TEST_CASE("a character that is in a team twice is removed from the second position") {
    Game game;
    auto& player = EnterSeason(game);
    for (int style : {2001, 2002, 3001})
        player.Give(int(ItemType::Style), style, 1);
    // The account is changed directly, so the team gets a state that goes around the checks of the
    // change request. The login must then repair it.
    auto& members = player.teamSeason.teams.at(0).detailList;
    for (size_t i = 0; i < members.size(); ++i)
        members[i].styleId = std::array{2002, 0, 3001, 2001, 0}.at(i);
    std::vector<int> styles;
    for (const auto& member : Call(game, NewRequest<TeamStruggleLoginAPI>())->teamList.at(0).detailList)
        styles.push_back(member.styleId);
    // Styles 2002 and 2001 belong to the same character, so the later one is replaced by 0. Empty
    // places also hold 0 and don't count as duplicates of each other.
    CHECK(styles == std::vector{2002, 0, 3001, 0, 0});
}

TEST_CASE("after a team conflict season, the player receives the rewards for the player's grade") {
    Game game;
    auto& player = EnterSeason(game);
    const int season = player.teamSeason.seasonId;
    // The stored season is now the same month of the year before: 202605 becomes 202505. Fields
    // that aren't named here return to their defaults, so the teams have to be copied explicitly.
    player.teamSeason = {
        .seasonId = season - idsAYear, .point = 2500, .battleCount = 3, .teams = player.teamSeason.teams};
    auto entered = Call(game, NewRequest<TeamStruggleLoginAPI>());
    REQUIRE(entered);
    // The client gets only the month, so 202605 is sent as 5.
    CHECK(entered->seasonId == season % idsAYear);
    // Three battles are too few to keep the grade. So the player begins the new season in the next lower
    // grade, with 1500 points.
    CHECK(entered->point == 1500);
    CHECK(entered->seasonResult.ranking == 4);
    CHECK(entered->seasonResult.rewardList.size() == 3);
    // The rewards are part of the login's reply and must not wait among the presents as well. The
    // second login returns the ranking 0, so the result is paid and shown once.
    CHECK(player.rewards.presents.empty());
    CHECK(Call(game, NewRequest<TeamStruggleLoginAPI>())->seasonResult.ranking == 0);
}

TEST_CASE("a player who has fought enough in a season begins the next season in the same grade") {
    Game game;
    auto& player = EnterSeason(game);
    const int season = player.teamSeason.seasonId;
    const auto grade = [](int points) {
        return MasterDataAccessor::instance()->GetTeamStruggleGradeMasterData(points)->gradeId;
    };
    // The points in the table are the exact borders between grades, where a comparison that is off
    // by one would pick the neighbouring grade.
    for (const std::string& points : MasterColumn("TeamStruggleGradeMaster.gradePoint")) {
        CAPTURE(points);
        // With 25 battles the grade is kept, while the 3 battles in the test above are too few.
        player.teamSeason = {.seasonId = season - idsAYear, .point = std::stoi(points), .battleCount = 25};
        const auto entered = Call(game, NewRequest<TeamStruggleLoginAPI>());
        REQUIRE(entered);
        // Only the grades are compared, because the points themselves may change at the start of a
        // season.
        CHECK(grade(entered->point) == grade(std::stoi(points)));
    }
}

TEST_CASE("a player who has already started the new season still counts in the previous season's ranking") {
    Game game;
    // Only the id is kept, not the reference to the account, because Create adds another account
    // to the list.
    const int last = EnterSeason(game).teamSeason.seasonId - idsAYear;
    game.server.accounts.Create();
    auto& players = game.server.accounts.All();
    players.at(0).teamSeason = {.seasonId = last, .point = 2600, .battleCount = 3};
    players.at(1).teamSeason = {.seasonId = last, .point = 2500, .battleCount = 3};
    CHECK(Call(game, NewRequest<TeamStruggleLoginAPI>())->seasonResult.ranking == 4);
    // Log in as the other player.
    std::swap(players.at(0).sessionToken, players.at(1).sessionToken);
    // The first player's 2600 points must still count for the old season. Without them, the player
    // with 2500 points would be fourth.
    CHECK(Call(game, NewRequest<TeamStruggleLoginAPI>())->seasonResult.ranking == 5);
    // The new season's ranking has only the six computer-controlled rivals, because neither player has fought
    // yet.
    CHECK(Call(game, NewRequest<TeamStruggleGetRankingAPI>())->rankingList.size() == 6);
}

TEST_CASE(
    "a returning player gets a season's result only if the season has ended since the player's last visit") {
    struct Case {
        DateTime enters, returns;
        bool is_over;
    };
    Game game;
    EnterSeason(game);
    game.server.accounts.Create();
    game.server.accounts.Create();
    auto& players = game.server.accounts.All();
    const int first = JapanTime(game.server.Now()).Year();
    // In older accounts (`is_old`), season ids don't contain the year. The results must be the same.
    for (const bool is_old : {false, true})
        for (const auto& [enters, returns, is_over] : {Case{{first, 12, 10}, {first, 12, 20}, false},
                                                       {{first, 12, 10}, {first + 1, 1, 1, 3}, false},
                                                       {{first + 1, 1, 1, 3}, {first + 1, 1, 1, 5}, true},
                                                       {{first + 1, 1, 1, 5}, {first + 1, 1, 31, 23}, false},
                                                       {{first + 1, 1, 10}, {first + 1, 3, 10}, true},
                                                       {{first, 12, 10}, {first + 1, 12, 10}, true}}) {
            CAPTURE(is_old);
            CAPTURE(enters.Format());
            CAPTURE(returns.Format());
            // Clears what the case before has left in all accounts.
            for (auto& player : players)
                player.teamSeason = {};
            ItIs(game, enters);
            REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
            auto& season = players.at(0).teamSeason;
            season.point = 2500;
            season.battleCount = 30;
            // Two other players have more points. Both must count in this season's ranking, although one of
            // them has already entered the next season.
            players.at(1).teamSeason = {
                .seasonId = season.seasonId, .point = 2600, .battleCount = 3, .day = season.day};
            // After December comes January of the next year: 202612 + 100 - 11 = 202701. In other
            // months the id just grows by 1.
            const int next =
                season.seasonId % idsAYear == 12 ? season.seasonId + idsAYear - 11 : season.seasonId + 1;
            // This player has already moved on, so the old points are found only in `past`, under
            // the id of the old season.
            players.at(2).teamSeason = {
                .seasonId = next, .day = season.day + 31, .past = {{season.seasonId, 2700}}};
            if (is_old) {
                // The old form of 202612 is 12. The keys in `past` must be shortened together with
                // the season ids, or the points would belong to an unknown season.
                players.at(2).teamSeason.past = {{season.seasonId % idsAYear, 2700}};
                for (auto& player : players)
                    player.teamSeason.seasonId %= idsAYear;
            }
            ItIs(game, returns);
            const auto entered = Call(game, NewRequest<TeamStruggleLoginAPI>());
            REQUIRE(entered);
            CHECK(entered->seasonId <= 12);
            // Three rivals, the player with 2600 points and the one with 2700 are ahead, so 2500
            // points give place 6. While the season runs, the login reports no result, and the
            // ranking request below must return the same place.
            CHECK(entered->seasonResult.ranking == (is_over ? 6 : 0));
            CHECK(entered->seasonResult.rewardList.size() == (is_over ? 3 : 0));
            const auto ranking = Call(game, NewRequest<TeamStruggleGetRankingAPI>());
            CHECK(ranking->battleCount == (is_over ? 0 : 30));
            CHECK(ranking->ranking == (is_over ? 0 : 6));
        }
}

TEST_CASE("characters wear the same costumes in the team conflict as in the player's parties") {
    Game game;
    auto& player = EnterSeason(game);
    auto& member = player.info.partyList.at(0).detailList.at(0);
    // The costume is set in the party after the season has begun, so the next login has to take it
    // from there. Places with another style must stay without a costume.
    member.costumeList = {{.costumeId = 9001, .dress = true}};
    const auto entered = Call(game, NewRequest<TeamStruggleLoginAPI>());
    for (const auto& place : entered->teamList.at(0).detailList)
        CHECK(place.costumeList.size() == (place.styleId == member.styleId ? 1 : 0));
}

TEST_CASE(
    "after a malformed reply, the player's grade in the team conflict still matches the player's points") {
    Game game;
    auto& player = EnterSeason(game);
    // With an opponent set in the account, the server accepts a result without a start request.
    player.teamSeason.opponentId = "910000001";
    auto end = [] { return NewRequest<TeamStruggleEndBattleAPI>(1); };
    auto reply = Call(game, end());
    REQUIRE(reply);
    // A reply with changed points can still be accepted. The last function then checks that the
    // stored grade is the one that follows from those points.
    CheckMalformedReplies(game, ToJson(*reply), end, TeamState, [] {
        auto& season = PlayerData().team_conflict_data;
        CHECK(season.grade_id == season.UpdateGradeID());
    });
    // A stamina of 1 leaves room to buy more below the limit of 5.
    player.teamSeason.stamina = 1;
    auto recover = [] { return NewRequest<TeamStruggleRecoverStaminaAPI>(1); };
    auto recovered = Call(game, recover());
    REQUIRE(recovered);
    CheckMalformedReplies(game, ToJson(*recovered), recover, TeamState, [] {});
}
