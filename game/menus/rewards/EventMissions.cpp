/*
 * Asks the server for the limited missions and looks in one event's group for a reward that is
 * still waiting.
 */
#include "game/menus/rewards/EventMissions.h"

#include "game/menus/rewards/MissionMenuScene.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/MissionAPI.h"

namespace solvane {

Task<bool> HasEventMissionReward(int challengeGroupId) {
    const auto reply = co_await Fetch<ClientAPI::MissionListAPI>(int(MissionMenuScene::MissionType::Limited));
    if (!reply) co_return false;
    // Both conditions must hold for the same mission. An unknown or empty group gives false.
    const auto waits = [](const ClientAPI::MissionData& mission) {
        return mission.clearStatus == 1 && mission.receiveStatus == 0;
    };
    co_return std::ranges::any_of(reply->eventChallengeList, [&](const auto& group) {
        return group.challengeGroupId == challengeGroupId && std::ranges::any_of(group.challengeList, waits);
    });
}

}
