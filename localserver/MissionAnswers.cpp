/*
 * Answers the client's mission requests and counts what the player achieves. The shared state is
 * player.rewards.missions: OpenMissions adds a mission there, Achieve raises its progress and sets
 * clearStatus, and "/challenge/get" sets receiveStatus, which lets the following missions open.
 * Tabs and periods aren't stored with a mission but looked up in its group at the reply's
 * timestamp, so that timestamp must be set before a handler or Achieve runs.
 */
#include "game/data/master/MissionRows.h"
#include "game/net/api/MissionAPI.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"

namespace localserver {
namespace {

using namespace solvane;

// The values of challengeType, from 1 to 4. 0 is left free, as MissionTab returns it for a closed
// group.
enum Tab { Daily = 1, Main, Limited, Title };

const ChallengeMasterData* MissionRow(GameServer& server, int missionId) {
    return server.Find<&ChallengeMasterData::challengeId>("ChallengeMaster", missionId);
}

// 0 while the group's period has not begun, and once it has ended.
int MissionTab(GameServer& server, int groupId, int64_t now) {
    auto* group = server.Find<&ChallengeGroupMasterData::challengeGroupId>("ChallengeGroupMaster", groupId);
    // The closing time is exclusive: a group that closes at 5000 is open at 4999 and closed at
    // 5000.
    bool open = group && group->GetOpenDateEpoch() <= now && now < group->GetCloseDateEpoch();
    return open ? group->challengeType : 0;
}

// Adds the missions that are open to the player and not in the list yet; returns them.
std::vector<MissionData> OpenMissions(GameServer& server, PlayerAccount& player) {
    std::vector<MissionData>& missions = player.rewards.missions;
    std::vector<MissionData> opened;
    for (const ChallengeMasterData& row : server.Rows<ChallengeMasterData>("ChallengeMaster")) {
        auto find = [&](int id) { return std::ranges::find(missions, id, &MissionData::challengeId); };
        // A mission that is already listed keeps its progress.
        if (find(row.challengeId) != missions.end()) continue;
        auto condition = find(row.openConditionsId);
        // An openConditionsId of 0 means that no other mission must come first. Otherwise that
        // mission's reward must have been received; completing it isn't enough.
        if (row.openConditionsId != 0 && (condition == missions.end() || condition->receiveStatus != 1))
            continue;
        opened.push_back({.challengeId = row.challengeId});
    }
    // Appending can move the list's elements, so look up missions after this call and keep no
    // reference to them across it.
    missions.insert(missions.end(), opened.begin(), opened.end());
    return opened;
}

void ListMissions(GameServer& server, PlayerAccount& player, int type, ResponceMissionListData& reply) {
    OpenMissions(server, player);
    for (const MissionData& mission : player.rewards.missions) {
        auto* row = MissionRow(server, mission.challengeId);
        if (!row) continue;
        // This comes before the filter by tab, so town missions are sent for every requested type,
        // even while their group is closed.
        if (row->isTown) reply.townChallengeList.push_back(mission);
        int tab = MissionTab(server, row->challengeGroupId, reply.timestamp);
        // Type 0 asks for all tabs. A mission of a closed group then passes this test with tab 0,
        // but matches none of the lists below.
        if (type != 0 && type != tab) continue;
        if (tab == Daily) reply.dailyChallengeList.push_back(mission);
        if (tab == Main) reply.mainChallengeList.push_back(mission);
        if (tab == Title) reply.titleChallengeList.push_back(mission);
        if (tab != Limited) continue;
        auto& groups = reply.eventChallengeList;
        // Limited missions are bundled by group: two missions of group 5 and one of group 6 give
        // two entries, with two missions and one.
        auto group = std::ranges::find(groups, row->challengeGroupId, &EventMissionData::challengeGroupId);
        if (group == groups.end())
            group = groups.insert(groups.end(), {.challengeGroupId = row->challengeGroupId});
        group->challengeList.push_back(mission);
    }
}

const AnswerSet missionAnswers([](GameServer& server) {
    server.OnPlayer<RequestMissionListData, ResponceMissionListData>(
        "/challenge/list", [&server](PlayerAccount& player, const RequestMissionListData& request,
                                     ResponceMissionListData& reply) {
            ListMissions(server, player, request.challengeType, reply);
        });
    server.OnPlayer<RequestMissionGetData, ResponceMissionGetData>(
        "/challenge/get", [&server](PlayerAccount& player, const RequestMissionGetData& request,
                                    ResponceMissionGetData& reply) {
            for (int id : request.challengeIdList) {
                auto mission = std::ranges::find(player.rewards.missions, id, &MissionData::challengeId);
                // An id that appears twice in the request is refused the second time, because the
                // first pass has set receiveStatus.
                if (mission == player.rewards.missions.end() || mission->clearStatus != 1 ||
                    mission->receiveStatus == 1)
                    throw Refusal{"1002", fmt::format("no reward waits for mission {}", id)};
                mission->receiveStatus = 1;
                for (auto row :
                     server.FindAll<&ChallengeRewardMasterData::challengeId>("ChallengeRewardMaster", id))
                    GiveGoods(server, player, {row->itemType, row->itemId, row->itemNum}, reply.rewardList);
            }
            // Must follow the loop, since the receiveStatus set there is what opens the next
            // missions.
            reply.newChallengeList = OpenMissions(server, player);
        });
    server.OnPlayer<RequestMissionReport, ResponceMissionReport>(
        "/challenge/report",
        [&server](PlayerAccount& player, const RequestMissionReport& request, ResponceMissionReport& reply) {
            if (request.arPicture) Achieve(server, player, reply, MissionCondition::ArPicture);
            if (request.gallery) Achieve(server, player, reply, MissionCondition::Gallery);
        });
});

}

// For CharacterLevel, conditionsNum is the lowest level that counts: 20 accepts level 35 but not
// 19. For other conditions it must match exactly, and 0 accepts everything.
static bool Counts(const ChallengeConditionsMasterData& row, MissionCondition condition, int which) {
    if (condition == MissionCondition::CharacterLevel) return which >= row.conditionsNum;
    return row.conditionsNum == 0 || row.conditionsNum == which;
}

void Achieve(GameServer& server, PlayerAccount& player, ApiResponseStructBase& reply,
             MissionCondition condition, int count, int which) {
    // Opens missions first, so that this achievement already counts for them, and before the
    // iterators below are taken.
    OpenMissions(server, player);
    int dailyDone = 0;
    for (auto counted : server.FindAll<&ChallengeConditionsMasterData::conditionsType>(
             "ChallengeConditionsMaster", int(condition))) {
        auto mission =
            std::ranges::find(player.rewards.missions, counted->challengeId, &MissionData::challengeId);
        auto* row = MissionRow(server, counted->challengeId);
        // Skipping completed missions also keeps them from being reported to the client again.
        if (mission == player.rewards.missions.end() || !row || mission->clearStatus == 1) continue;
        int tab = MissionTab(server, row->challengeGroupId, reply.timestamp);
        if (tab == 0 || !Counts(*counted, condition, which)) continue;
        // Progress stops at the required number: 8 of 10 plus a count of 5 gives 10.
        mission->progress = std::min<int64_t>(mission->progress + count, row->conditionsRequiredNum);
        if (mission->progress < row->conditionsRequiredNum) continue;
        mission->clearStatus = 1;
        reply.challengeList.push_back(mission->challengeId);
        dailyDone += tab == Daily;
    }
    // Completed daily missions are an achievement themselves; two completed above are passed on as
    // a count of 2. The recursion ends because each further call needs a newly completed mission,
    // and completed ones are skipped.
    if (dailyDone > 0) Achieve(server, player, reply, MissionCondition::DailyMissions, dailyDone);
}

// Removes the daily missions instead of setting them to zero; the next OpenMissions adds them
// again with no progress. Missions without a row, or whose group is closed at `now`, stay in the
// list.
void ResetDailyMissions(GameServer& server, PlayerAccount& player, int64_t now) {
    std::erase_if(player.rewards.missions, [&](const MissionData& mission) {
        auto* row = MissionRow(server, mission.challengeId);
        return row && MissionTab(server, row->challengeGroupId, now) == Daily;
    });
}

}
