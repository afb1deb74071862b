#include "game/net/api/TeamStruggleAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

static TeamConflictParameter& Season() { return GameDataAccessor::instance()->system->team_conflict_data; }

// The menus rely on five teams with five places each.
static bool AreComplete(const std::vector<ClientAPI::IoTeamStruggleTeamData>& teams) {
    constexpr size_t team_count = 5, place_count = 5;
    return teams.size() >= team_count &&
           std::ranges::all_of(teams, [](const auto& team) { return team.detailList.size() >= place_count; });
}

void TeamStruggleLoginAPI::Success(const ClientAPI::ResponceTeamStruggleLogin& reply) {
    if (!AreComplete(reply.teamList)) throw Error("the season {} lacks teams", reply.seasonId);
    GameDataAccessor::instance()->system->SetResLoginUtcTime(reply.timestamp);
    Season().SetSeasonId(reply.seasonId);
    Season().SetStaminat(reply.stamina);
    Season().SetAddStaminat(reply.addStamina);
    Season().SetPoint(reply.point);
    Season().SetAllPartyData(reply.teamList);
    Season().SetFormationList(reply.formationList);
    Season().is_fighting = !reply.opponentUserId.empty();
    if (reply.seasonResult.ranking > 0) Season().last_result = reply.seasonResult;
    SystemUtility::AddReward(reply.seasonResult.rewardList);
}

void TeamStruggleChangeTeamNameAPI::SetRquestParam(int inTeamNum, std::string inTeamName) {
    auto& request = SetRequestParam();
    request.teamNum = inTeamNum;
    request.name = std::move(inTeamName);
}

void TeamStruggleChangeTeamMemberAPI::SetRquestParam(int inTeamNum,
                                                     std::vector<ClientAPI::TeamIndexData> inTeamIndexData) {
    auto& request = SetRequestParam();
    request.teamNum = inTeamNum;
    request.teamIndexList = std::move(inTeamIndexData);
}

void TeamStruggleChangeTeamFormationAPI::SetRquestParam(int inTeamNum, int inFormationId) {
    auto& request = SetRequestParam();
    request.teamNum = inTeamNum;
    request.formationId = inFormationId;
}

void TeamStruggleChangeEquipmentAPI::SetRequestParam(
    int inTeamNum, int inStyleId, const std::vector<ClientAPI::StyleEquipData>& inEquipList) {
    std::vector<ClientAPI::StyleEquipData> normal, memory;
    SystemUtility::SoulTypeByCondition(inEquipList, normal, memory);
    SetRequestParam(inTeamNum, inStyleId, std::move(normal), std::move(memory));
}

void TeamStruggleChangeEquipmentAPI::SetRequestParam(
    int inTeamNum, int inStyleId, std::vector<ClientAPI::StyleEquipData> inStyleEquipList,
    std::vector<ClientAPI::StyleEquipData> inMemoryEquipList) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.teamNum = inTeamNum;
    request.styleId = inStyleId;
    request.styleEquipList = std::move(inStyleEquipList);
    request.memoryEquipList = std::move(inMemoryEquipList);
}

void TeamStruggleChangeAbilityAPI::SetRequestParam(int inTeamNum, int inStyleId,
                                                   std::vector<int> inAbilityList) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.teamNum = inTeamNum;
    request.styleId = inStyleId;
    request.abilityIdList = std::move(inAbilityList);
}

void TeamStruggleRecoverStaminaAPI::Success(const ClientAPI::ResponceTeamStruggleRecoverStamina& reply) {
    Season().SetStaminat(reply.stamina);
    Season().SetAddStaminat(reply.addStamina);
    SystemUtility::SetItem(GameDefine::ITEM_FREE_GEM, int(reply.remainFreeStone));
    SystemUtility::SetItem(GameDefine::ITEM_PAID_GEM, int(reply.remainPaidStone));
}

void TeamStruggleStartBattleAPI::SetRequestParam(int inTeamNum, std::string inOpponentPlayerId) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.teamNum = inTeamNum;
    request.opponentPlayerId = std::move(inOpponentPlayerId);
}

void TeamStruggleStartBattleAPI::Success(const ClientAPI::ResponseTeamStruggleStartBattle& reply) {
    Season().is_fighting = true;
    Season().SetStaminat(reply.stamina);
    Season().SetAddStaminat(reply.addStamina);
}

void TeamStruggleEndBattleAPI::Success(const ClientAPI::ResponseTeamStruggleEndBattle& reply) {
    Season().is_fighting = false;
    Season().SetPoint(reply.point);
    SystemUtility::AddReward(reply.battleRewards);
}

}
