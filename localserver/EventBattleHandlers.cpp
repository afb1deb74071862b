/*
 * Runs the stages of battle events: it lists them, starts and ends their battles, skips them and
 * refills the stamina they cost. A start spends stamina and notes the stage in
 * `player.field.stageId`, from which the end of the battle takes it. Points won are turned into a
 * rank by Evaluate, and the best points per stage, kept in `player.field.stagePoints`, decide
 * which later stages open and which can be skipped. Battles and skips share Earn for their
 * rewards, which judges the points without the party's bonus.
 */
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/StatusEffectType.h"
#include "game/net/api/EventBattleAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/EventStamina.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"
#include "localserver/QuestProgress.h"
#include "localserver/Teams.h"

namespace localserver {
namespace {

using namespace solvane;

const BattleEventMasterData& EventRow(GameServer& server, int eventId) {
    auto* row = server.Find<&BattleEventMasterData::battleEventId>("BattleEventMaster", eventId);
    if (!row) throw Refusal{"1002", fmt::format("there is no battle event {}", eventId)};
    return *row;
}

const BattleEventQuestMasterData& StageRow(GameServer& server, int stageId) {
    auto* row = server.Find<&BattleEventQuestMasterData::battleQuestId>("BattleEventQuestMaster", stageId);
    if (!row) throw Refusal{"1002", fmt::format("there is no event stage {}", stageId)};
    return *row;
}

// Finds the rank for `points` as the client does. Each rank's `point` is its upper limit. Returns the first
// rank whose limit is higher than `points`, or else the highest rank. For 0 points, the rank's type is -1.
MarathonEventEvaluationMasterData Evaluate(GameServer& server, const BattleEventQuestMasterData& stage,
                                           int points) {
    if (points == 0) return {.evaluationTypeId = -1};
    auto ranks = server.FindAll<&MarathonEventEvaluationMasterData::evaluationGroupId>(
        "MarathonEventEvaluationMaster", stage.evaluationGroupId);
    // The loop below takes the first limit above the points, so it needs the ranks in rising
    // order.
    ranks.SortBy<&MarathonEventEvaluationMasterData::evaluationTypeId>();
    // With limits of 100, 500 and 1000, 99 points give the first rank and 100 the second, as a
    // limit itself belongs to the next rank. 5000 points pass every limit and fall through to the
    // last.
    for (auto rank : ranks)
        if (rank->point > points) return *rank;
    return *ranks.back();
}

// Returns the points, increased by the event's bonuses for the party's styles and equipment.
int WithBonus(GameServer& server, PlayerAccount& player, int stageId, int points, int64_t time) {
    auto& parties = player.info.partyList;
    const auto party =
        std::ranges::find(parties, player.info.currentPartyNum, &UserInfo::PartyData::partyNum);
    // Without a current party there is no bonus, and the points are returned unchanged.
    if (party == parties.end()) return points;
    std::vector<Fighter> fighters;
    // A `styleId` of 0 marks an empty place in the party.
    for (auto& member : party->detailList)
        if (member.styleId != 0)
            fighters.push_back(FighterOf(server, player, member.styleId, SlotsOf(member)));
    return WithPointBonus(server, stageId, points, fighters, time);
}

// Returns 0 for a stage that has no entry yet, without adding one.
int BestPoints(const PlayerAccount& player, int stageId) {
    auto best = player.field.stagePoints.find(stageId);
    return best == player.field.stagePoints.end() ? 0 : best->second;
}

// A stage is open if it has no prerequisite, or if the best points in the earlier stage reach the
// required rank there. An earlier stage without points has rank -1 and so falls short of any
// requirement of 0 or more. The event's period isn't looked at here; callers use CheckPeriod for
// that.
bool IsOpen(GameServer& server, const PlayerAccount& player, const BattleEventQuestMasterData& stage) {
    int before = stage.startConditionQuestId;
    return before == 0 ||
           Evaluate(server, StageRow(server, before), BestPoints(player, before)).evaluationTypeId >=
               stage.startConditionEvaluation;
}

// Draws with a chance of `percent` in 100: 30 gives the weights 30 and 70. Values above 100 leave
// weight 0 for the failure, and values of 0 or less are false without a draw.
bool Happens(int percent) {
    return percent > 0 && PickWeighted({{1, percent}, {0, std::max(100 - percent, 0)}}) == 1;
}

// Gives at most one drop. The normal drop is drawn only after the rare one has failed, so chances
// of 10 and 50 percent mean 10 percent rare, 45 percent normal and 45 percent nothing. Skipped
// battles have their own chances and reward groups. The `true` in the result marks a rare drop.
IoDropReward DrawDrop(GameServer& server, PlayerAccount& player,
                      const MarathonEventEvaluationMasterData& rank, bool skipped) {
    if (Happens(skipped ? rank.skipRareDropProbability : rank.rareDropProbability)) {
        const int group = skipped ? rank.skipRareDropRewardGroupId : rank.rareDropRewardGroupId;
        return {GiveRewards(server, player, RollRewards(server, group)), true};
    }
    if (Happens(skipped ? rank.skipDropProbability : rank.dropProbability)) {
        const int group = skipped ? rank.skipDropRewardGroupId : rank.dropRewardGroupId;
        return {GiveRewards(server, player, RollRewards(server, group))};
    }
    return {};
}

// Gives the rewards for a battle. `points` are the points that the player has won in the battle, or for a
// skipped battle the player's best points in this stage.
template <class Result> void Earn(GameServer& server, PlayerAccount& player,
                                  const BattleEventQuestMasterData& stage, int points, bool skipped,
                                  ApiResponseStructBase& reply, Result& result) {
    // The rank is found from the points without the bonus, which is added further down only to the
    // amount of the event's item.
    auto rank = Evaluate(server, stage, points);
    result.evaluation = rank.evaluationTypeId;
    // The lowest rank gives no experience and completes no mission. Otherwise the player could retreat at
    // once and still get both.
    const bool is_success = rank.evaluationTypeId > 0;
    auto rewards = RollRewards(server, rank.evaluationRewardGroupId);
    if (is_success)
        rewards.push_back({int(ItemType::PlayerExperience), GameDefine::ITEM_PLAYER_EXP, stage.playerExp});
    // The player's experience is given in the same call as the rank's own rewards, so the client
    // sees them in one list.
    result.evaluationReward = GiveRewards(server, player, rewards);
    result.dropReward = DrawDrop(server, player, rank, skipped);
    result.point = {int(ItemType::Event), EventRow(server, stage.battleEventId).itemId,
                    WithBonus(server, player, stage.battleQuestId, points, reply.timestamp)};
    // The event's points are paid out as an item, and this happens even for the lowest ranks,
    // since the return for those comes after it.
    player.Give(result.point.itemType, result.point.itemId, result.point.itemNum);
    if (!is_success) return;
    result.characterExpList = Train(server, player, reply, stage.characterExp);
    Achieve(server, player, reply, MissionCondition::Quest);
    Achieve(server, player, reply, MissionCondition::EventQuest, 1, stage.battleQuestId);
}

// Ends the battle that was started last, counts its points and gives the rewards. It doesn't check
// the event's period, so a battle begun in time can still be ended after the event closes.
void EndBattle(GameServer& server, PlayerAccount& player, const std::vector<int>& enemies,
               ResponseEventBattleEndBattle& reply) {
    // Reads the stage and clears it in one step, so that one start can't be rewarded twice.
    const BattleEventQuestMasterData& stage = StageRow(server, std::exchange(player.field.stageId, 0));
    int points = 0;
    // Each enemy counts as often as it appears in the list. If enemy 7 is worth 10 points and
    // enemy 9 is worth 25, then the list 7, 7, 9 gives 45. Enemies without a row in the stage's
    // group add nothing.
    for (auto row : server.FindAll<&EventEnemyPointMasterData::eventEnemyPointGroupId>(
             "EventEnemyPointMaster", stage.eventEnemyPointGroupId))
        points += row->point * int(std::ranges::count(enemies, row->enemyId));
    // A stage played for the first time gets a new entry of 0 here, which the next line then
    // raises.
    int& best = player.field.stagePoints[stage.battleQuestId];
    best = std::max(best, points);
    // The rewards follow this battle's points, even if an earlier battle was better. `reply` is
    // passed twice because it is also the object that receives the result.
    Earn(server, player, stage, points, false, reply, reply);
    // Beaten enemies count for missions whatever the rank, unlike the missions in Earn.
    Achieve(server, player, reply, MissionCondition::EnemiesBeaten, int(enemies.size()),
            stage.questStartFieldId);
}

// Repeats the rewards of the player's best battle in the stage `skipCount` times, for items and
// stamina. The best points themselves don't change.
void Skip(GameServer& server, PlayerAccount& player, const RequestEventBattleSkipData& request,
          ResponseEventBattleSkipData& reply) {
    const BattleEventQuestMasterData& stage = StageRow(server, request.battleQuestId);
    CheckPeriod(server, EventQuestType::BattleEvent, stage.battleEventId, reply.timestamp);
    int staminaGroup = EventRow(server, stage.battleEventId).staminaGroupId;
    int points = BestPoints(player, stage.battleQuestId), count = request.skipCount;
    // Everything is checked before anything is taken. The lower bound also keeps the amounts below
    // from being zero or negative.
    if (count < 1 || count > stage.maxSkip ||
        Evaluate(server, stage, points).evaluationTypeId < stage.skipEvaluation)
        throw Refusal{"1002", "the stage can't be skipped with this request"};
    player.Take(stage.skipConsumeItemType, stage.skipConsumeItemId, count);
    SpendStamina(server, player, staminaGroup, stage.consumeStamina * count, reply.timestamp);
    // Each skip draws its own rewards and drop into a new entry of the list, while the points are
    // the same each time.
    for (int i = 0; i < count; ++i)
        Earn(server, player, stage, points, true, reply, reply.skipResult.emplace_back());
    reply.battleTicketInfo = StaminaOf(server, player, staminaGroup, reply.timestamp);
}

const RequestHandlers eventBattleHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestEventBattleGetInfoData, ResponceEventBattleGetInfoData>(
        "/event/battle/getInfo", [&server](PlayerAccount& player, auto& request, auto& reply) {
            for (auto stage : server.FindAll<&BattleEventQuestMasterData::battleEventId>(
                     "BattleEventQuestMaster", request.battleEventId)) {
                int best = BestPoints(player, stage->battleQuestId);
                // An open stage counts as cleared once its best points are above 0, whatever the
                // rank. A closed stage is sent with status 0 instead.
                QuestStatusType status = best > 0 ? QuestStatusType::Clear : QuestStatusType::InProgress;
                reply.battleQuestList.push_back(
                    {stage->battleQuestId, IsOpen(server, player, *stage) ? int(status) : 0, best});
            }
            reply.battleTicketInfo = StaminaOf(
                server, player, EventRow(server, request.battleEventId).staminaGroupId, reply.timestamp);
        });
    server.AddPlayerHandler<RequestEventBattleStartBattle, ApiResponseStructBase>(
        "/event/battle/startBattle", [&server](PlayerAccount& player, auto& request, auto& reply) {
            const BattleEventQuestMasterData& stage = StageRow(server, request.battleQuestId);
            CheckPeriod(server, EventQuestType::BattleEvent, stage.battleEventId, reply.timestamp);
            if (!IsOpen(server, player, stage))
                throw Refusal{"1002", fmt::format("the event stage {} is not open", request.battleQuestId)};
            // The stamina is paid at the start, so a battle that is given up has still cost it.
            SpendStamina(server, player, EventRow(server, stage.battleEventId).staminaGroupId,
                         stage.consumeStamina, reply.timestamp);
            // Set last, so that a refused start leaves the stage of an earlier one untouched.
            player.field.stageId = stage.battleQuestId;
        });
    server.AddPlayerHandler<RequestEventBattleEndBattle, ResponseEventBattleEndBattle>(
        "/event/battle/endBattle", [&server](PlayerAccount& player, auto& request, auto& reply) {
            EndBattle(server, player, request.enemyList, reply);
        });
    server.AddPlayerHandler("/event/battle/skip", &Skip);
    server.AddPlayerHandler<RequestEventBattleRecoverData, ResponseEventBattleRecoverData>(
        "/event/battle/recover", [&server](PlayerAccount& player, auto& request, auto& reply) {
            CheckPeriod(server, EventQuestType::BattleEvent, request.battleEventId, reply.timestamp);
            int staminaGroup = EventRow(server, request.battleEventId).staminaGroupId;
            reply.consumeItemList = RefillStamina(server, player, staminaGroup, reply.timestamp);
            // Read after the refill, so that the reply shows the new stamina.
            reply.battleTicketInfo = StaminaOf(server, player, staminaGroup, reply.timestamp);
        });
});

}
}
