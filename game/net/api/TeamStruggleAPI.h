#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/StruggleRecords.h"

// Requests for the team struggle, in which players' teams fight each other for points in a season. Requests
// that change a team don't update the client's game data: the menu that sends the request must do so.
namespace solvane::ClientAPI {

struct RequestTeamStruggleLogin : ApiRequestStructBase {
    DERIVED_FIELDS(RequestTeamStruggleLogin, ApiRequestStructBase)
};
struct ResponceTeamStruggleLogin : ApiResponseStructBase {
    int seasonId = 0, point = 0, stamina = 0, addStamina = 0;
    // The opponent in a battle that the player started, but whose end the client never reported. Otherwise
    // empty.
    std::string opponentUserId;
    std::vector<IoTeamStruggleTeamData> teamList;
    IoTeamStruggleResult seasonResult;
    std::vector<int> formationList;
    DERIVED_FIELDS(ResponceTeamStruggleLogin, ApiResponseStructBase, seasonId, point, stamina, addStamina,
                   opponentUserId, teamList, seasonResult, formationList)
};

struct RequestTeamStruggleGetRanking : ApiRequestStructBase {
    DERIVED_FIELDS(RequestTeamStruggleGetRanking, ApiRequestStructBase)
};
struct IoTeamStruggleRankingInfo {
    std::string userName;
    int ranking = 0, point = 0, favoriteStyleId = 0;
    FIELDS(IoTeamStruggleRankingInfo, userName, ranking, point, favoriteStyleId)
};
struct ResponceTeamStruggleGetRanking : ApiResponseStructBase {
    // The player's own rank.
    int64_t ranking = 0;
    int battleCount = 0;
    std::vector<IoTeamStruggleRankingInfo> rankingList;
    DERIVED_FIELDS(ResponceTeamStruggleGetRanking, ApiResponseStructBase, ranking, battleCount, rankingList)
};

struct RequestTeamStruggleDrawOpponent : ApiRequestStructBase {
    DERIVED_FIELDS(RequestTeamStruggleDrawOpponent, ApiRequestStructBase)
};
struct ResponseTeamStruggleDrawOpponent : ApiResponseStructBase {
    std::vector<IoOpponentInfo> opponentUserList;
    DERIVED_FIELDS(ResponseTeamStruggleDrawOpponent, ApiResponseStructBase, opponentUserList)
};

struct RequestTeamStruggleChangeTeamName : ApiRequestStructBase {
    int teamNum = 0;
    std::string name;
    DERIVED_FIELDS(RequestTeamStruggleChangeTeamName, ApiRequestStructBase, teamNum, name)
};
struct ResponceTeamStruggleChangeTeamName : ApiResponseStructBase {
    std::string teamName;
    DERIVED_FIELDS(ResponceTeamStruggleChangeTeamName, ApiResponseStructBase, teamName)
};

struct RequestTeamStruggleChangeTeamMember : ApiRequestStructBase {
    int teamNum = 0;
    std::vector<TeamIndexData> teamIndexList;
    DERIVED_FIELDS(RequestTeamStruggleChangeTeamMember, ApiRequestStructBase, teamNum, teamIndexList)
};
struct ResponceTeamStruggleChangeTeamMember : ApiResponseStructBase {
    DERIVED_FIELDS(ResponceTeamStruggleChangeTeamMember, ApiResponseStructBase)
};

struct RequestTeamStruggleChangeFormation : ApiRequestStructBase {
    int teamNum = 0, formationId = 0;
    DERIVED_FIELDS(RequestTeamStruggleChangeFormation, ApiRequestStructBase, teamNum, formationId)
};
struct ResponceTeamStruggleChangeFormation : ApiResponseStructBase {
    DERIVED_FIELDS(ResponceTeamStruggleChangeFormation, ApiResponseStructBase)
};

struct RequestTeamStruggleChangeEquipment : ApiRequestStructBase {
    int teamNum = 0, styleId = 0;
    // `styleEquipList` has the equipment in the normal slots 1 to 5. `memoryEquipList` has the memory souls,
    // which have their own slots 1 and 2.
    std::vector<StyleEquipData> styleEquipList, memoryEquipList;
    DERIVED_FIELDS(RequestTeamStruggleChangeEquipment, ApiRequestStructBase, teamNum, styleId, styleEquipList,
                   memoryEquipList)
};
struct ResponceTeamStruggleChangeEquipment : ApiResponseStructBase {
    DERIVED_FIELDS(ResponceTeamStruggleChangeEquipment, ApiResponseStructBase)
};

struct RequestTeamStruggleChangeAbility : ApiRequestStructBase {
    int teamNum = 0, styleId = 0;
    std::vector<int> abilityIdList;
    DERIVED_FIELDS(RequestTeamStruggleChangeAbility, ApiRequestStructBase, teamNum, styleId, abilityIdList)
};
struct ResponceTeamStruggleChangeAbility : ApiResponseStructBase {
    DERIVED_FIELDS(ResponceTeamStruggleChangeAbility, ApiResponseStructBase)
};

struct RequestTeamStruggleRecoverStamina : ApiRequestStructBase {
    int recovery = 0;
    DERIVED_FIELDS(RequestTeamStruggleRecoverStamina, ApiRequestStructBase, recovery)
};
struct ResponceTeamStruggleRecoverStamina : ApiResponseStructBase {
    int stamina = 0, addStamina = 0;
    int64_t remainFreeStone = 0, remainPaidStone = 0;
    DERIVED_FIELDS(ResponceTeamStruggleRecoverStamina, ApiResponseStructBase, stamina, addStamina,
                   remainFreeStone, remainPaidStone)
};

struct RequestTeamStruggleStartBattle : ApiRequestStructBase {
    int teamNum = 0;
    std::string opponentPlayerId;
    DERIVED_FIELDS(RequestTeamStruggleStartBattle, ApiRequestStructBase, teamNum, opponentPlayerId)
};
struct ResponseTeamStruggleStartBattle : ApiResponseStructBase {
    int stamina = 0, addStamina = 0;
    DERIVED_FIELDS(ResponseTeamStruggleStartBattle, ApiResponseStructBase, stamina, addStamina)
};

struct RequestTeamStruggleEndBattle : ApiRequestStructBase {
    // 1 if the player has won, 2 after a defeat or if the battle was broken off, 3 after a draw.
    int battleResult = 0;
    DERIVED_FIELDS(RequestTeamStruggleEndBattle, ApiRequestStructBase, battleResult)
};
struct ResponseTeamStruggleEndBattle : ApiResponseStructBase {
    // The player's new total of points in this season.
    int point = 0;
    IoItemResult battleRewards;
    DERIVED_FIELDS(ResponseTeamStruggleEndBattle, ApiResponseStructBase, point, battleRewards)
};

}

