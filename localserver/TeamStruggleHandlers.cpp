/*
 * Runs the seasons of the contest between teams. The login moves a player into the season that
 * began last, pays out the one before and fills the stamina once a day; the other handlers work on
 * the season that it stored in `player.teamSeason`. A battle takes two requests: the start costs
 * stamina and records the opponent, and the end needs that record to give points and rewards.
 * Opponents come from `Rivals`, and they share the ranking with the real players.
 */
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"
#include "localserver/Teams.h"

namespace localserver {
namespace {

using namespace solvane;

constexpr int opponentsADraw = 3;
// Limits the list sent to the client, not the player's own rank, which can be lower.
constexpr int topRanks = 100;
// Joins the year and the month in one number: 2026 * 100 + 12 is 202612. The remainder of a
// division by 100 is the table's id again, and an id below 100 has no year yet.
constexpr int idsAYear = 100;

// The values are those of `battleResult` in the client's request, so they must keep their numbers:
// 1, 2 and 3.
enum class Outcome { Won = 1, Lost, Draw };

// A place in the ranking, copied from an account. The points may come from the current season or
// from an earlier one, whichever was asked for.
struct Ranked {
    std::string name;
    int point = 0, styleId = 0;
    int64_t playerId = 0;
};

// The id by which accounts store a season. The table has the same ids every year, so the year is added.
int KeptId(const TeamStruggleMasterData& season) {
    // Without a readable start the year would be 0 and the id only the month. Rows found by
    // `SeasonAt` always have a readable start.
    const auto start = ReadDate(season.startDate);
    return (start ? start->Year() : 0) * idsAYear + season.seasonId;
}

// Adds the year to the season ids of older accounts. These ids are only the month in which the season began.
void AddYears(TeamSeason& season) {
    // An id of 0 means that the player has not entered a season, and ids from 100 on already have
    // their year. So it does no harm to call this at every login.
    if (season.seasonId == 0 || season.seasonId >= idsAYear) return;
    // `seasonId` is the month in which the season began, and `end` is the end of the player's last day in the
    // season. If `seasonId` is a later month than that of `end`, the season began in the year before.
    const DateTime end = JapanTime(BeginOfDay(season.day + 1));
    // For season 12 and an `end` in January 2027, 12 is later than 1, so the season began in 2026
    // and becomes 202612.
    const int year = season.seasonId > end.Month() ? end.Year() - 1 : end.Year();
    std::map<int, int> past;
    // A past season with a later month than the current one belongs to the year before. If the
    // current season is 2 in 2027, the past ids 12 and 1 become 202612 and 202701.
    for (const auto& [id, point] : season.past)
        past[(id > season.seasonId ? year - 1 : year) * idsAYear + id] = point;
    season.past = past;
    // This comes last, because the loop above compares months and needs the id without its year.
    season.seasonId += year * idsAYear;
}

// Returns all players who have fought in the season, the best first.
std::vector<Ranked> RankingOf(GameServer& server, int seasonId) {
    std::vector<Ranked> ranking;
    auto add = [&](const PlayerAccount& player, int point) {
        auto& user = player.info.userData;
        ranking.push_back({user.userName, point, user.favoriteStyleId, player.playerId});
    };
    // Rivals take part in any season that is asked for, with the points that they have now.
    for (const PlayerAccount& rival : Rivals(server))
        add(rival, rival.teamSeason.point);
    // Players who are still in the season are found by its id, and those who have moved on by
    // their entry in `past`. `Enter` removes the id of a new season from `past`, which keeps a
    // player from being listed twice.
    for (const PlayerAccount& player : server.accounts.All()) {
        const TeamSeason& season = player.teamSeason;
        const auto past = season.past.find(seasonId);
        if (season.seasonId == seasonId && season.battleCount > 0) add(player, season.point);
        if (past != season.past.end()) add(player, past->second);
    }
    // Players with equal points keep their order, so rivals stand before them. Equal points still
    // get different ranks: two entries with 300 points at the top are first and second.
    std::ranges::stable_sort(ranking, std::greater(), &Ranked::point);
    return ranking;
}

// The player's place in the ranking, beginning with 1; 0 for a player who has not fought.
int64_t RankOf(const std::vector<Ranked>& ranking, int64_t playerId) {
    auto found = std::ranges::find(ranking, playerId, &Ranked::playerId);
    return found == ranking.end() ? 0 : found - ranking.begin() + 1;
}

// The last row that the points reach wins, so the table has to be sorted by `gradePoint`. With
// grades at 0, 500 and 1000, 700 points give the second. The result is 0 if no grade is reached.
int GradeOf(GameServer& server, int point) {
    int reached = 0;
    for (auto& grade : server.Rows<TeamStruggleGradeMasterData>("TeamStruggleGradeMaster"))
        if (grade.gradePoint <= point) reached = grade.gradeId;
    return reached;
}

// Gives the reward for the season's points. Returns the player's result.
IoTeamStruggleResult EndSeason(GameServer& server, PlayerAccount& player) {
    // Reads the season that is ending from the account, so it must run before `Enter` replaces it.
    const TeamSeason& season = player.teamSeason;
    IoTeamStruggleResult result{.ranking = RankOf(RankingOf(server, season.seasonId), player.playerId),
                                .point = season.point,
                                .battleCount = season.battleCount};
    // The table knows the season only by its month, so 202612 is looked up as 12. If the row is
    // gone, the player still gets a result, but no reward.
    auto* row =
        server.Find<&TeamStruggleMasterData::seasonId>("TeamStruggleMaster", season.seasonId % idsAYear);
    const int reached = GradeOf(server, season.point);
    // A grade may have several rows, and each gives its reward. A rank of 0 means that the player
    // never fought, and then nothing is given.
    for (auto& reward : server.Rows<TeamStruggleRewardMasterData>("TeamStruggleRewardMaster"))
        if (row && result.ranking > 0 && reward.rewardId == row->rewardId && reward.gradeId == reached) {
            result.rewardList.push_back({reward.itemType, reward.itemId, reward.itemNum});
            GiveRewards(server, player, {{reward.itemType, reward.itemId, reward.itemNum}});
        }
    return result;
}

// The player's points at the beginning of the next season: those of the grade that was reached, or of the
// grade below if the player has fought too little.
int FirstPoints(GameServer& server, const TeamSeason& last) {
    constexpr int battlesToFight = 25;
    // Grade 5 after 25 battles starts the next season with the base points of grade 5, but after
    // 24 battles with those of grade 4. If the table has no such grade, as may happen below the
    // lowest one, the player starts with 0.
    const int grade = GradeOf(server, last.point) - (last.battleCount < battlesToFight ? 1 : 0);
    auto* row = server.Find<&TeamStruggleGradeMasterData::gradeId>("TeamStruggleGradeMaster", grade);
    return row ? row->basePoint : 0;
}

// Finds the season that began last, even if it has ended and the next one hasn't begun.
const TeamStruggleMasterData* SeasonAt(GameServer& server, int64_t time) {
    // Rows without a readable start are passed over, and the result is null if no season has
    // begun. The end isn't checked here, so `BeginBattle` does that itself.
    const TeamStruggleMasterData* last = nullptr;
    std::optional<DateTime> begun;
    // The rows aren't sorted by date, so search all of them for the latest start.
    for (auto& row : server.Rows<TeamStruggleMasterData>("TeamStruggleMaster"))
        if (auto start = ReadDate(row.startDate);
            start && *start <= JapanTime(time) && (!begun || *start > *begun)) {
            begun = start;
            last = &row;
        }
    return last;
}

void Enter(GameServer& server, PlayerAccount& player, ResponceTeamStruggleLogin& reply) {
    TeamSeason& season = player.teamSeason;
    const TeamStruggleMasterData* now = SeasonAt(server, reply.timestamp);
    if (!now) throw Refusal{"1002", "there is no season"};
    // The season ids of older accounts lack the year. Add the year for all players, because RankingOf
    // compares the season ids of all players.
    for (PlayerAccount& one : server.accounts.All())
        AddYears(one.teamSeason);
    // Since the id contains the year, the same month a year later counts as a new season.
    if (const int id = KeptId(*now); id != season.seasonId) {
        // The points for the new season and the result of the old one both depend on the old
        // values, so they are worked out before the assignment below. An id of 0 belongs to a
        // player without an earlier season, who starts with 0 points and gets no result.
        const int points = season.seasonId == 0 ? 0 : FirstPoints(server, season);
        if (season.seasonId != 0) reply.seasonResult = EndSeason(server, player);
        auto past = season.past;
        // Keeps the points for players who log in later, because their final ranking must still
        // contain this player. Seasons without a battle are left out, as in `RankingOf`.
        if (season.battleCount > 0) past[season.seasonId] = season.point;
        // If the clock was set back, the new season may already be among the past ones.
        past.erase(id);
        // Only the teams and the past points are carried over. A battle that was still open is
        // dropped, the count of draws starts again, and `day` becomes 0, so that the stamina is
        // filled below.
        season = {.seasonId = id, .point = points, .teams = season.teams, .past = past};
        if (season.teams.empty()) season.teams = NewTeams(server, player);
    }
    KeepOneStyleACharacter(server, season.teams);
    int64_t today = DayOf(reply.timestamp);
    // The day is stored while it is compared, so a second login on the same day doesn't fill the
    // stamina again.
    if (std::exchange(season.day, today) != today) season.stamina = GameDefine::TEAM_CONFLICT_STAMINA_MAX;
    // The client gets the id from the table, without the year.
    reply.seasonId = now->seasonId;
    reply.point = season.point;
    reply.stamina = season.stamina;
    reply.opponentUserId = season.opponentId;
    reply.teamList = season.teams;
    // The costumes are added to the reply's copy of the teams; the stored teams stay as they are.
    for (IoTeamStruggleTeamData& team : reply.teamList)
        for (auto& member : team.detailList)
            member.costumeList = CostumesOf(player, member.styleId);
    reply.formationList = Formations(server);
}

// Describes the rival's first team, which must exist: `at` throws if there is none. The `playerId`
// in the reply is the rival's `userId`, and `BeginBattle` expects the same id back. The rank is
// looked up by the other, numeric id.
IoOpponentInfo OpponentOf(GameServer& server, const PlayerAccount& rival, int64_t ranking) {
    IoTeamStruggleTeamData team = rival.teamSeason.teams.at(0);
    auto& user = rival.info.userData;
    IoOpponentInfo opponent{.userName = user.userName,
                            .playerId = rival.userId,
                            .ranking = ranking,
                            .point = rival.teamSeason.point,
                            .playerExp = user.exp,
                            .masteryBonusList = MasteryBonuses(server, rival),
                            .teamName = team.name,
                            .formationId = team.formationId,
                            .titleId = user.titleId};
    for (auto& member : team.detailList) {
        // A style id of 0 marks an empty place in the team.
        if (member.styleId == 0) continue;
        Fighter fighter = FighterOf(server, rival, member.styleId, SlotsOf(member));
        auto& worn = fighter.equipment;
        opponent.detailList.push_back({member.teamIndex, fighter.character, fighter.style, member.styleId,
                                       worn[0], worn[1], worn[2], worn[3], worn[4], worn[5], worn[6],
                                       member.abilityIdList, member.costumeList});
    }
    return opponent;
}

// Draws three rivals whose points are near the player's. The nearest rival is always among them, so that
// beginners have a rival whom they can beat. The other two change with each draw.
std::vector<PlayerAccount> DrawRivals(GameServer& server, PlayerAccount& player) {
    // Three of the four nearest rivals are shown. `Rivals` has to return at least four, because
    // `resize` would fill up a shorter list with empty accounts, which have no team to show.
    constexpr size_t near = 4;
    auto rivals = Rivals(server);
    const int point = player.teamSeason.point;
    // Rivals at the same distance keep their order, so the four stay the same from draw to draw
    // while the points don't change.
    std::ranges::stable_sort(
        rivals, {}, [&](const PlayerAccount& rival) { return std::abs(rival.teamSeason.point - point); });
    rivals.resize(near);
    const auto others = rivals.begin() + 1;
    // Turns the three rivals behind the nearest one. With A, B, C and D in order of distance, the
    // first draw shows A, B, C, the second A, C, D, the third A, D, B, and the fourth is like the
    // first. The counter is kept in the account.
    std::rotate(others, others + player.teamSeason.draws++ % int(near - 1), rivals.end());
    rivals.resize(opponentsADraw);
    return rivals;
}

void BeginBattle(GameServer& server, PlayerAccount& player, const RequestTeamStruggleStartBattle& request,
                 int64_t time) {
    TeamSeason& season = player.teamSeason;
    const TeamStruggleMasterData* now = SeasonAt(server, time);
    // The latest season may have ended already, so its end is checked, and the end itself no
    // longer belongs to the season. A player whose stored season is an older one has to log in
    // first, so that `Enter` can close it.
    if (auto end = now ? ReadDate(now->endDate) : std::nullopt;
        !end || KeptId(*now) != season.seasonId || JapanTime(time) >= *end)
        throw Refusal{"1002", "the season is over"};
    if (CountMembers(TeamAt(season.teams, request.teamNum)) == 0)
        throw Refusal{"1002", "the team has no members"};
    auto rivals = Rivals(server);
    if (std::ranges::find(rivals, request.opponentPlayerId, &PlayerAccount::userId) == rivals.end())
        throw Refusal{"1002", "there is no such opponent"};
    // All other checks come first, so a refused start costs nothing. The stamina is spent here and
    // not at the end, so a battle that is never finished costs it too.
    if (season.stamina < 1) throw Refusal{"1002", "the player has no stamina left"};
    --season.stamina;
    // `EndBattle` accepts a result only while this is set. A new start replaces the opponent of an
    // unfinished battle.
    season.opponentId = request.opponentPlayerId;
}

void EndBattle(GameServer& server, PlayerAccount& player, Outcome outcome,
               ResponseTeamStruggleEndBattle& reply) {
    TeamSeason& season = player.teamSeason;
    // The opponent is cleared while it is read, so a result that is sent twice is refused the
    // second time and counts once.
    std::string opponentId = std::exchange(season.opponentId, "");
    if (opponentId.empty()) throw Refusal{"1002", "the player is in no battle"};
    // A victory counts as many beaten enemies as the rival's first team has members, the team that
    // `OpponentOf` shows.
    if (outcome == Outcome::Won)
        for (const PlayerAccount& rival : Rivals(server))
            if (rival.userId == opponentId)
                Achieve(server, player, reply, MissionCondition::EnemiesBeaten,
                        CountMembers(rival.teamSeason.teams.at(0)));
    // Any result other than a victory or a draw earns 10 points, so a defeat still brings the
    // player forward.
    int earned = outcome == Outcome::Won ? 100 : outcome == Outcome::Draw ? 50 : 10;
    ++season.battleCount;
    reply.point = season.point += earned;
    // The amounts follow the points: a draw gives 50 points, 50 `TeamConflictPoint` items and 500
    // of the currency.
    reply.battleRewards = GiveRewards(server, player,
                                      {{int(ItemType::TeamConflictPoint), 24000001, earned},
                                       {int(ItemType::Currency), GameDefine::ITEM_MONEY, 10 * earned}});
}

const RequestHandlers teamStruggleHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestTeamStruggleLogin, ResponceTeamStruggleLogin>(
        "/teamStruggle/login",
        [&server](PlayerAccount& player, auto&, auto& reply) { Enter(server, player, reply); });
    server.AddPlayerHandler<RequestTeamStruggleGetRanking, ResponceTeamStruggleGetRanking>(
        "/teamStruggle/getRanking", [&server](PlayerAccount& player, auto&, auto& reply) {
            auto ranking = RankingOf(server, player.teamSeason.seasonId);
            // Comes from the whole ranking, so a player in place 250 sees that rank although the
            // list ends at 100.
            reply.ranking = RankOf(ranking, player.playerId);
            reply.battleCount = player.teamSeason.battleCount;
            // The rank is the place in the growing list, which gives the same numbers as `RankOf`.
            for (const Ranked& ranked : ranking)
                if (int rank = int(reply.rankingList.size()) + 1; rank <= topRanks)
                    reply.rankingList.push_back({ranked.name, rank, ranked.point, ranked.styleId});
        });
    server.AddPlayerHandler<RequestTeamStruggleDrawOpponent, ResponseTeamStruggleDrawOpponent>(
        "/teamStruggle/drawOpponent", [&server](PlayerAccount& player, auto&, auto& reply) {
            // The ranking covers all accounts, so it is calculated once for the three opponents.
            auto ranking = RankingOf(server, player.teamSeason.seasonId);
            for (const PlayerAccount& rival : DrawRivals(server, player))
                reply.opponentUserList.push_back(OpponentOf(server, rival, RankOf(ranking, rival.playerId)));
        });
    server.AddPlayerHandler<RequestTeamStruggleChangeTeamName, ResponceTeamStruggleChangeTeamName>(
        "/teamStruggle/changeTeamName", [](PlayerAccount& player, auto& request, auto& reply) {
            reply.teamName = TeamAt(player.teamSeason.teams, request.teamNum).name = request.name;
        });
    server.AddPlayerHandler<RequestTeamStruggleChangeTeamMember, ResponceTeamStruggleChangeTeamMember>(
        "/teamStruggle/changeTeamMember", [](PlayerAccount& player, auto& request, auto&) {
            ChangeMembers(player, TeamAt(player.teamSeason.teams, request.teamNum), request.teamIndexList);
        });
    server.AddPlayerHandler<RequestTeamStruggleChangeFormation, ResponceTeamStruggleChangeFormation>(
        "/teamStruggle/changeFormation", [&server](PlayerAccount& player, auto& request, auto&) {
            ChangeFormation(server, TeamAt(player.teamSeason.teams, request.teamNum), request.formationId);
        });
    server.AddPlayerHandler<RequestTeamStruggleChangeEquipment, ResponceTeamStruggleChangeEquipment>(
        "/teamStruggle/changeEquipment", [](PlayerAccount& player, auto& request, auto&) {
            ChangeEquipment(player, TeamAt(player.teamSeason.teams, request.teamNum), request.styleId,
                            request.styleEquipList, request.memoryEquipList);
            MarkUse(player);
        });
    server.AddPlayerHandler<RequestTeamStruggleChangeAbility, ResponceTeamStruggleChangeAbility>(
        "/teamStruggle/changeAbility", [](PlayerAccount& player, auto& request, auto&) {
            ChangeAbilities(TeamAt(player.teamSeason.teams, request.teamNum), request.styleId,
                            request.abilityIdList);
        });
    server.AddPlayerHandler<RequestTeamStruggleRecoverStamina, ResponceTeamStruggleRecoverStamina>(
        "/teamStruggle/recoverStamina", [](PlayerAccount& player, auto& request, auto& reply) {
            CheckStaminaDay(player.teamSeason.day, reply.timestamp);
            BuyStamina(player, player.teamSeason.stamina, request.recovery,
                       GameDefine::TEAM_CONFLICT_STAMINA_MAX, GameDefine::TEAM_CONFLICT_GEM_CONSUMED);
            // Read after the purchase, so the client sees the new stamina and the stones that are
            // left.
            reply.stamina = player.teamSeason.stamina;
            reply.remainFreeStone = player.info.stone.freeStone;
            reply.remainPaidStone = player.info.stone.paidStone;
        });
    server.AddPlayerHandler<RequestTeamStruggleStartBattle, ResponseTeamStruggleStartBattle>(
        "/teamStruggle/startBattle", [&server](PlayerAccount& player, auto& request, auto& reply) {
            BeginBattle(server, player, request, reply.timestamp);
            // `BeginBattle` has already taken the cost, so this is what remains.
            reply.stamina = player.teamSeason.stamina;
        });
    server.AddPlayerHandler<RequestTeamStruggleEndBattle, ResponseTeamStruggleEndBattle>(
        "/teamStruggle/endBattle", [&server](PlayerAccount& player, auto& request, auto& reply) {
            EndBattle(server, player, Outcome(request.battleResult), reply);
        });
});

}
}
