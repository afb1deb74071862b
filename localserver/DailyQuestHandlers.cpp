/*
 * Answers the requests that start, end or skip a daily quest, retire a quest or buy back tries,
 * and also the one that ends a battle in the field. Starting a daily quest only checks that a try
 * is left; the try is used up when the battle ends with a clear, or at once for a skip. The used
 * tries are counted per group in the player's DailyQuestUserInfo, which the code reaches through
 * TriesOf so that BeginDay has run before the counts are read. Ending and skipping both pay
 * through PayQuest, but only a won battle can bring the first reward.
 */
#include "game/data/GameClock.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"
#include "localserver/QuestProgress.h"

namespace localserver {
namespace {

using namespace solvane;

// The experience handed to Train for a rewarded field battle, whatever enemies took part in it.
constexpr int battleExp = 20;

const DailyQuestMasterData& DailyQuest(GameServer& server, int questId) {
    auto* quest = server.Find<&DailyQuestMasterData::dailyQuestId>("DailyQuestMaster", questId);
    if (!quest) throw Refusal{"1002", fmt::format("there is no daily quest {}", questId)};
    return *quest;
}

// Runs BeginDay before the lookup, so that callers see the counts after any change of day has been
// handled. The result refers to the entry in the player's own list, so changes to its counters
// stay with the player.
DailyQuestUserInfo& TriesOf(GameServer& server, PlayerAccount& player, int groupId, int64_t now) {
    BeginDay(server, player, now);
    auto& groups = player.info.dailyQuestUserInfo;
    auto found = std::ranges::find(groups, groupId, &DailyQuestUserInfo::groupId);
    if (found == groups.end())
        throw Refusal{"1002", fmt::format("there is no group {} of daily quests", groupId)};
    return *found;
}

// Returns the player's tries in a group of daily quests, and throws Refusal if the group is closed. The end
// of a quest uses TriesOf instead, as the group may have closed during the battle.
DailyQuestUserInfo& OpenTriesOf(GameServer& server, PlayerAccount& player, int groupId, int64_t now) {
    auto* row = server.Find<&DailyQuestGroupMasterData::dailyQuestGroupId>("DailyQuestGroupMaster", groupId);
    // A group without a row is refused just like a closed one. The opening hours are compared with
    // Japan time, not with the raw `now`.
    if (!row || !row->IsOpen(JapanTime(now)))
        throw Refusal{"1002", fmt::format("the group {} of daily quests is not open", groupId)};
    return TriesOf(server, player, groupId, now);
}

// How many tries the player has left today. Always 0 for groups without a limit, whose `tryMaxCnt` is 0.
int TriesLeft(const DailyQuestUserInfo& group) { return group.tryMaxCnt - group.tryCntDay; }
// Adds `count` to the tries used today, but not beyond the maximum. A battle counts only when it ends, and
// the player may have used up the last tries by skipping quests during the battle.
void UseTries(DailyQuestUserInfo& group, int count) {
    // With a maximum of 3 and 3 tries used, one more still gives 3, so TriesLeft can't turn
    // negative here. In a group whose `tryMaxCnt` is 0 the count stays at 0.
    group.tryCntDay = std::min(group.tryCntDay + count, group.tryMaxCnt);
}

// Rolls the quest's rewards once and gives them to the player. Both a won battle and each single
// skip come through here, so a campaign affects them alike.
IoItemResult PayQuest(GameServer& server, PlayerAccount& player, const DailyQuestMasterData& quest,
                      int64_t now) {
    std::vector<solvane::ItemData> rewards = RollRewards(server, quest.rewardGroupId);
    for (auto& campaign : server.Rows<DailyQuestCampaignMasterData>("DailyQuestCampaignMaster")) {
        if (!campaign.IsOpen(JapanTime(now))) continue;
        // RATE is a percentage: at 150, a reward of 10 items would become 15. The multiplication
        // comes before the division so that the fraction isn't lost early. The loop ends after the
        // first open campaign, so overlapping campaigns don't multiply each other.
        for (solvane::ItemData& item : rewards)
            item.itemNum = item.itemNum * DailyQuestCampaignMasterData::RATE / 100;
        break;
    }
    return GiveRewards(server, player, rewards);
}

// Throws Refusal unless `count` tries can be used now. With a maximum of 3 and 1 used, a count of
// 2 passes and 3 is refused. A maximum of 0 means no limit, which needs its own test because
// TriesLeft is 0 for such groups. Counts below 1 are refused in either case.
void CheckTries(const DailyQuestUserInfo& group, int count) {
    bool limited = group.tryMaxCnt > 0;
    if (count < 1 || (limited && count > TriesLeft(group)))
        throw Refusal{"1002", "there are not that many tries left today"};
}

void EndFieldBattle(GameServer& server, PlayerAccount& player, int generateId, ResponseBattleEndData& reply) {
    // The enemies are looked up before MarkRemoved changes the state of this object, as their
    // reward group, number and field are needed afterwards.
    FieldEnemies beaten = EnemiesAt(server, generateId, reply.timestamp);
    // Rewards, experience and mission progress depend on this result, so a request for which
    // MarkRemoved returns false earns nothing. The list of removed objects is still sent below.
    if (MarkRemoved(server, player, generateId, reply.timestamp)) {
        reply.reward = GiveRewards(server, player, RollRewards(server, beaten.rewardGroupId));
        reply.characterExpList = Train(server, player, reply, battleExp);
        Achieve(server, player, reply, MissionCondition::EnemiesBeaten, int(beaten.enemies.size()),
                beaten.fieldId);
    }
    reply.onceFieldGenerateIdDataList = RemovedObjects(player, reply.timestamp);
}

// Closes the player's current daily quest and, if it was won, uses a try and pays the rewards. The
// quest's id comes from the player's state and not from the request, so the client can't name
// another quest here.
void EndDailyQuest(GameServer& server, PlayerAccount& player, bool isClear, ResponceEndDailyQuest& reply) {
    const DailyQuestMasterData& quest = DailyQuest(server, CurrentQuest(player, QuestTypes::Daily).questId);
    EndQuest(player, QuestTypes::Daily);
    reply.currentQuestDatas = QuestsOf(player);
    // A lost battle returns before UseTries, so it costs no try. The quest is already closed by
    // then, and the reply already has the new quest list.
    if (!isClear) return;
    DailyQuestUserInfo& tries = TriesOf(server, player, quest.dailyQuestGroupId, reply.timestamp);
    // The start of the quest sets `hasNewTries` to false. If it is true by now, this battle isn't
    // charged to the tries. The flag is read after TriesOf, and so after BeginDay.
    if (!player.field.hasNewTries) UseTries(tries, 1);
    // This test must come before SetQuestStatus records the clear below, or the first reward would
    // never be given.
    if (!IsCleared(player, quest.dailyQuestId))
        reply.firstReward = GiveRewards(server, player, FirstRewards(server, quest.firstRewardId));
    reply.questReward = PayQuest(server, player, quest, reply.timestamp);
    SetQuestStatus(player, quest.dailyQuestId, QuestTypes::Daily, QuestStatusType::Clear);
    Achieve(server, player, reply, MissionCondition::Quest);
    Achieve(server, player, reply, MissionCondition::DailyBattle);
}

// Pays a quest `skipCount` times without a battle, for tickets and tries. Unlike the end of a
// battle, it goes through OpenTriesOf, so the group must be open at this moment.
void SkipDailyQuest(GameServer& server, PlayerAccount& player, const RequestSkipDailyQuest& request,
                    ResponceSkipDailyQuest& reply) {
    const DailyQuestMasterData& quest = DailyQuest(server, request.questId);
    if (!IsCleared(player, request.questId)) throw Refusal{"1002", "the quest was never cleared"};
    DailyQuestUserInfo& group = OpenTriesOf(server, player, quest.dailyQuestGroupId, reply.timestamp);
    // Checked before any ticket is taken. It also rules out a count of 0 or less, which the calls
    // below rely on.
    CheckTries(group, request.skipCount);
    player.Take(int(ItemType::QuestSkipTicket), GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, request.skipCount);
    UseTries(group, request.skipCount);
    // Each skip rolls its own rewards and adds its own entry to the list, so three skips can bring
    // three different results.
    for (int i = 0; i < request.skipCount; ++i)
        reply.skipRewardList.push_back(PayQuest(server, player, quest, reply.timestamp));
    reply.skipLimit = TriesLeft(group);
    reply.currentQuestDatas = QuestsOf(player);
    Achieve(server, player, reply, MissionCondition::Quest, request.skipCount);
    Achieve(server, player, reply, MissionCondition::DailyBattle, request.skipCount);
}

// Ties each request path to its handler. The lambdas keep a reference to `server`, which therefore
// has to outlive them.
const RequestHandlers dailyQuestHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestBattleEndData, ResponseBattleEndData>(
        "/quest/endBatle", [&server](PlayerAccount& player, auto& request, auto& reply) {
            EndFieldBattle(server, player, request.generateId, reply);
        });
    server.AddPlayerHandler<RequestQuestRetire, ResponceQuestRetire>(
        "/quest/retire", [](PlayerAccount& player, auto& request, auto& reply) {
            // Retiring closes the quest of the type named in the request. It touches no tries and
            // gives no rewards.
            EndQuest(player, QuestTypes(request.questType));
            reply.currentQuestDatas = QuestsOf(player);
        });
    server.AddPlayerHandler<RequestStartDailyQuest, ResponceStartDailyQuest>(
        "/quest/daily/start", [&server](PlayerAccount& player, auto& request, auto& reply) {
            const DailyQuestMasterData& quest = DailyQuest(server, request.questId);
            // A `startConditionQuestId` of 0 means that the quest has no prerequisite.
            if (quest.startConditionQuestId != 0 && !IsCleared(player, quest.startConditionQuestId))
                throw Refusal{"1002", fmt::format("the daily quest {} is not open", request.questId)};
            // Makes sure that one try is left but doesn't use it; EndDailyQuest does that after a
            // win.
            CheckTries(OpenTriesOf(server, player, quest.dailyQuestGroupId, reply.timestamp), 1);
            BeginQuest(player, request.questId, QuestTypes::Daily);
            player.field.hasNewTries = false;
            ShowQuest(server, player, request.questId, reply);
            // Remove the field's regular enemies, which are absent during the quest.
            std::erase_if(reply.enemyDatas, [&](const EnemyDataAPI& group) {
                const auto* slot = server.Find<&FieldGenerateIdMasterData::GenerateId>(
                    "FieldGenerateIdMaster", group.generateId);
                // Groups without a row in the table are kept, as are those that belong to this
                // quest.
                return slot && slot->QuestId != request.questId;
            });
        });
    server.AddPlayerHandler("/quest/daily/skip", &SkipDailyQuest);
    server.AddPlayerHandler<RequestEndDailyQuest, ResponceEndDailyQuest>(
        "/quest/daily/end", [&server](PlayerAccount& player, auto& request, auto& reply) {
            EndDailyQuest(server, player, request.isClear != 0, reply);
        });
    server.AddPlayerHandler<RequestRecoverTryCount, ResponceRecoverTryCount>(
        "/quest/daily/recover", [&server](PlayerAccount& player, auto& request, auto& reply) {
            DailyQuestUserInfo& group = OpenTriesOf(server, player, request.groupId, reply.timestamp);
            // Only used tries can be bought back, so a player never has more tries than at the beginning of
            // the day.
            int most = std::min(group.recoverMaxCnt - group.recoverCntDay, group.tryCntDay);
            // If 5 tries are sold a day, 3 of them are bought and only 1 try is used, then `most`
            // is 1. In a group without a limit no try ever counts as used, so `most` can't exceed
            // 0 and every request is refused.
            if (request.recoverCnt < 1 || request.recoverCnt > most)
                throw Refusal{"1002", "no more tries are sold today"};
            SpendGems(player, request.recoverCnt * GameDefine::DAILY_QUEST_CHARENGE_PRICE);
            group.recoverCntDay += request.recoverCnt;
            group.tryCntDay -= request.recoverCnt;
            reply.tryCount = TriesLeft(group);
        });
});

}
}
