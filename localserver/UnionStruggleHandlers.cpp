/*
 * Runs a contest between unions of players and simulated rivals: joining a theme, fighting
 * opponents, and daily and final rewards. The handlers registered at the end work on the player's
 * `unionSeason`, which holds the current contest, the scores, the stamina and the teams. The
 * getInfo request drives the passing of time: it announces a finished contest, pays for the last
 * day played, moves the season to the present contest, and only then fills the reply. A battle
 * takes two requests, and the opponent and strength that the first one stores decide what the
 * second one pays. Totals and rankings aren't stored but summed up on each request by walking over
 * the contest's participants with EachFighter.
 */
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"
#include "localserver/Teams.h"

#include <ranges>

namespace localserver {
namespace {

using namespace solvane;

constexpr int recoveriesADay = 10;

// The keys of the `scores` maps. ShowPlayers also sends them to the client as the ranking's
// `type`, so the numbers must stay as they are.
enum Ranking { Destroyed = 1, Fame, Damage, CharacterDamage };
// Cast directly from the `result` that the client sends. EndUnionBattle treats a value outside
// this list like a loss.
enum class UnionOutcome { Won = 1, Lost, Draw };

// The order of the rows matters to the callers: EachFighter assigns rivals to themes by position,
// and EndContest settles ties by position.
MasterRows<UnionStruggleMasterData> ThemesOf(GameServer& server, int groupId) {
    return server.FindAll<&UnionStruggleMasterData::themaGroupId>("UnionStruggleMaster", groupId);
}

const UnionStruggleThemaPeriodMasterData& PeriodOf(GameServer& server, int groupId) {
    auto* row = server.Find<&UnionStruggleThemaPeriodMasterData::themaGroupId>(
        "UnionStruggleThemaPeriodMaster", groupId);
    if (!row) throw Refusal{"1002", fmt::format("there is no group of themes {}", groupId)};
    return *row;
}

// A contest between unions. Each union stands for a theme, such as "the sea". The themes of a contest form a
// group, which later contests can use again.
struct Contest {
    int groupId;
    // The period includes `opens` but not `closes`: at exactly `closes`, the contest is over.
    int64_t opens, closes;

