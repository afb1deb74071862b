/*
 * Answers the client's mission requests, counts achievements, and settles missions whose day or
 * period has ended. The state lives in player.rewards: the missions, the day they were last reset,
 * and the expired rewards not yet reported to the client. OpenMissions runs EndMissions first, so
 * that earned rewards reach the present box before daily missions are removed and added afresh.
 * Achieve and CountStories then raise progress and set clearStatus; receiveStatus is set when the
 * player collects a reward or when SendEarned sends it. Whatever was sent waits in `expired` until
 * the next mission list carries it to the client.
 */
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/net/api/MissionAPI.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"
#include "localserver/QuestProgress.h"

namespace localserver {
namespace {

using namespace solvane;

// The values of challengeType in ChallengeGroupMaster, numbered from 1 so that 0 can stand for a
// closed group.
enum Tab { Daily = 1, Main, Limited, Title };

// The result is null for an id that the table doesn't have. A player's list can hold such an id,
// so callers test for it.
const ChallengeMasterData* MissionRow(GameServer& server, int missionId) {
    return server.Find<&ChallengeMasterData::challengeId>("ChallengeMaster", missionId);
}

// The number of the menu's tab that shows the group's missions; 0 before and after the group's period.
int MissionTab(GameServer& server, int groupId, int64_t now) {
    auto* group = server.Find<&ChallengeGroupMasterData::challengeGroupId>("ChallengeGroupMaster", groupId);
    // A group is open from its opening time up to, but not including, its closing time. An unknown
    // group counts as closed.
    bool open = group && group->GetOpenDateEpoch() <= now && now < group->GetCloseDateEpoch();
    return open ? group->challengeType : 0;
}

// Sends the rewards of a completed mission to the present box if the player hasn't received them.
void SendEarned(GameServer& server, PlayerRewards& rewards, MissionData& mission, int64_t now) {
    // The exchange marks the reward as received while testing it, so a second call for the same
    // mission sends nothing. clearStatus is tested first, so an unfinished mission keeps its
    // receiveStatus.
    if (mission.clearStatus != 1 || std::exchange(mission.receiveStatus, 1) == 1) return;
    ExpiredItem expired{.challengeId = mission.challengeId};
    for (auto reward : server.FindAll<&ChallengeRewardMasterData::challengeId>("ChallengeRewardMaster",
                                                                               mission.challengeId)) {
        // Each reward row becomes a present of its own, which can be collected until
        // presentLifetime has passed. The same item is noted in `expired` for the client.
        const solvane::ItemData item = {reward->itemType, reward->itemId, reward->itemNum};
        rewards.Send(item, PresentSource::ExpiryChallenge, std::to_string(mission.challengeId), "",
                     now + presentLifetime);
        expired.items.presentList.push_back(item);
    }
    // A mission without reward rows is recorded too, with an empty list of presents.
    rewards.expired.push_back(std::move(expired));
}

// Completes a mission if its condition is the title for winning a contest between unions, and the player has
// that title. The mission's reward is the same title, so the reward is marked as received.
void CompleteTitleMission(GameServer& server, const PlayerAccount& player, MissionData& mission) {
    const auto* condition = server.Find<&ChallengeConditionsMasterData::challengeId>(
        "ChallengeConditionsMaster", mission.challengeId);
    if (!condition || MissionCondition(condition->conditionsType) != MissionCondition::UnionTitle) return;
    const auto* reward =
        server.Find<&ChallengeRewardMasterData::challengeId>("ChallengeRewardMaster", mission.challengeId);
    // Replaces the whole mission. As receiveStatus is set too, neither SendEarned nor a request
    // from the client can pay the reward again, and missions that wait for this one can open.
    if (reward && std::ranges::count(player.info.titleList, reward->itemId) > 0)
        mission = {.challengeId = mission.challengeId, .clearStatus = 1, .receiveStatus = 1, .progress = 1};
}

// Closes the missions whose period is over, and resets the daily missions when a new day has begun.
void EndMissions(GameServer& server, PlayerAccount& player, int64_t now) {
    PlayerRewards& rewards = player.rewards;
    const int64_t day = DayOf(now, GameDefine::DAILY_QUEST_RESET_TIME);
    // Stores the new day while comparing, so only the first call of a day sees a new one.
    const bool is_new_day = std::exchange(rewards.missionDay, day) != day;
    // Looks at the group's state at `now`: a daily group whose period is over has tab 0 and
    // doesn't count as daily here.
    const auto is_daily = [&](const MissionData& mission) {
        const auto* row = MissionRow(server, mission.challengeId);
        return row && MissionTab(server, row->challengeGroupId, now) == Daily;
    };
    for (MissionData& mission : rewards.missions) {
        const auto* row = MissionRow(server, mission.challengeId);
        // Two cases lead to payment: the group isn't open, or a daily mission is left from an
        // earlier day. SendEarned ignores the missions that weren't completed or were already
        // paid. A mission without a row is left alone.
        const bool is_over =
            row && (MissionTab(server, row->challengeGroupId, now) == 0 || (is_new_day && is_daily(mission)));
        if (is_over) SendEarned(server, rewards, mission, now);
    }
    // Must come after the loop above, or completed daily missions would vanish with their rewards
    // unsent. They are erased because OpenMissions adds what isn't in the list, with fresh
    // progress. Missions of closed groups stay in the list.
    if (is_new_day) std::erase_if(rewards.missions, is_daily);
}

// A character level counts from conditionsNum upwards, so a row with 20 accepts 20 and 35 but not
// 19. Elsewhere 0 accepts every value, and another number accepts just itself.
bool Counts(const ChallengeConditionsMasterData& row, MissionCondition condition, int which) {
    if (condition == MissionCondition::CharacterLevel) return which >= row.conditionsNum;
    return row.conditionsNum == 0 || row.conditionsNum == which;
}

// Updates the progress of a mission that asks for completed stories. Stories that the player completed before
// the mission opened count too.
void CountStories(GameServer& server, const PlayerAccount& player, MissionData& mission) {
    const auto* row = MissionRow(server, mission.challengeId);
    // A completed mission is left as it is. This also keeps progress that already reaches the
    // required number away from the clamp below.
    if (!row || mission.clearStatus == 1) return;
    for (auto counted : server.FindAll<&ChallengeConditionsMasterData::challengeId>(
             "ChallengeConditionsMaster", mission.challengeId)) {
        if (MissionCondition(counted->conditionsType) != MissionCondition::StoryQuest) continue;
        // Counts from the player's quest list instead of adding to the old progress, so repeated
        // calls don't count a story twice.
        const int64_t ended = std::ranges::count_if(player.info.questStatusList, [&](auto& quest) {
            return quest.questType == int(QuestTypes::Main) && quest.status == int(QuestStatusType::Clear) &&
                   Counts(*counted, MissionCondition::StoryQuest, quest.questId);
        });
        // Progress neither falls nor passes the required number. With progress 5 of 10, 3 ended
        // stories leave 5, 7 give 7, and 12 give 10. std::clamp needs its lower bound to be no
        // greater than its upper one, so progress must not exceed conditionsRequiredNum here.
        mission.progress = std::clamp<int64_t>(ended, mission.progress, row->conditionsRequiredNum);
        mission.clearStatus = mission.progress >= row->conditionsRequiredNum;
    }
}

// Adds the missions that are open to the player and not in the list yet; returns them.
std::vector<MissionData> OpenMissions(GameServer& server, PlayerAccount& player, int64_t now) {
    // Must run before the search below, so that daily missions removed for a new day are added
    // again in the same call.
    EndMissions(server, player, now);
    std::vector<MissionData>& missions = player.rewards.missions;
    std::vector<MissionData> opened;
    for (const ChallengeMasterData& row : server.Rows<ChallengeMasterData>("ChallengeMaster")) {
        // Searches the player's list, which doesn't change during the loop. A mission opened in
        // this call therefore can't open its successor until a later call, even if CountStories
        // completes it at once.
        auto find = [&](int id) { return std::ranges::find(missions, id, &MissionData::challengeId); };
        if (find(row.challengeId) != missions.end()) continue;
        auto condition = find(row.openConditionsId);
        // In the town, a mission opens when the previous one is completed. Elsewhere the player must also
        // have received the previous mission's reward.
        const auto needed = row.isTown ? &MissionData::clearStatus : &MissionData::receiveStatus;
        // Picks the status to test through a pointer to member. If the previous mission has
        // clearStatus 1 and receiveStatus 0, a town mission opens and another one doesn't.
        if (row.openConditionsId != 0 && (condition == missions.end() || (*condition).*needed != 1)) continue;
        // Counts the stories before the mission is copied to the player's list, so that the list
        // and the returned copy agree. A mission can thus be complete the moment it opens.
        CountStories(server, player, opened.emplace_back(MissionData{.challengeId = row.challengeId}));
    }
    // Can move the elements of the player's list; references and iterators taken before this call
    // must not be used after it.
    missions.insert(missions.end(), opened.begin(), opened.end());
    return opened;
}

void ListMissions(GameServer& server, PlayerAccount& player, int type, ResponceMissionListData& reply) {
    // An update may have lowered the number that a mission requires.
    for (MissionData& mission : player.rewards.missions)
        if (const auto* row = MissionRow(server, mission.challengeId);
            row && mission.progress >= row->conditionsRequiredNum)
            mission.clearStatus = 1;
    // Comes after the loop above, because EndMissions sends rewards for completed missions only. A
    // mission completed by a lowered requirement is thus still paid if its day or period has just
    // ended.
    OpenMissions(server, player, reply.timestamp);
    // Missions that were opened earlier are brought up to date as well, before they are copied
    // into the reply.
    for (MissionData& mission : player.rewards.missions) {
        CountStories(server, player, mission);
        CompleteTitleMission(server, player, mission);
    }
    // Empties the list while handing it over, so each expired reward is reported once.
    reply.expiredList = std::exchange(player.rewards.expired, {});
    for (const MissionData& mission : player.rewards.missions) {
        auto* row = MissionRow(server, mission.challengeId);
        if (!row) continue;
        // Stands before the filter, so town missions are sent whichever tab is requested.
        if (row->isTown) reply.townChallengeList.push_back(mission);
        int tab = MissionTab(server, row->challengeGroupId, reply.timestamp);
        // With type 0 all tabs pass. Missions of closed groups then pass as well, but tab 0 fits
        // none of the lists below.
        if (type != 0 && type != tab) continue;
        if (tab == Daily) reply.dailyChallengeList.push_back(mission);
        if (tab == Main) reply.mainChallengeList.push_back(mission);
        if (tab == Title) reply.titleChallengeList.push_back(mission);
        if (tab != Limited) continue;
        auto& groups = reply.eventChallengeList;
        // The reply nests limited missions under their group; the first mission of a group creates
        // its entry, and later ones join it.
        auto group = std::ranges::find(groups, row->challengeGroupId, &EventMissionData::challengeGroupId);
        if (group == groups.end())
            group = groups.insert(groups.end(), {.challengeGroupId = row->challengeGroupId});
        group->challengeList.push_back(mission);
    }
}

void ReceiveRewards(GameServer& server, PlayerAccount& player, const RequestMissionGetData& request,
                    ResponceMissionGetData& reply) {
    // Settles ended missions before the requests are checked. A daily mission completed yesterday
    // has then gone to the present box and left the list, so it is refused here instead of being
    // paid twice.
    EndMissions(server, player, reply.timestamp);
    for (int id : request.challengeIdList) {
        auto mission = std::ranges::find(player.rewards.missions, id, &MissionData::challengeId);
        // A repeated id is refused as well, because its first pass has set receiveStatus.
        if (mission == player.rewards.missions.end() || mission->clearStatus != 1 ||
            mission->receiveStatus == 1)
            throw Refusal{"1002", fmt::format("there is no reward to collect for mission {}", id)};
        mission->receiveStatus = 1;
        for (auto row : server.FindAll<&ChallengeRewardMasterData::challengeId>("ChallengeRewardMaster", id))
            GiveGoods(server, player, {row->itemType, row->itemId, row->itemNum}, reply.rewardList);
    }
    // The client expects the player's total experience here, not what was gained.
    for (InsItemData& item : reply.rewardList.addItemList)
        if (item.itemType == int(ItemType::PlayerExperience)) item.itemNum = player.Count(item.itemId);
    // Must follow the loop over the ids: outside the town, missions open by the receiveStatus set
    // there. The second run of EndMissions inside finds the day already stored and the ended
    // missions already paid.
    reply.newChallengeList = OpenMissions(server, player, reply.timestamp);
}

const RequestHandlers missionHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestMissionListData, ResponceMissionListData>(
        "/challenge/list", [&server](PlayerAccount& player, auto& request, auto& reply) {
            ListMissions(server, player, request.challengeType, reply);
        });
    server.AddPlayerHandler("/challenge/get", &ReceiveRewards);
    server.AddPlayerHandler<RequestMissionReport, ResponceMissionReport>(
        "/challenge/report", [&server](PlayerAccount& player, auto& request, auto& reply) {
            if (request.arPicture) Achieve(server, player, reply, MissionCondition::ArPicture);
            if (request.gallery) Achieve(server, player, reply, MissionCondition::Gallery);
        });
});

}