namespace solvane {

class TeamStruggleLoginAPI final : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleLogin,
                                                                   ClientAPI::ResponceTeamStruggleLogin> {
public:
    TeamStruggleLoginAPI() : ClientAPIBase("/teamStruggle/login") {}

private:
    // Stores the reply, and gives the player the rewards of the previous season.
    void Success(const ClientAPI::ResponceTeamStruggleLogin& reply) override;
};

class TeamStruggleGetRankingAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleGetRanking,
                                      ClientAPI::ResponceTeamStruggleGetRanking> {
public:
    TeamStruggleGetRankingAPI() : ClientAPIBase("/teamStruggle/getRanking") {}
};

class TeamStruggleDrawOpponentAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleDrawOpponent,
                                      ClientAPI::ResponseTeamStruggleDrawOpponent> {
public:
    TeamStruggleDrawOpponentAPI() : ClientAPIBase("/teamStruggle/drawOpponent") {}
};

class TeamStruggleChangeTeamNameAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleChangeTeamName,
                                      ClientAPI::ResponceTeamStruggleChangeTeamName> {
public:
    TeamStruggleChangeTeamNameAPI() : ClientAPIBase("/teamStruggle/changeTeamName") {}
    void SetRquestParam(int inTeamNum, std::string inTeamName);
};

class TeamStruggleChangeTeamMemberAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleChangeTeamMember,
                                      ClientAPI::ResponceTeamStruggleChangeTeamMember> {
public:
    TeamStruggleChangeTeamMemberAPI() : ClientAPIBase("/teamStruggle/changeTeamMember") {}
    void SetRquestParam(int inTeamNum, std::vector<ClientAPI::TeamIndexData> inTeamIndexData);
};

class TeamStruggleChangeTeamFormationAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleChangeFormation,
                                      ClientAPI::ResponceTeamStruggleChangeFormation> {
public:
    TeamStruggleChangeTeamFormationAPI() : ClientAPIBase("/teamStruggle/changeFormation") {}
    void SetRquestParam(int inTeamNum, int inFormationId);
};

class TeamStruggleChangeEquipmentAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleChangeEquipment,
                                      ClientAPI::ResponceTeamStruggleChangeEquipment> {
public:
    TeamStruggleChangeEquipmentAPI() : ClientAPIBase("/teamStruggle/changeEquipment") {}
    // Takes all equipment in one list, in which the slots for memory souls have the numbers 6 and 7.
    void SetRequestParam(int inTeamNum, int inStyleId,
                         const std::vector<ClientAPI::StyleEquipData>& inEquipList);
    void SetRequestParam(int inTeamNum, int inStyleId,
                         std::vector<ClientAPI::StyleEquipData> inStyleEquipList,
                         std::vector<ClientAPI::StyleEquipData> inMemoryEquipList);
};

class TeamStruggleChangeAbilityAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleChangeAbility,
                                      ClientAPI::ResponceTeamStruggleChangeAbility> {
public:
    TeamStruggleChangeAbilityAPI() : ClientAPIBase("/teamStruggle/changeAbility") {}
    void SetRequestParam(int inTeamNum, int inStyleId, std::vector<int> inAbilityList);
};

// Buys stamina with gems.
class TeamStruggleRecoverStaminaAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleRecoverStamina,
                                      ClientAPI::ResponceTeamStruggleRecoverStamina> {
public:
    TeamStruggleRecoverStaminaAPI() : ClientAPIBase("/teamStruggle/recoverStamina") {}
    void SetRequestParam(int inRecovery) { ClientAPIBase::SetRequestParam().recovery = inRecovery; }

private:
    void Success(const ClientAPI::ResponceTeamStruggleRecoverStamina& reply) override;
};

class TeamStruggleStartBattleAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleStartBattle,
                                      ClientAPI::ResponseTeamStruggleStartBattle> {
public:
    TeamStruggleStartBattleAPI() : ClientAPIBase("/teamStruggle/startBattle") {}
    void SetRequestParam(int inTeamNum, std::string inOpponentPlayerId);

private:
    void Success(const ClientAPI::ResponseTeamStruggleStartBattle& reply) override;
};

class TeamStruggleEndBattleAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestTeamStruggleEndBattle,
                                      ClientAPI::ResponseTeamStruggleEndBattle> {
public:
    TeamStruggleEndBattleAPI() : ClientAPIBase("/teamStruggle/endBattle") {}
    void SetRequestParam(int in_battle_result) {
        ClientAPIBase::SetRequestParam().battleResult = in_battle_result;
    }

private:
    void Success(const ClientAPI::ResponseTeamStruggleEndBattle& reply) override;
};

}
