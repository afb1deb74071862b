/*
 * Brings the stored missions up to date after the player fetches missions or collects rewards.
 * Both handlers work on the same `challenge_parameter` in the game data. They change the lists
 * first and then pass the reply's `challengeList` to `Clear`, so that it works on the new entries.
 * Rewards go to the player's holdings, except for experience, which is set directly.
 */
#include "game/net/api/MissionAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/PlayLogger.h"

namespace solvane::ClientAPI {

static ChallengeParameter::List ToTable(const std::vector<MissionData>& missions) {
    ChallengeParameter::List table;
    for (const MissionData& mission : missions)
        table.emplace(mission.challengeId, mission);
    return table;
}

void MissionListAPI::Success(const ResponceMissionListData& reply) {
    ChallengeParameter& missions = GameDataAccessor::instance()->system->challenge_parameter;
    int type = requestParam().challengeType;
    // `timestamp` is the time at which the daily missions were fetched, but stays 0 until a request has
    // fetched all lists (type 0).
    if (type == 0 || (type == 1 && missions.timestamp != 0)) missions.timestamp = reply.timestamp;
    // Only requested lists are replaced, since an empty list in the reply would become an empty
    // table. A request of type 2 leaves the daily, title and event missions alone.
    if (type == 0 || type == 2) missions.mainChallengeList = ToTable(reply.mainChallengeList);
    if (type == 0 || type == 1) missions.dailyChallengeList = ToTable(reply.dailyChallengeList);
    if (type == 0 || type == 4) missions.titleChallengeList = ToTable(reply.titleChallengeList);
    if (type == 0 || type == 3) {
        // Groups that are missing from the reply must disappear, so the old ones are removed
        // first.
        missions.eventChallengeList.clear();
        for (const EventMissionData& group : reply.eventChallengeList)
            missions.eventChallengeList.emplace(group.challengeGroupId, ToTable(group.challengeList));
    }
    missions.Clear(reply.challengeList);
    // The server reports an expired mission only once, so keep it until it is shown.
    auto& expired = GameDataAccessor::instance()->temp->expired_missions;
    expired.insert(expired.end(), reply.expiredList.begin(), reply.expiredList.end());
}

void MissionGetAPI::Success(const ResponceMissionGetData& reply) {
    ChallengeParameter& missions = GameDataAccessor::instance()->system->challenge_parameter;
    missions.Receive(requestParam().challengeIdList);
    // Writes one log entry for each reward row, so a mission with two rows gives two entries.
    for (const int mission : requestParam().challengeIdList)
        for (const auto& reward : MasterDataAccessor::instance()->GetChallengeRewardMasterDataList(mission))
            PlayLogger::instance()->AddLog(std::to_string(reward->challengeRewardId), 1);
    missions.AddData(reply.newChallengeList);
    missions.Clear(reply.challengeList);
    // A copy, because `reply` is const and entries are removed below.
    IoItemResult reward = reply.rewardList;
    std::erase_if(reward.addItemList, [](const InsItemData& item) {
        // Experience must not reach `AddReward`: an `itemNum` of 500 means 500 in total, not 500
        // more.
        if (item.itemType != int(ItemType::PlayerExperience)) return false;
        SystemUtility::SetPlayerExp(item.itemNum);
        return true;
    });
    SystemUtility::AddReward(reward);
}

}