// Erases the missions so that the next OpenMissions adds them with new progress. Missions of
// groups that opened before `since` keep theirs, as do missions whose row or group can't be found.
void RenewMissions(GameServer& server, PlayerAccount& player, int64_t since) {
    std::erase_if(player.rewards.missions, [&](MissionData& mission) {
        const auto* row = MissionRow(server, mission.challengeId);
        const auto* group = row ? server.Find<&ChallengeGroupMasterData::challengeGroupId>(
                                      "ChallengeGroupMaster", row->challengeGroupId)
                                : nullptr;
        if (!group || group->GetOpenDateEpoch() < since) return false;
        // Pays a completed but uncollected mission before it is erased; afterwards nothing would
        // show that a reward was due.
        SendEarned(server, player.rewards, mission, server.Now());
        return true;
    });
}

void Achieve(GameServer& server, PlayerAccount& player, ApiResponseStructBase& reply,
             MissionCondition condition, int count, int which) {
    // Opens missions before the loop takes iterators into the list. The returned copies tell which
    // missions are new in this call.
    const std::vector<MissionData> opened = OpenMissions(server, player, reply.timestamp);
    // A mission completed on opening, through stories that ended earlier, is reported here, since
    // the loop below skips completed missions.
    for (const MissionData& mission : opened)
        if (mission.clearStatus == 1) reply.challengeList.push_back(mission.challengeId);
    int dailyDone = 0;
    for (auto counted : server.FindAll<&ChallengeConditionsMasterData::conditionsType>(
             "ChallengeConditionsMaster", int(condition))) {
        auto mission =
            std::ranges::find(player.rewards.missions, counted->challengeId, &MissionData::challengeId);
        auto* row = MissionRow(server, counted->challengeId);
        if (mission == player.rewards.missions.end() || !row || mission->clearStatus == 1) continue;
        // If the mission has just opened, its progress already includes this story quest.
        const bool is_counted =
            condition == MissionCondition::StoryQuest &&
            std::ranges::find(opened, mission->challengeId, &MissionData::challengeId) != opened.end();
        // Missions outside their group's period gain no progress, although they may be in the
        // list.
        int tab = MissionTab(server, row->challengeGroupId, reply.timestamp);
        if (tab == 0 || is_counted || !Counts(*counted, condition, which)) continue;
        // Capped at the requirement: 4 of 5 with a count of 3 becomes 5, not 7.
        mission->progress = std::min<int64_t>(mission->progress + count, row->conditionsRequiredNum);
        if (mission->progress < row->conditionsRequiredNum) continue;
        mission->clearStatus = 1;
        reply.challengeList.push_back(mission->challengeId);
        dailyDone += tab == Daily;
    }
    // Completing daily missions is itself a condition: three completed by one achievement are
    // passed on as a count of 3. The recursion stops when a call completes no further daily
    // mission, which must happen because completed ones are skipped.
    if (dailyDone > 0) Achieve(server, player, reply, MissionCondition::DailyMissions, dailyDone);
}

}
