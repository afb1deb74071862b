/*
 * Answers the client's requests for the union struggle, in which players join the union of a theme
 * and earn points for it against simulated rivals of other themes. The state lives in the player's
 * UnionSeason. The getInfo request comes first: it sets the group of themes, creates the teams and
 * refills the stamina, and the other requests build on that. The player then chooses a theme once
 * per group. Starting a battle takes stamina and stores the opponent, and ending it clears the
 * opponent and books scores and rewards.
 */
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "localserver/Missions.h"
#include "localserver/Teams.h"

namespace localserver {
namespace {

using namespace solvane;

// Counts points of stamina, not purchases: buying three points at once uses up three.
constexpr int recoveriesADay = 10;

// The values are both the indexes into `season.scores` and the ranking types sent to the client,
// so the enum is unscoped. Destroyed counts victories, Fame holds the points earned for the theme,
// and CharacterDamage is the damage dealt by the theme's bonus style.
enum Ranking { Destroyed = 1, Fame, Damage, CharacterDamage };
enum class UnionOutcome { Won = 1, Lost, Draw };

MasterRows<UnionStruggleMasterData> ThemesOf(GameServer& server, int groupId) {
    return server.FindAll<&UnionStruggleMasterData::themaGroupId>("UnionStruggleMaster", groupId);
}

// The group of themes that the event has come to; it shows before its battles begin.
int PresentGroup(GameServer& server, int eventId, int64_t now) {
    int group = 0;
    // The last row that has begun wins, so the rows must be in order of their dates. If groups 1
    // and 2 begin on days 1 and 8, day 10 gives group 2. Rows without a readable date are skipped.
    for (auto row : server.FindAll<&UnionStruggleThemaPeriodMasterData::eventId>(
             "UnionStruggleThemaPeriodMaster", eventId))
        if (auto begin = ReadDate(row->intervalDate); begin && *begin <= JapanTime(now))
            group = row->themaGroupId;
    // No period has begun yet, or the event has none.
    if (group == 0) throw Refusal{"1002", fmt::format("the event {} has no battles", eventId)};
    return group;
}

// Rivals are spread over the themes of a group.
int ThemeOf(GameServer& server, const PlayerAccount& rival, int groupId) {
    auto themes = ThemesOf(server, groupId);
    // Rival ids are consecutive, so the remainder deals the rivals out in turn: with two themes,
    // 910000001 goes to index 1 and 910000002 to index 0. The group needs at least one theme, as
    // the number of themes is the divisor.
    return themes.at(size_t(rival.playerId) % themes.size())->themaId;
}

// Adds up the points of each theme in the group from two sources: the fixed points of the rivals
// and the Fame of the accounts on this server. Nothing is stored, so each call counts afresh.
std::vector<ThemaPoint> ThemePoints(GameServer& server, const UnionSeason& own) {
    std::vector<ThemaPoint> points;
    for (auto theme : ThemesOf(server, own.themaGroupId))
        points.push_back({theme->themaId, 0, theme->themaId == own.themaId});
    auto add = [&](int themeId, int64_t earned) {
        // Points for a theme outside this group are dropped. This also covers players who haven't
        // chosen a theme and have theme 0.
        auto theme = std::ranges::find(points, themeId, &ThemaPoint::themaId);
        if (theme != points.end()) theme->point += earned;
    };
    for (const PlayerAccount& rival : Rivals(server))
        add(ThemeOf(server, rival, own.themaGroupId), rival.teamSeason.point);
    for (PlayerAccount& player : server.accounts.All())
        add(player.unionSeason.themaId, player.unionSeason.scores[Fame]);
    return points;
}

// Gives 0 for a theme that isn't in the list, such as theme 0 before the player has chosen.
int64_t PointsOf(const std::vector<ThemaPoint>& points, int themeId) {
    auto found = std::ranges::find(points, themeId, &ThemaPoint::themaId);
    return found == points.end() ? 0 : found->point;
}

// The theme with the most points wins, and its players a title.
ThemaReward EndContest(GameServer& server, PlayerAccount& player) {
    // Reads the group, the theme and the scores of the old season, so it has to run before
    // ShowEvent replaces them.
    auto points = ThemePoints(server, player.unionSeason);
    if (player.unionSeason.themaId == 0 || points.empty()) return {};
    // If themes are level, the first of them in the list wins: with 3600, 4800 and 4800 points it
    // is the second theme.
    ThemaReward result{.userThemaId = player.unionSeason.themaId,
                       .winThemaId = std::ranges::max_element(points, {}, &ThemaPoint::point)->themaId};
    auto* theme = server.Find<&UnionStruggleMasterData::themaId>("UnionStruggleMaster", result.winThemaId);
    // A player on the losing side still gets both theme ids in the result, but no reward.
    if (result.userThemaId == result.winThemaId)
        result.reward = player.Reward({{int(ItemType::Title), theme->titleId, 1}});
    return result;
}

// Runs on the first getInfo request of a day. It refills stamina and purchases, and forgets the
// beaten rivals, so that they show as unbeaten again.
void BeginUnionDay(GameServer& server, PlayerAccount& player, int eventId,
                   ResponseUnionStruggleGetInfo& reply) {
    UnionSeason& season = player.unionSeason;
    // Has to be read before the day is set below. A new season has day 0, so its first day brings
    // no daily reward.
    bool isFirst = season.day == 0;
    season.day = DayOf(reply.timestamp);
    season.stamina = GameDefine::UNION_DECISIVE_BATTLE_STAMINA_MAX;
    season.staminaRecoverCount = recoveriesADay;
    season.beaten.clear();
    // The reply gets the points saved last time, and the season saves the present ones for the
    // next day. With 5000 saved and 6200 now, the client receives 5000 and the season keeps 6200.
    reply.beforeThemaPoint =
        std::exchange(season.beforeThemaPoint, PointsOf(ThemePoints(server, season), season.themaId));
    if (isFirst || season.themaId == 0) return;
    reply.oneDayRewardThemaId = season.themaId;
    reply.oneDayReward = player.Reward(
        {{int(ItemType::Event), eventId, 20}, {int(ItemType::Currency), GameDefine::ITEM_MONEY, 1000}});
}

// Shows one of the player's own teams. Equipment is given by instance id, and empty slots are sent
// as 0, so that the position in the list still tells the slot.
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

// Describes a rival's team in full, with experience, awakening and equipment values, instead of
// the instance ids that suffice for the player's own teams.
PartyFormationInsData SpellOut(GameServer& server, const PlayerAccount& rival) {
    IoTeamStruggleTeamData team = rival.teamSeason.teams.at(0);
    PartyFormationInsData party{.teamNum = team.teamNum, .name = team.name, .formationId = team.formationId};
    for (auto& member : team.detailList) {
        // Empty places are left out here, so `partyIndex` has to carry the position.
        if (member.styleId == 0) continue;
        Fighter fighter = FighterOf(server, rival, member.styleId, SlotsOf(member));
        auto& [chara, style, equipment] = fighter;
        auto& shown = party.detailList.emplace_back(
            PartyFormationInsDetailData{.partyIndex = member.teamIndex,
                                        .charaInfo = {chara.characterId, chara.exp, chara.potential, {}},
                                        .styleInfo = {style.styleId, style.exp, style.awakening},
                                        .costumeList = member.costumeList});
        // Lists all passive skills that the character has learned, not just those chosen for the
        // team.
        for (auto& ability : chara.passiveSkillList)
            shown.charaInfo.abilityList.push_back({chara.characterId, ability.skillId, ability.level});
        // Slot numbers start at 1, as in SetEquipment. A default piece from FighterOf has no
        // equipment id and marks an empty slot.
        for (size_t i = 0; i < equipment.size(); ++i)
            if (auto& piece = equipment[i]; piece.equipId != 0)
                shown.equipList.push_back({int(i) + 1, piece.equipId, piece.exp, piece.levelReleaseNum,
                                           piece.extraAbilityReleaseNum});
    }
    return party;
}

MemberInfo ToMember(const PlayerAccount& player) {
    auto& user = player.info.userData;
    return {player.playerId, user.userName, user.exp, user.favoriteStyleId, RoughPower(player)};
}

// Sorts the rivals by theme: those of the player's theme become team mates and enter the rankings,
// the others become opponents. Without a chosen theme there are no sides, so the lists stay empty.
void ShowPlayers(GameServer& server, PlayerAccount& player, ResponseUnionStruggleGetInfo& reply) {
    UnionSeason& season = player.unionSeason;
    if (season.themaId == 0) return;
    // Each ranking starts with the player at the top in rank 1; the loop over the rivals then
    // corrects this.
    for (int type : {Destroyed, Fame, Damage, CharacterDamage})
        reply.bonusRankingList.push_back(
            {.type = type, .topPlayerId = player.playerId, .topScore = season.scores[type], .userRank = 1});
    reply.teamMemberList.push_back(ToMember(player));
    for (const PlayerAccount& rival : Rivals(server)) {
        auto& user = rival.info.userData;
        int themeId = ThemeOf(server, rival, season.themaGroupId);
        if (themeId != season.themaId) {
            // Tells the client which opponents the player has already beaten since the last daily
            // reset.
            bool beaten = std::ranges::find(season.beaten, rival.playerId) != season.beaten.end();
            // The first is easy prey.
            bool weak = reply.opponentList.empty();
            reply.opponentList.push_back({themeId, rival.playerId, user.userName, user.exp,
                                          user.favoriteStyleId, RoughPower(rival), weak, beaten,
                                          SpellOut(server, rival)});
            continue;
        }
        reply.teamMemberList.push_back(ToMember(rival));
        for (BonusRankingInfo& ranking : reply.bonusRankingList) {
            // Rivals have only two figures, so their battle count stands against the victories and
            // their points against the other three scores.
            int64_t score = ranking.type == Destroyed ? rival.teamSeason.battleCount : rival.teamSeason.point;
            // The rank compares with the player's own score, the top place with the best score so
            // far. If the player has 100 and two rivals have 1200 and 3600, the rank rises to 3
            // and the top score ends at 3600. A rival with an equal score doesn't push the player
            // down.
            if (score > season.scores[ranking.type]) ++ranking.userRank;
            if (score <= ranking.topScore) continue;
            ranking.topPlayerId = rival.playerId;
            ranking.topScore = score;
        }
    }
}

// Brings the season up to date before filling the reply. The order matters: first the change of
// group, then the new day, then the copying of values that both may have changed.
void ShowEvent(GameServer& server, PlayerAccount& player, int eventId, ResponseUnionStruggleGetInfo& reply) {
    UnionSeason& season = player.unionSeason;
    int group = PresentGroup(server, eventId, reply.timestamp);
    if (season.themaGroupId != group) {
        // A group of 0 means that the player had no season before, so there is no contest to
        // settle.
        if (season.themaGroupId != 0) reply.themaReward = EndContest(server, player);
        // Starts a new season that keeps only the tutorial flag and the teams. The theme, scores
        // and any open battle are reset, and so is the day, which makes the check below begin a
        // new day.
        season = {.themaGroupId = group, .tutorialView = season.tutorialView, .teams = season.teams};
        if (season.teams.empty()) season.teams = NewTeams(server, player);
    }
    // BeginUnionDay overwrites this with the value from before its own update, so it must come
    // first.
    reply.beforeThemaPoint = season.beforeThemaPoint;
    if (season.day != DayOf(reply.timestamp)) BeginUnionDay(server, player, eventId, reply);
    reply.themaGroupId = group;
    reply.tutorialView = season.tutorialView;
    reply.themaId = season.themaId;
    reply.battlePoint = season.scores[Fame];
    reply.stamina = season.stamina;
    reply.staminaRecoverCount = season.staminaRecoverCount;
    reply.inBattle = season.opponentId != 0;
    reply.themaPointList = ThemePoints(server, season);
    // Goes through the season's teams in order, so their position in the reply equals their
    // number.
    for (auto& team : season.teams)
        reply.partyDataList.push_back(ToPartyFormation(team));
    ShowPlayers(server, player, reply);
}

// Theme 0 needs its own check, because it would equal the theme of a player who hasn't joined a
// union.
void CheckTheme(const PlayerAccount& player, int themeId) {
    if (themeId == 0 || themeId != player.unionSeason.themaId)
        throw Refusal{"1002", fmt::format("the player is not in the union of theme {}", themeId)};
}

// Makes all checks before it changes the season, so a refused request costs no stamina.
void BeginUnionBattle(GameServer& server, PlayerAccount& player,
                      const RequestUnionStruggleStartBattle& request) {
    CheckTheme(player, request.themaId);
    UnionSeason& season = player.unionSeason;
    const IoTeamStruggleTeamData& team = TeamAt(season.teams, request.partyNum);
    if (CountMembers(team) == 0) throw Refusal{"1002", "nobody is in the team"};
    auto rivals = Rivals(server);
    auto rival = std::ranges::find(rivals, request.opponentPlayerId, &PlayerAccount::playerId);
    // Rivals of the player's own theme are team mates and can't be fought.
    if (rival == rivals.end() || ThemeOf(server, *rival, season.themaGroupId) == season.themaId)
        throw Refusal{"1002", "there is no such opponent"};
    if (season.stamina < 1) throw Refusal{"1002", "the player has no stamina left"};
    --season.stamina;
    // Marks the battle as open until EndUnionBattle clears it; ShowEvent reports it as `inBattle`.
    season.opponentId = request.opponentPlayerId;
    // The strength multiplies the points for a victory, so a value outside 1 to 3 from the client
    // is brought into that range.
    season.strength = std::clamp(request.strength, 1, 3);
}

// Books the result that the client reports. Damage counts whatever the outcome, while victories
// and beaten rivals are recorded only for a win.
void EndUnionBattle(GameServer& server, PlayerAccount& player, const RequestUnionStruggleEndBattle& request,
                    ResponseUnionStruggleEndBattle& reply) {
    CheckTheme(player, request.themaId);
    UnionSeason& season = player.unionSeason;
    // Clears the opponent while reading it, so that each started battle is counted once; a second
    // request finds 0 and is refused.
    int64_t opponent = std::exchange(season.opponentId, 0);
    if (opponent == 0) throw Refusal{"1002", "the player is in no battle"};
    auto* bonus = server.Find<&UnionStruggleBonusStyleMasterData::themaId>("UnionStruggleBonusStyleMaster",
                                                                           season.themaId);
    for (const BattleDamageDealtSp& dealt : request.damageDealtSpList) {
        // Negative damage counts as 0, so a score can't fall.
        season.scores[Damage] += std::max(dealt.damageDealt, 0);
        // A theme without a bonus style leaves CharacterDamage as it is.
        if (bonus && dealt.styleId == bonus->styleId)
            season.scores[CharacterDamage] += std::max(dealt.damageDealt, 0);
    }
    auto outcome = UnionOutcome(request.result);
    // A victory at strength 3 earns 300 points, a draw 50, and any other result, including an
    // unknown value, 10.
    int earned = outcome == UnionOutcome::Won    ? 100 * season.strength
                 : outcome == UnionOutcome::Draw ? 50
                                                 : 10;
    season.scores[Fame] += earned;
    if (outcome == UnionOutcome::Won) {
        ++season.scores[Destroyed];
        // Remembered until the next daily reset, so that ShowPlayers can mark the rival as beaten.
        season.beaten.push_back(opponent);
        Achieve(server, player, reply, MissionCondition::UnionWin);
    }
    Achieve(server, player, reply, MissionCondition::EnemiesBeaten, std::max(request.destroyNum, 0));
    auto* theme = server.Find<&UnionStruggleMasterData::themaId>("UnionStruggleMaster", season.themaId);
    // The event item follows the points at a tenth: 30 for a victory at strength 3, 5 for a draw
    // and 1 for a defeat.
    reply.reward = player.Reward({{int(ItemType::Event), theme->eventId, earned / 10}});
}

// Registers one handler per address. The handlers that need the server capture it by reference, so
// it has to outlive them.
const AnswerSet unionStruggleAnswers([](GameServer& server) {
    server.OnPlayer<RequestUnionStruggleGetInfo, ResponseUnionStruggleGetInfo>(
        "/event/unionStruggle/getInfo",
        [&server](PlayerAccount& player, const RequestUnionStruggleGetInfo& request,
                  ResponseUnionStruggleGetInfo& reply) {
            ShowEvent(server, player, request.eventId, reply);
        });
    server.OnPlayer<RequestUnionStruggleTeamSelect, ResponseUnionStruggleTeamSelect>(
        "/event/unionStruggle/teamSelect",
        [&server](PlayerAccount& player, const RequestUnionStruggleTeamSelect& request, auto&) {
            UnionSeason& season = player.unionSeason;
            // The choice is final until ShowEvent starts a season for another group and sets the
            // theme back to 0.
            if (season.themaId != 0) throw Refusal{"1002", "the player has chosen a union"};
            // Offers only the themes of the group that getInfo stored in the season.
            auto themes = ThemesOf(server, season.themaGroupId);
            if (std::ranges::find(themes, request.themaId, &UnionStruggleMasterData::themaId) == themes.end())
                throw Refusal{"1002", fmt::format("the theme {} is not open", request.themaId)};
            season.themaId = request.themaId;
            season.tutorialView = true;
            // Saves the union's points at the time of joining, as the starting value for the next
            // day's comparison. The theme must be set before this, because it selects whose points
            // are read.
            season.beforeThemaPoint = PointsOf(ThemePoints(server, season), season.themaId);
        });
    server.OnPlayer<RequestUnionStruggleChangeTeamMember, ResponseUnionStruggleChangeTeamMember>(
        "/event/unionStruggle/changeTeamMember",
        [](PlayerAccount& player, const RequestUnionStruggleChangeTeamMember& request, auto&) {
            // Needs no MarkUse, because equipment stays with the place when its style changes.
            ChangeMembers(player, TeamAt(player.unionSeason.teams, request.teamNum), request.teamIndexList);
        });
    server.OnPlayer<RequestUnionStruggleChangeFormation, ResponseUnionStruggleChangeFormation>(
        "/event/unionStruggle/changeFormation",
        [&server](PlayerAccount& player, const RequestUnionStruggleChangeFormation& request, auto&) {
            ChangeFormation(server, TeamAt(player.unionSeason.teams, request.teamNum), request.formationId);
        });
    server.OnPlayer<RequestUnionStruggleChangeEquipment, ResponseUnionStruggleChangeEquipment>(
        "/event/unionStruggle/changeEquipment",
        [](PlayerAccount& player, const RequestUnionStruggleChangeEquipment& request, auto&) {
            ChangeEquipment(player, TeamAt(player.unionSeason.teams, request.teamNum), request.styleId,
                            request.styleEquipList, {});
            // Pieces may have moved between slots, so their use status is worked out again.
            MarkUse(player);
        });
    server.OnPlayer<RequestUnionStruggleChangeAbility, ResponseUnionStruggleChangeAbility>(
        "/event/unionStruggle/changeAbility",
        [](PlayerAccount& player, const RequestUnionStruggleChangeAbility& request, auto&) {
            ChangeAbilities(TeamAt(player.unionSeason.teams, request.teamNum), request.styleId,
                            request.abilityIdList);
        });
    server.OnPlayer<RequestUnionStruggleRecoverStamina, ResponseUnionStruggleRecoverStamina>(
        "/event/unionStruggle/recoverStamina",
        [](PlayerAccount& player, const RequestUnionStruggleRecoverStamina& request,
           ResponseUnionStruggleRecoverStamina& reply) {
            CheckTheme(player, request.themaId);
            UnionSeason& season = player.unionSeason;
            // Two limits apply: the maximum stamina and what is left of the day's purchases. With
            // 2 points of stamina and 1 purchase left, `most` is at most 3, so only one point can
            // be bought.
            int most = std::min(GameDefine::UNION_DECISIVE_BATTLE_STAMINA_MAX,
                                season.stamina + season.staminaRecoverCount);
            BuyStamina(player, season.stamina, request.recovery, most,
                       GameDefine::UNION_DECISIVE_BATTLE_GEM_CONSUMED);
            reply.stamina = season.stamina;
            // Lowers the remaining purchases only now, after BuyStamina has accepted the amount,
            // and sends the new count.
            reply.staminaRecoverCount = season.staminaRecoverCount -= request.recovery;
            reply.remainFreeStone = player.info.stone.freeStone;
            reply.remainPaidStone = player.info.stone.paidStone;
        });
    server.OnPlayer<RequestUnionStruggleStartBattle, ResponseUnionStruggleStartBattle>(
        "/event/unionStruggle/startBattle",
        [&server](PlayerAccount& player, const RequestUnionStruggleStartBattle& request,
                  ResponseUnionStruggleStartBattle& reply) {
            BeginUnionBattle(server, player, request);
            // Read after the battle has begun, so the client sees the stamina with the cost
            // already taken off.
            reply.stamina = player.unionSeason.stamina;
        });
    server.OnPlayer<RequestUnionStruggleEndBattle, ResponseUnionStruggleEndBattle>(
        "/event/unionStruggle/endBattle",
        [&server](PlayerAccount& player, const RequestUnionStruggleEndBattle& request,
                  ResponseUnionStruggleEndBattle& reply) { EndUnionBattle(server, player, request, reply); });
});

}
}
