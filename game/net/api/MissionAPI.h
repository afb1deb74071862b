#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/PlayerRecords.h"

// Requests for the missions and their rewards.
namespace solvane::ClientAPI {

struct RequestMissionListData : ApiRequestStructBase {
    // Which missions to request: 0 all, 1 daily, 2 main, 3 event, 4 title missions.
    int challengeType = 0;
    DERIVED_FIELDS(RequestMissionListData, ApiRequestStructBase, challengeType)
};
struct EventMissionData {
    int challengeGroupId = 0;
    std::vector<MissionData> challengeList;
    FIELDS(EventMissionData, challengeGroupId, challengeList)
};
struct ResponceMissionListData : ApiResponseStructBase {
    std::vector<MissionData> dailyChallengeList, mainChallengeList, titleChallengeList, townChallengeList;
    std::vector<EventMissionData> eventChallengeList;
    std::vector<ExpiredItem> expiredList;
    DERIVED_FIELDS(ResponceMissionListData, ApiResponseStructBase, dailyChallengeList, mainChallengeList,
                   titleChallengeList, townChallengeList, eventChallengeList, expiredList)
};
class MissionListAPI final : public ClientAPIBase<RequestMissionListData, ResponceMissionListData> {
public:
    MissionListAPI() : ClientAPIBase("/challenge/list") {}
    void SetRequestParam(int type) { ClientAPIBase::SetRequestParam().challengeType = type; }

private:
    // Replaces the requested lists of missions in the game data.
    void Success(const ResponceMissionListData& reply) override;
};

struct RequestMissionGetData : ApiRequestStructBase {
    std::vector<int> challengeIdList;
    DERIVED_FIELDS(RequestMissionGetData, ApiRequestStructBase, challengeIdList)
};
struct ResponceMissionGetData : ApiResponseStructBase {
    // The received items with their amounts. For the player's experience, the amount is the new total
    // instead.
    IoItemResult rewardList;
    // The missions that are now open because the player has received these rewards.
    std::vector<MissionData> newChallengeList;
    DERIVED_FIELDS(ResponceMissionGetData, ApiResponseStructBase, rewardList, newChallengeList)
};
class MissionGetAPI final : public ClientAPIBase<RequestMissionGetData, ResponceMissionGetData> {
public:
    MissionGetAPI() : ClientAPIBase("/challenge/get") {}
    void SetRequestParam(std::vector<int> ids) {
        ClientAPIBase::SetRequestParam().challengeIdList = std::move(ids);
    }

private:
    void Success(const ResponceMissionGetData& reply) override;
};

struct RequestMissionReport : ApiRequestStructBase {
    bool arPicture = false, gallery = false;
    DERIVED_FIELDS(RequestMissionReport, ApiRequestStructBase, arPicture, gallery)
};
using ResponceMissionReport = ApiResponseStructBase;
// Reports that the player has taken an AR picture or opened the gallery, which only the client knows. Each
// request reports one of the two.
class MissionReportAPI final : public ClientAPIBase<RequestMissionReport, ResponceMissionReport> {
public:
    MissionReportAPI() : ClientAPIBase("/challenge/report") {}
    void SetRequestParamAR(bool taken) { SetRequestParam().arPicture = taken; }
    void SetRequestParamGallery(bool opened) { SetRequestParam().gallery = opened; }
};

}