    bool IsOver(int64_t now) const { return now >= closes; }
    bool HasBattles(int64_t now) const { return opens <= now && !IsOver(now); }
    // Whether a record belongs to this contest. Records that were saved by older versions of the server have
    // no closing time, so only their group is compared.
    template <class Record> bool Has(const Record& record) const {
        return record.themaGroupId == groupId && (record.closes == 0 || record.closes == closes);
    }
};

Contest ContestOf(GameServer& server, int groupId) {
    const auto& period = PeriodOf(server, groupId);
    return {groupId, ReadEpoch(period.openDate), ReadEpoch(period.closeDate)};
}

// Returns the contest of a player's `season`. Seasons that older versions of the server saved have no dates
// (`closes` is 0), so the dates come from the master data.
Contest ContestOf(GameServer& server, const UnionSeason& season) {
    if (season.closes == 0) return ContestOf(server, season.themaGroupId);
    return {season.themaGroupId, season.opens, season.closes};
}

// Returns the event's current contest. A contest becomes the current one at its `intervalDate`, because
// players choose their themes from then on, before the battles begin.
Contest PresentContest(GameServer& server, int eventId, int64_t now) {
    int group = 0;
    // This relies on the rows being in order of time, because the last row whose `intervalDate`
    // has passed wins. With dates on days 10, 20 and 30, day 25 gives the second row. On day 5,
    // none has passed and the first row stays, so that an event always has a contest to show
    // before it begins.
    for (auto row : server.FindAll<&UnionStruggleThemaPeriodMasterData::eventId>(
             "UnionStruggleThemaPeriodMaster", eventId))
        if (group == 0 || ReadEpoch(row->intervalDate) <= now) group = row->themaGroupId;
    if (group == 0) throw Refusal{"1002", fmt::format("the event {} has no battles", eventId)};
    return ContestOf(server, group);
}

// Returns null if the player has no record of the contest. The pointer leads into `season.past`,
// so it is valid only until that list changes.
const UnionPast* PastOf(const UnionSeason& season, const Contest& contest) {
    const auto past =
        std::ranges::find_if(season.past, [&](const UnionPast& past) { return contest.Has(past); });
    return past == season.past.end() ? nullptr : &*past;
}

// A participant in a contest: a simulated rival, or a player who has joined a union.
struct UnionFighter {
    const PlayerAccount& account;
    int themaId;
    // Not every ranking has to be in here: a player whose contest is in the past has only `Fame`.
    // Look scores up with `find`, and skip the fighter if there is none.
    std::map<int, int64_t> scores;
    // Null if the contest is in the player's past, or if the player has no teams yet.
    const IoTeamStruggleTeamData* team;
};

// The scores at the end of the day on which `time` lies.
std::map<int, int64_t> ScoresAt(const UnionSeason& season, int64_t time) {
    // `earlierScores` holds, for each day with a finished battle, the scores from before the first
    // one that ended on that day. The first entry after the wanted day therefore has the scores at
    // the end of the wanted day. With battles on days 5 and 8, a question about day 6 finds the
    // entry of day 8, which has the scores after day 5. For day 8 there is no later entry, so the
    // current scores are right.
    const auto next = season.earlierScores.upper_bound(DayOf(time));
    return next == season.earlierScores.end() ? season.scores : next->second;
}

// Passes the rivals to `call` first and then the players, each at most once. ShowPlayers relies on
// this order. The UnionFighter is a temporary object, so `call` must copy the scores that it wants
// to keep.
template <class Call> void EachFighter(GameServer& server, const Contest& contest, int64_t now, Call call) {
    // The contest closes at the beginning of a day. That day isn't part of the contest any more.
    const int64_t last = std::min(now, contest.closes - 1);
    // Rivals earn points only in the first days of the contest, so that players can overtake the rivals.
    constexpr int64_t most_days = 14;
    // Counts the days that have passed since the opening day, so rivals have no points on that day
    // itself. Before the opening the difference is negative and becomes 0. On the fourth day it is
    // 3, and from the 15th day on it stays at 14.
    const int64_t days = std::clamp<int64_t>(DayOf(last) - DayOf(contest.opens), 0, most_days);
    auto themes = ThemesOf(server, contest.groupId);
    for (const PlayerAccount& rival : Rivals(server)) {
        // With 3 days and a `point` of 3000, a rival has 900 fame, and from that 7 destroyed (900
        // / 120, rounded down), 36000 damage and 9000 character damage.
        const int64_t fame = days * rival.teamSeason.point / 10;
        // The theme follows from the rival's id alone, so a rival stays in the same union on each
        // request during a contest.
        call(UnionFighter{
            rival,
            themes.at(size_t(rival.playerId) % themes.size())->themaId,
            {{Destroyed, fame / 120}, {Fame, fame}, {Damage, 40 * fame}, {CharacterDamage, 10 * fame}},
            &rival.teamSeason.teams.at(0)});
    }
    for (const PlayerAccount& player : server.accounts.All()) {
        const UnionSeason& season = player.unionSeason;
        // The past is checked first, and the current season only if there is no past record, so
        // that a player's fame isn't counted twice. Past players still add to the points of their
        // theme, but without a team they can't be listed as opponents. Players who haven't chosen
        // a theme are left out.
        if (const UnionPast* past = PastOf(season, contest))
            call(UnionFighter{player, past->themaId, {{Fame, past->fame}}, nullptr});
        else if (contest.Has(season) && season.themaId != 0)
            call(UnionFighter{player, season.themaId, ScoresAt(season, last),
                              season.teams.empty() ? nullptr : &season.teams.at(0)});
    }
}

// Returns the id of the theme that the player chose in this contest, or 0 for none.
int OwnTheme(const UnionSeason& season, const Contest& contest) {
    // Looks in the past first, in the same order as EachFighter, so that the marked theme is the
    // one that the player's fame counts for.
    if (const UnionPast* past = PastOf(season, contest)) return past->themaId;
    return contest.Has(season) ? season.themaId : 0;
}

// Adds up the fame of all participants for each theme of the contest. A theme without participants
// stays in the list with 0 points. The list keeps the order of ThemesOf, which EndContest needs
// for ties.
std::vector<ThemaPoint> ThemePoints(GameServer& server, const UnionSeason& own, const Contest& contest,
                                    int64_t now) {
    std::vector<ThemaPoint> points;
    for (auto theme : ThemesOf(server, contest.groupId))
        points.push_back({theme->themaId, 0, theme->themaId == OwnTheme(own, contest)});
    EachFighter(server, contest, now, [&](const UnionFighter& fighter) {
        auto theme = std::ranges::find(points, fighter.themaId, &ThemaPoint::themaId);
        auto fame = fighter.scores.find(Fame);
        // A fighter's theme may be missing from the list if a saved season names a theme that the
        // group doesn't have. Such a fighter counts for nobody.
        if (theme != points.end() && fame != fighter.scores.end()) theme->point += fame->second;
    });
    return points;
}

// Returns 0 for a theme that isn't in the list, which includes theme 0 of a player without a
// union.
int64_t PointsOf(const std::vector<ThemaPoint>& points, int themeId) {
    auto found = std::ranges::find(points, themeId, &ThemaPoint::themaId);
    return found == points.end() ? 0 : found->point;
}

// Returns the result of the player's contest. The theme with the most points wins, or the later one in the
// table if two themes have the same points. If the player chose the winning theme, the player gets a title.
ThemaReward EndContest(GameServer& server, PlayerAccount& player, int64_t now) {
    const UnionSeason& season = player.unionSeason;
    // A player who never chose a theme gets an empty result and no title.
    if (season.themaId == 0) return {};
    // `now` may be long after the end, but EachFighter stops at the contest's last day, so the
    // result doesn't depend on when the player asks for it.
    auto points = ThemePoints(server, season, ContestOf(server, season), now);
    // `max_element` returns the first of several equal elements, so the search runs backwards to
    // let the later theme win. With 500, 900 and 900 points, the third theme wins.
    ThemaReward result{
        .userThemaId = season.themaId,
        .winThemaId =
            std::ranges::max_element(points | std::views::reverse, {}, &ThemaPoint::point)->themaId};
    auto* theme = server.Find<&UnionStruggleMasterData::themaId>("UnionStruggleMaster", result.winThemaId);
    if (result.userThemaId == result.winThemaId)
        result.reward = GiveRewards(server, player, {{int(ItemType::Title), theme->titleId, 1}});
    return result;
}

// Returns how many members of the player's union had a higher score than `own` in the ranking `type` at
// `time`.
int64_t CountMembersAhead(GameServer& server, const UnionSeason& season, int type, int64_t own,
                          int64_t time) {
    int64_t better = 0;
    EachFighter(server, ContestOf(server, season), time, [&](const UnionFighter& fighter) {
        const auto score = fighter.scores.find(type);
        // Only a strictly higher score counts. Members with equal scores therefore all lead the
        // ranking, and the player is never ahead of themselves.
        if (fighter.themaId == season.themaId && score != fighter.scores.end() && score->second > own)
            ++better;
    });
    return better;
}

// Gives the rewards for the latest day on which the player took part: for taking part, for beating all
// opponents, and for each ranking that the player led at the end of that day.
void PayUnionDay(GameServer& server, PlayerAccount& player, int eventId,
                 ResponseUnionStruggleGetInfo& reply) {
    const UnionSeason& season = player.unionSeason;
    int coins = 200, money = 1000;
    // UnionDecisiveBattleTopMenu also shows these 100 coins, so change both numbers together.
    if (season.hasBeatenAll) coins += 100;
    // The last moment of the day that is paid for. Other players may have fought since then, so
    // their scores are compared as they were at this time, not as they are now.
    const int64_t end = BeginOfDay(season.day + 1) - 1;
    // The check for a score above 0 keeps players from being paid for a ranking in which nobody
    // has any points. A player who leads in two rankings gets 1000 + 2 * 1000 = 3000 money.
    for (const auto& [type, score] : ScoresAt(season, end))
        if (score > 0 && CountMembersAhead(server, season, type, score, end) == 0) money += 1000;
    reply.oneDayRewardThemaId = season.themaId;
    reply.oneDayReward = GiveRewards(
        server, player,
        {{int(ItemType::Event), eventId, coins}, {int(ItemType::Currency), GameDefine::ITEM_MONEY, money}});
}

void BeginUnionDay(GameServer& server, PlayerAccount& player, int eventId,
                   ResponseUnionStruggleGetInfo& reply) {
    UnionSeason& season = player.unionSeason;
    const int64_t now = reply.timestamp;
    const Contest contest = ContestOf(server, season);
    // A contest closes at the beginning of a day, so the day before is the contest's last day.
    if (season.themaId != 0 && season.day >= DayOf(contest.opens) && season.day <= DayOf(contest.closes - 1))
        PayUnionDay(server, player, eventId, reply);
    // The payment above still reads the old `day` and `hasBeatenAll`, so nothing may be reset
    // before it.
    season.day = DayOf(now);
    season.stamina = GameDefine::UNION_DECISIVE_BATTLE_STAMINA_MAX;
    season.staminaRecoverCount = recoveriesADay;
    season.beaten.clear();
    season.hasBeatenAll = false;
    // The reply gets the points that were stored at the previous change of day, or on joining, and
    // the season keeps today's points for the next time. If 500 were stored and the theme has 800
    // now, the reply says 500 and the season holds 800.
    reply.beforeThemaPoint = std::exchange(
        season.beforeThemaPoint, PointsOf(ThemePoints(server, season, contest, now), season.themaId));
}

// The team is passed by value because SlotsOf gives out pointers through which the member could be
// changed. The equipment is sent as ids only.
PartyFormationData ToPartyFormation(IoTeamStruggleTeamData team) {
    PartyFormationData party{.teamNum = team.teamNum, .name = team.name, .formationId = team.formationId};
    for (auto& member : team.detailList) {
        auto& shown = party.detailList.emplace_back(PartyFormationDetailData{
            member.teamIndex, member.styleId, {}, member.abilityIdList, member.costumeList});
        for (int64_t* piece : SlotsOf(member))
            shown.slotEquipInsIdList.push_back(*piece);
    }
    return party;
}

// Sends the details of another account's characters, styles and equipment, where ToPartyFormation
// sends only ids. Empty places in the team are left out.
PartyFormationInsData SpellOut(GameServer& server, const PlayerAccount& rival, IoTeamStruggleTeamData team) {
    PartyFormationInsData party{.teamNum = team.teamNum,
                                .name = team.name,
                                .formationId = team.formationId,
                                .masteryBonusList = MasteryBonuses(server, rival)};
    for (auto& member : team.detailList) {
        if (member.styleId == 0) continue;
        Fighter fighter = FighterOf(server, rival, member.styleId, SlotsOf(member));
        auto& [chara, style, equipment] = fighter;
        auto& shown = party.detailList.emplace_back(
            PartyFormationInsDetailData{.partyIndex = member.teamIndex,
                                        .charaInfo = {chara.characterId, chara.exp, chara.potential, {}},
                                        .styleInfo = {style.styleId, style.exp, style.awakening},
                                        .costumeList = member.costumeList});
        for (auto& ability : chara.passiveSkillList)
            shown.charaInfo.abilityList.push_back({chara.characterId, ability.skillId, ability.level});
        // The number of the slot is sent with each piece, counted from 1, because empty slots are
        // skipped. Pieces in the first and third slots are sent as 1 and 3.
        for (size_t i = 0; i < equipment.size(); ++i)
            if (auto& piece = equipment[i]; piece.equipId != 0)
                shown.equipList.push_back({int(i) + 1, piece.equipId, piece.exp, piece.levelReleaseNum,
                                           piece.extraAbilityReleaseNum});
    }
    return party;
}

int64_t PowerOfTeam(GameServer& server, const PlayerAccount& player, IoTeamStruggleTeamData team) {
    int64_t power = 0;
    for (auto& member : team.detailList) {
        if (member.styleId == 0) continue;
        const Fighter fighter = FighterOf(server, player, member.styleId, SlotsOf(member));
        power += PowerOf(server, player, fighter, AbilitiesOf(server, fighter, member.abilityIdList));
    }
    return power;
}

// Without a team, the power comes from RoughPower instead of the team's members.
MemberInfo ToMember(GameServer& server, const PlayerAccount& player, const IoTeamStruggleTeamData* team) {
    auto& user = player.info.userData;
    return {player.playerId, user.userName, user.exp, user.favoriteStyleId,
            team ? PowerOfTeam(server, player, *team) : RoughPower(player)};
}

void ShowPlayers(GameServer& server, PlayerAccount& player, ResponseUnionStruggleGetInfo& reply) {
    UnionSeason& season = player.unionSeason;
    if (season.themaId == 0) return;
    // The player begins as the leader of each ranking, with rank 1. The loop over the other
    // members then corrects the leader and the rank.
    for (int type : {Destroyed, Fame, Damage, CharacterDamage})
        reply.bonusRankingList.push_back(
            {.type = type, .topPlayerId = player.playerId, .topScore = season.scores[type], .userRank = 1});
    // This needs at least one team, so ShowEvent fills `season.teams` before it calls this
    // function.
    reply.teamMemberList.push_back(ToMember(server, player, &season.teams.at(0)));
    const Contest contest = ContestOf(server, season);
    EachFighter(server, contest, reply.timestamp, [&](const UnionFighter& fighter) {
        const PlayerAccount& other = fighter.account;
        // Compares addresses, so `player` must be the stored account itself and not a copy. The
        // player was already added above.
        if (&other == &player) return;
        if (fighter.themaId != season.themaId) {
            // HasBeatenAll uses the same condition. Keep the two alike, or the reward for beating
            // all opponents would no longer fit the list that the player sees.
            if (!fighter.team || CountMembers(*fighter.team) == 0) return;
            auto& user = other.info.userData;
            bool beaten = std::ranges::find(season.beaten, other.playerId) != season.beaten.end();
            // Only the first opponent is marked as weak: the simulated rivals are listed first, beginning
            // with the weakest.
            bool weak = reply.opponentList.empty();
            reply.opponentList.push_back({fighter.themaId, other.playerId, user.userName, user.exp,
                                          user.favoriteStyleId, RoughPower(other), weak, beaten,
                                          SpellOut(server, other, *fighter.team)});
            return;
        }
        reply.teamMemberList.push_back(ToMember(server, other, fighter.team));
        for (BonusRankingInfo& ranking : reply.bonusRankingList) {
            auto score = fighter.scores.find(ranking.type);
            if (score == fighter.scores.end()) continue;
            // This must come before the check for the leader, because a member can be ahead of the
            // player without leading. If the player has 300 and the others have 500, 300 and 400,
            // the rank goes from 1 to 2 and then to 3, while the top score stays at 500.
            if (score->second > season.scores[ranking.type]) ++ranking.userRank;
            if (score->second <= ranking.topScore) continue;
            ranking.topPlayerId = other.playerId;
            ranking.topScore = score->second;
        }
    });
    // Before and after the period of the battles, there are no opponents.
    if (!contest.HasBattles(reply.timestamp)) reply.opponentList.clear();
}

void ShowEvent(GameServer& server, PlayerAccount& player, int eventId, ResponseUnionStruggleGetInfo& reply) {
    UnionSeason& season = player.unionSeason;
    const int64_t now = reply.timestamp;
    const Contest present = PresentContest(server, eventId, now);
    std::vector<ThemaPoint> ended;
    // This has to happen before the season is replaced below, because EndContest and ThemePoints
    // read the old one. `isAnnounced` makes sure that the title is given only once, even if no
    // newer contest has begun and the season stays.
    if (season.themaGroupId != 0 && !season.isAnnounced && ContestOf(server, season).IsOver(now)) {
        reply.themaReward = EndContest(server, player, now);
        ended = ThemePoints(server, season, ContestOf(server, season), now);
        season.isAnnounced = true;
    }
    reply.beforeThemaPoint = season.beforeThemaPoint;
    // Also comes before the season is replaced, so that the last day of an old contest is still
    // paid. A season with group 0 has no contest yet, and so no day to finish.
    if (season.themaGroupId != 0 && season.day != DayOf(now)) BeginUnionDay(server, player, eventId, reply);
    if (!present.Has(season)) {
        auto past = season.past;
        // Keep only the latest contest of each group. Earlier ones are never looked up.
        std::erase_if(past, [&](const UnionPast& one) { return one.themaGroupId == season.themaGroupId; });
        // Only the fame is kept, as it was on the contest's last day, because the theme's total is
        // still needed later. A player without a theme leaves no record.
        if (season.themaId != 0)
            past.push_back({season.themaGroupId, season.themaId,
                            ScoresAt(season, ContestOf(server, season).closes - 1)[Fame], season.closes});
        // Everything that isn't named here goes back to its default, including the chosen theme,
        // the scores and a battle that was not finished. The teams stay for the next contest.
        season = {.themaGroupId = present.groupId,
                  .tutorialView = season.tutorialView,
                  .teams = season.teams,
                  .past = past};
        // The new season begins today with full stamina, so BeginUnionDay has nothing to do for it
        // until the day changes.
        season.day = DayOf(now);
        season.stamina = GameDefine::UNION_DECISIVE_BATTLE_STAMINA_MAX;
        season.staminaRecoverCount = recoveriesADay;
    }
    // Also gives the dates to seasons that were saved without them. From then on, they can be told
    // apart from a later contest with the same group.
    season.opens = present.opens;
    season.closes = present.closes;
    if (season.teams.empty()) season.teams = NewTeams(server, player);
    KeepOneStyleACharacter(server, season.teams);
    reply.themaGroupId = present.groupId;
    reply.tutorialView = season.tutorialView;
    reply.themaId = season.themaId;
    reply.battlePoint = season.scores[Fame];
    reply.stamina = season.stamina;
    reply.staminaRecoverCount = season.staminaRecoverCount;
    // The opponent stays set from the start of a battle until its end is reported.
    reply.inBattle = season.opponentId != 0;
    reply.themaPointList = ThemePoints(server, season, present, now);
    // Add the points of the event's other contests that are over.
    for (auto row : server.FindAll<&UnionStruggleThemaPeriodMasterData::eventId>(
             "UnionStruggleThemaPeriodMaster", eventId)) {
        // The dates come from the master data here. The present contest is skipped below because
        // its points are already in the list.
        const Contest contest = ContestOf(server, row->themaGroupId);
        if (contest.groupId != present.groupId && contest.IsOver(now))
            std::ranges::copy(ThemePoints(server, season, contest, now),
                              std::back_inserter(reply.themaPointList));
    }
    // `ended` has the points of the contest whose result the client is about to show. Send these points in
    // place of the points that the same themes have in a newer contest.
    std::erase_if(reply.themaPointList, [&](const ThemaPoint& theme) {
        return std::ranges::find(ended, theme.themaId, &ThemaPoint::themaId) != ended.end();
    });
    std::ranges::copy(ended, std::back_inserter(reply.themaPointList));
    for (auto& team : season.teams)
        reply.partyDataList.push_back(ToPartyFormation(team));
    // Comes last because it needs the final season and its teams.
    ShowPlayers(server, player, reply);
}

// Theme 0 is refused separately: it would otherwise match a player who hasn't joined a union.
void CheckTheme(const PlayerAccount& player, int themeId) {
    if (themeId == 0 || themeId != player.unionSeason.themaId)
        throw Refusal{"1002", fmt::format("the player is not in the union of theme {}", themeId)};
}

void BeginUnionBattle(GameServer& server, PlayerAccount& player,
                      const RequestUnionStruggleStartBattle& request, int64_t now) {
    CheckTheme(player, request.themaId);
    UnionSeason& season = player.unionSeason;
    const IoTeamStruggleTeamData& team = TeamAt(season.teams, request.partyNum);
    if (CountMembers(team) == 0) throw Refusal{"1002", "the team has no members"};
    const Contest contest = ContestOf(server, season);
    if (!contest.HasBattles(now)) throw Refusal{"1002", "there are no battles now"};
    // The opponent must take part in this contest and belong to another union. EachFighter can't
    // be stopped early, so the result is collected in a flag.
    bool isThere = false;
    EachFighter(server, contest, now, [&](const UnionFighter& fighter) {
        isThere |= fighter.account.playerId == request.opponentPlayerId && fighter.themaId != season.themaId;
    });
    if (!isThere) throw Refusal{"1002", "there is no such opponent"};
    if (season.stamina < 1) throw Refusal{"1002", "the player has no stamina left"};
    // All checks come before this, so a refused request costs no stamina.
    --season.stamina;
    season.opponentId = request.opponentPlayerId;
    // Limited to 1 to 3 because EndUnionBattle multiplies the points for a win by it.
    season.strength = std::clamp(request.strength, 1, 3);
}

// Tells whether the player has beaten each opponent with a team since the last change of day, when
// BeginUnionDay clears `beaten`.
bool HasBeatenAll(GameServer& server, const PlayerAccount& player, int64_t now) {
    const UnionSeason& season = player.unionSeason;
    bool all = true;
    EachFighter(server, ContestOf(server, season), now, [&](const UnionFighter& fighter) {
        if (fighter.themaId != season.themaId && fighter.team && CountMembers(*fighter.team) > 0)
            all &= std::ranges::find(season.beaten, fighter.account.playerId) != season.beaten.end();
    });
    return all;
}

void EndUnionBattle(GameServer& server, PlayerAccount& player, const RequestUnionStruggleEndBattle& request,
                    ResponseUnionStruggleEndBattle& reply) {
    CheckTheme(player, request.themaId);
    UnionSeason& season = player.unionSeason;
    // Taking the opponent out of the season ends the battle, so a repeated request finds 0 and
    // can't earn the rewards again.
    int64_t opponent = std::exchange(season.opponentId, 0);
    if (opponent == 0) throw Refusal{"1002", "the player is in no battle"};
    // Saves the scores before this battle changes them. `try_emplace` keeps an existing entry, so
    // that only the first battle of a day sets it, as ScoresAt expects. A battle that is reported
    // after the contest has closed gets an entry for that later day, and so doesn't change the
    // contest's result.
    season.earlierScores.try_emplace(DayOf(reply.timestamp), season.scores);
    auto* bonus = server.Find<&UnionStruggleBonusStyleMasterData::themaId>("UnionStruggleBonusStyleMaster",
                                                                           season.themaId);
    for (const BattleDamageDealtSp& dealt : request.damageDealtSpList) {
        // Negative damage counts as 0, so a score can't go down.
        season.scores[Damage] += std::max(dealt.damageDealt, 0);
        if (bonus && dealt.styleId == bonus->styleId)
            season.scores[CharacterDamage] += std::max(dealt.damageDealt, 0);
    }
    auto outcome = UnionOutcome(request.result);
    // A win at strength 2 earns 200. The same number is added to the fame and paid in event items.
    int earned = outcome == UnionOutcome::Won    ? 100 * season.strength
                 : outcome == UnionOutcome::Draw ? 50
                                                 : 10;
    season.scores[Fame] += earned;
    if (outcome == UnionOutcome::Won) {
        ++season.scores[Destroyed];
        // Must come before HasBeatenAll, which looks for this opponent in the list.
        season.beaten.push_back(opponent);
        season.hasBeatenAll = HasBeatenAll(server, player, reply.timestamp);
        Achieve(server, player, reply, MissionCondition::UnionWin);
    }
    // Counts beaten enemies for the missions whatever the outcome of the battle.
    Achieve(server, player, reply, MissionCondition::EnemiesBeaten, std::max(request.destroyNum, 0));
    auto* theme = server.Find<&UnionStruggleMasterData::themaId>("UnionStruggleMaster", season.themaId);
    reply.reward = GiveRewards(server, player, {{int(ItemType::Event), theme->eventId, earned}});
}

// Players can join before the battles open, but not after the contest is over. The choice is final
// until ShowEvent begins a new season, which also sets the group that is checked here.
void JoinTheme(GameServer& server, PlayerAccount& player, const RequestUnionStruggleTeamSelect& request,
               ResponseUnionStruggleTeamSelect& reply) {
    UnionSeason& season = player.unionSeason;
    if (season.themaId != 0) throw Refusal{"1002", "the player has already chosen a union"};
    auto themes = ThemesOf(server, season.themaGroupId);
    if (std::ranges::find(themes, request.themaId, &UnionStruggleMasterData::themaId) == themes.end())
        throw Refusal{"1002", fmt::format("the theme {} is not open", request.themaId)};
    const Contest contest = ContestOf(server, season);
    if (contest.IsOver(reply.timestamp)) throw Refusal{"1002", "the contest is over"};
    season.themaId = request.themaId;
    season.tutorialView = true;
    // Stores the starting value that BeginUnionDay reports at the next change of day. `themaId`
    // must be set before this, or the result would be 0.
    season.beforeThemaPoint = PointsOf(ThemePoints(server, season, contest, reply.timestamp), season.themaId);
}

void RecoverUnionStamina(GameServer&, PlayerAccount& player,
                         const RequestUnionStruggleRecoverStamina& request,
                         ResponseUnionStruggleRecoverStamina& reply) {
    CheckTheme(player, request.themaId);
    UnionSeason& season = player.unionSeason;
    CheckStaminaDay(season.day, reply.timestamp);
    // The highest stamina that the player may reach now. With 2 stamina and 3 recoveries left this
    // is 5, unless the general maximum is lower.
    int most =
        std::min(GameDefine::UNION_DECISIVE_BATTLE_STAMINA_MAX, season.stamina + season.staminaRecoverCount);
    BuyStamina(player, season.stamina, request.recovery, most,
               GameDefine::UNION_DECISIVE_BATTLE_GEM_CONSUMED);
    reply.stamina = season.stamina;
    // Subtracts first and then sends what is left for the day.
    reply.staminaRecoverCount = season.staminaRecoverCount -= request.recovery;
    reply.remainFreeStone = player.info.stone.freeStone;
    reply.remainPaidStone = player.info.stone.paidStone;
}

// Functions that are registered directly receive the server as their first parameter. The lambdas
// don't, so those that need it capture it by reference, and the server must outlive them.
const RequestHandlers unionStruggleHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestUnionStruggleGetInfo, ResponseUnionStruggleGetInfo>(
        "/event/unionStruggle/getInfo", [&server](PlayerAccount& player, auto& request, auto& reply) {
            ShowEvent(server, player, request.eventId, reply);
        });
    server.AddPlayerHandler("/event/unionStruggle/teamSelect", &JoinTheme);
    // This and the next three handlers change the teams inside `unionSeason`, which ShowEvent
    // creates on the first getInfo request.
    server.AddPlayerHandler<RequestUnionStruggleChangeTeamMember, ResponseUnionStruggleChangeTeamMember>(
        "/event/unionStruggle/changeTeamMember", [](PlayerAccount& player, auto& request, auto&) {
            ChangeMembers(player, TeamAt(player.unionSeason.teams, request.teamNum), request.teamIndexList);
        });
    server.AddPlayerHandler<RequestUnionStruggleChangeFormation, ResponseUnionStruggleChangeFormation>(
        "/event/unionStruggle/changeFormation", [&server](PlayerAccount& player, auto& request, auto&) {
            ChangeFormation(server, TeamAt(player.unionSeason.teams, request.teamNum), request.formationId);
        });
    server.AddPlayerHandler<RequestUnionStruggleChangeEquipment, ResponseUnionStruggleChangeEquipment>(
        "/event/unionStruggle/changeEquipment", [](PlayerAccount& player, auto& request, auto&) {
            ChangeEquipment(player, TeamAt(player.unionSeason.teams, request.teamNum), request.styleId,
                            request.styleEquipList, {});
            MarkUse(player);
        });
    server.AddPlayerHandler<RequestUnionStruggleChangeAbility, ResponseUnionStruggleChangeAbility>(
        "/event/unionStruggle/changeAbility", [](PlayerAccount& player, auto& request, auto&) {
            ChangeAbilities(TeamAt(player.unionSeason.teams, request.teamNum), request.styleId,
                            request.abilityIdList);
        });
    server.AddPlayerHandler("/event/unionStruggle/recoverStamina", &RecoverUnionStamina);
    // BeginUnionBattle doesn't fill the reply, so the stamina is copied here, after one point was
    // taken.
    server.AddPlayerHandler<RequestUnionStruggleStartBattle, ResponseUnionStruggleStartBattle>(
        "/event/unionStruggle/startBattle", [&server](PlayerAccount& player, auto& request, auto& reply) {
            BeginUnionBattle(server, player, request, reply.timestamp);
            reply.stamina = player.unionSeason.stamina;
        });
    server.AddPlayerHandler("/event/unionStruggle/endBattle", &EndUnionBattle);
});

}
}
