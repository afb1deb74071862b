/*
 * Describes each union struggle call as a request struct, a response struct and a class that ties
 * both to a server path. Callers fill the request through the setter of the class, and classes
 * whose reply carries data override Success to apply it. Loading the state and changing a team go
 * by event ID, while choosing a theme, recovering stamina and fighting go by theme ID. A battle
 * takes two calls: one to start it, and one in which the client reports how it ended.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/StruggleRecords.h"

// Requests for the union struggle, an event in which players choose a theme and win points for it in battles.
// If a request changes a team, the menu that sent it updates the game data.
namespace solvane {
// A declaration is enough, because this header uses the type only by reference. Code that reads
// its members needs the full definition.
struct UnionStruggleParameter;
}

namespace solvane::ClientAPI {

// Asks for the whole state of one event. The theme isn't part of the question; the reply tells
// which one applies.
struct RequestUnionStruggleGetInfo : ApiRequestStructBase {
    int eventId = 0;
    DERIVED_FIELDS(RequestUnionStruggleGetInfo, ApiRequestStructBase, eventId)
};
// The points of one theme. The reply has a list of these, so the player's own theme can be found
// by its flag as well as by its ID.
struct ThemaPoint {
    int themaId = 0;
    int64_t point = 0;
    // Whether the player has chosen this theme.
    bool affiliated = false;
    FIELDS(ThemaPoint, themaId, point, affiliated)
};
struct BonusRankingInfo {
    int type = 0, id = 0;
    int64_t topPlayerId = 0, topScore = 0, userRank = 0;
    FIELDS(BonusRankingInfo, type, id, topPlayerId, topScore, userRank)
};
struct MemberInfo {
    int64_t playerId = 0;
    std::string name;
    int64_t exp = 0;
    int favoriteStyleId = 0;
    int64_t totalCombatPower = 0;
    FIELDS(MemberInfo, playerId, name, exp, favoriteStyleId, totalCombatPower)
};
// The result of a contest that has ended: the theme that the player had chosen, the theme that won, and the
// player's reward.
struct ThemaReward {
    int userThemaId = 0, winThemaId = 0;
    IoItemResult reward;
    FIELDS(ThemaReward, userThemaId, winThemaId, reward)
};
// A snapshot of the player's state in the event. Success stores the theme, its group, the stamina
// values and the points, and grants the two rewards. Of the lists it reads only partyDataList, and
// that only to check that it isn't empty, so code that needs the lists has to take them from the
// reply.
struct ResponseUnionStruggleGetInfo : ApiResponseStructBase {
    int themaGroupId = 0;
    bool tutorialView = false;
    // 0 is accepted together with an empty partyDataList. With any other value, an empty
    // partyDataList makes Success throw.
    int themaId = 0;
    // Stored as the total points, replacing the old total rather than adding to it.
    int64_t battlePoint = 0;
    // These three belong together and are stored as a group. The reply to a stamina recovery has
    // the same three, but the reply to a battle start leaves out the recover count.
    int stamina = 0, addStamina = 0, staminaRecoverCount = 0;
    bool inBattle = false;
    int64_t beforeThemaPoint = 0;
    std::vector<ThemaPoint> themaPointList;
    std::vector<PartyFormationData> partyDataList;
    std::vector<BonusRankingInfo> bonusRankingList;
    std::vector<MemberInfo> teamMemberList;
    std::vector<OpponentInfo> opponentList;
    // Granted as soon as the reply is handled, without a further request to claim it.
    IoItemResult oneDayReward;
    int oneDayRewardThemaId = 0;
    // Success grants the reward inside and leaves the two theme IDs alone, so they matter only to
    // code that shows the outcome.
    ThemaReward themaReward;
    DERIVED_FIELDS(ResponseUnionStruggleGetInfo, ApiResponseStructBase, themaGroupId, tutorialView, themaId,
                   battlePoint, stamina, addStamina, staminaRecoverCount, inBattle, beforeThemaPoint,
                   themaPointList, partyDataList, bonusRankingList, teamMemberList, opponentList,
                   oneDayReward, oneDayRewardThemaId, themaReward)
};

struct RequestUnionStruggleTeamSelect : ApiRequestStructBase {
    int themaId = 0;
    DERIVED_FIELDS(RequestUnionStruggleTeamSelect, ApiRequestStructBase, themaId)
};
// Has no fields of its own, as the player's choice is already known from the request. The theme in
// the stored data isn't set from this reply; Success of the getInfo call is what writes it.
struct ResponseUnionStruggleTeamSelect : ApiResponseStructBase {
    DERIVED_FIELDS(ResponseUnionStruggleTeamSelect, ApiResponseStructBase)
};

// Sends the members of one team as a list. The team is found by the event ID and team number
// together, as in the other requests that change a team.
struct RequestUnionStruggleChangeTeamMember : ApiRequestStructBase {
    int eventId = 0, teamNum = 0;
    std::vector<TeamIndexData> teamIndexList;
    DERIVED_FIELDS(RequestUnionStruggleChangeTeamMember, ApiRequestStructBase, eventId, teamNum,
                   teamIndexList)
};
struct ResponseUnionStruggleChangeTeamMember : ApiResponseStructBase {
    DERIVED_FIELDS(ResponseUnionStruggleChangeTeamMember, ApiResponseStructBase)
};

// Changes the formation of a team by ID, without sending its members.
struct RequestUnionStruggleChangeFormation : ApiRequestStructBase {
    int eventId = 0, teamNum = 0, formationId = 0;
    DERIVED_FIELDS(RequestUnionStruggleChangeFormation, ApiRequestStructBase, eventId, teamNum, formationId)
};
struct ResponseUnionStruggleChangeFormation : ApiResponseStructBase {
    DERIVED_FIELDS(ResponseUnionStruggleChangeFormation, ApiResponseStructBase)
};

// Changes the equipment of one style in one team, so the style ID is needed besides the event and
// the team.
struct RequestUnionStruggleChangeEquipment : ApiRequestStructBase {
    int eventId = 0, teamNum = 0, styleId = 0;
    // The equipment in all slots, which are numbered from 1.
    std::vector<StyleEquipData> styleEquipList;
    DERIVED_FIELDS(RequestUnionStruggleChangeEquipment, ApiRequestStructBase, eventId, teamNum, styleId,
                   styleEquipList)
};
struct ResponseUnionStruggleChangeEquipment : ApiResponseStructBase {
    DERIVED_FIELDS(ResponseUnionStruggleChangeEquipment, ApiResponseStructBase)
};

// Like the equipment request, this concerns a single style within a team. Changing the abilities
// of several styles takes one request for each.
struct RequestUnionStruggleChangeAbility : ApiRequestStructBase {
    int eventId = 0, teamNum = 0, styleId = 0;
    std::vector<int> abilityIdList;
    DERIVED_FIELDS(RequestUnionStruggleChangeAbility, ApiRequestStructBase, eventId, teamNum, styleId,
                   abilityIdList)
};
struct ResponseUnionStruggleChangeAbility : ApiResponseStructBase {
    DERIVED_FIELDS(ResponseUnionStruggleChangeAbility, ApiResponseStructBase)
};

struct RequestUnionStruggleRecoverStamina : ApiRequestStructBase {
    int themaId = 0, recovery = 0;
    DERIVED_FIELDS(RequestUnionStruggleRecoverStamina, ApiRequestStructBase, themaId, recovery)
};
// Holds the state after the recovery, not the amounts gained or spent.
struct ResponseUnionStruggleRecoverStamina : ApiResponseStructBase {
    int stamina = 0, addStamina = 0, staminaRecoverCount = 0;
    // The gems left of each kind. Success writes them over the item counts, so the client doesn't
    // need to know how the price was split between free and paid gems.
    int64_t remainFreeStone = 0, remainPaidStone = 0;
    DERIVED_FIELDS(ResponseUnionStruggleRecoverStamina, ApiResponseStructBase, stamina, addStamina,
                   staminaRecoverCount, remainFreeStone, remainPaidStone)
};

// Names both sides of the battle: the player's party by number and the opponent by player ID. The
// remaining fields are copied from the selected opponent and the chosen strength when the request
// is filled from a UnionStruggleParameter.
struct RequestUnionStruggleStartBattle : ApiRequestStructBase {
    int themaId = 0, partyNum = 0;
    int64_t opponentPlayerId = 0;
    int strength = 0;
    bool weak = false, destroy = false;
    DERIVED_FIELDS(RequestUnionStruggleStartBattle, ApiRequestStructBase, themaId, partyNum, opponentPlayerId,
                   strength, weak, destroy)
};
// The stamina after the start of the battle. It arrives here and not with the end of the battle,
// so the stored stamina is already up to date while the battle runs.
struct ResponseUnionStruggleStartBattle : ApiResponseStructBase {
    int stamina = 0, addStamina = 0;
    DERIVED_FIELDS(ResponseUnionStruggleStartBattle, ApiResponseStructBase, stamina, addStamina)
};

// The damage dealt by one style. A battle reports a list of these, which is empty when a defeat is
// reported through SetLoseRequestParam.
struct BattleDamageDealtSp {
    int styleId = 0, damageDealt = 0;
    FIELDS(BattleDamageDealtSp, styleId, damageDealt)
};
struct RequestUnionStruggleEndBattle : ApiRequestStructBase {
    int themaId = 0;
    // 1 if the player has won, 2 after a defeat, 3 after a draw.
    int result = 0;
    int destroyNum = 0;
    std::vector<BattleDamageDealtSp> damageDealtSpList;
    int remainingHp = 0, battleTimeSeconds = 0;
    DERIVED_FIELDS(RequestUnionStruggleEndBattle, ApiRequestStructBase, themaId, result, destroyNum,
                   damageDealtSpList, remainingHp, battleTimeSeconds)
};
// Carries only the reward. New point totals don't come with it; the stored total is set by Success
// of the getInfo call.
struct ResponseUnionStruggleEndBattle : ApiResponseStructBase {
    IoItemResult reward;
    DERIVED_FIELDS(ResponseUnionStruggleEndBattle, ApiResponseStructBase, reward)
};

}

namespace solvane {

class UnionStruggleGetInfoAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleGetInfo,
                                      ClientAPI::ResponseUnionStruggleGetInfo> {
public:
    UnionStruggleGetInfoAPI() : ClientAPIBase("/event/unionStruggle/getInfo") {}
    // The ID set here is used twice: it is sent to the server, and Success stores it as the
    // current event.
    void SetRquestParam(int inEventId) { SetRequestParam().eventId = inEventId; }

private:
    // Stores the reply, and gives the player the rewards in the reply: the reward for the player's latest day
    // in the contest, and the reward for a contest that has ended. Both may be empty.
    void Success(const ClientAPI::ResponseUnionStruggleGetInfo& reply) override;
};

class UnionStruggleTeamSelectAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleTeamSelect,
                                      ClientAPI::ResponseUnionStruggleTeamSelect> {
public:
    UnionStruggleTeamSelectAPI() : ClientAPIBase("/event/unionStruggle/teamSelect") {}
    // Expects the ID of the theme that the player picks, not that of the event.
    void SetRquestParam(int inThemeId) { SetRequestParam().themaId = inThemeId; }
};

class UnionStruggleChangeTeamMemberAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleChangeTeamMember,
                                      ClientAPI::ResponseUnionStruggleChangeTeamMember> {
public:
    UnionStruggleChangeTeamMemberAPI() : ClientAPIBase("/event/unionStruggle/changeTeamMember") {}
    // The list is taken by value and moved into the request. A caller that still needs it, for
    // example to update the game data afterwards, should pass a copy and not move its own list in.
    void SetRquestParam(int inEventId, int inTeanNum, std::vector<ClientAPI::TeamIndexData> inStyleList);
};

class UnionStruggleChangeFormationAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleChangeFormation,
                                      ClientAPI::ResponseUnionStruggleChangeFormation> {
public:
    UnionStruggleChangeFormationAPI() : ClientAPIBase("/event/unionStruggle/changeFormation") {}
    void SetRquestParam(int inEventId, int inTeanNum, int inFormationId);
};

class UnionStruggleChangeEquipmentAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleChangeEquipment,
                                      ClientAPI::ResponseUnionStruggleChangeEquipment> {
public:
    UnionStruggleChangeEquipmentAPI() : ClientAPIBase("/event/unionStruggle/changeEquipment") {}
    // The list should cover every slot, not just the changed ones.
    void SetRquestParam(int inEventId, int inTeanNum, int inStyleId,
                        std::vector<ClientAPI::StyleEquipData> inStyleEquipList);
};

class UnionStruggleChangeAbilityAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleChangeAbility,
                                      ClientAPI::ResponseUnionStruggleChangeAbility> {
public:
    UnionStruggleChangeAbilityAPI() : ClientAPIBase("/event/unionStruggle/changeAbility") {}
    void SetRquestParam(int inEventId, int inTeanNum, int inStyleId, std::vector<int> inAbilityIdList);
};

// Buys stamina with gems.
class UnionStruggleRecoverStaminaAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleRecoverStamina,
                                      ClientAPI::ResponseUnionStruggleRecoverStamina> {
public:
    UnionStruggleRecoverStaminaAPI() : ClientAPIBase("/event/unionStruggle/recoverStamina") {}
    // Hides the method of the same name in the base class, so the request can't be fetched through
    // this class by a call without arguments.
    void SetRequestParam(int inThemeId, int inRecovery);

private:
    void Success(const ClientAPI::ResponseUnionStruggleRecoverStamina& reply) override;
};

class UnionStruggleStartBattleAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleStartBattle,
                                      ClientAPI::ResponseUnionStruggleStartBattle> {
public:
    UnionStruggleStartBattleAPI() : ClientAPIBase("/event/unionStruggle/startBattle") {}
    // Takes the values one by one. The overload below ends up here too, so a new field in the
    // request has to be filled in just this one place.
    void SetRquestParam(int inThemeId, int inPartyNum, int64_t inEnemyPlayerId, int inStrength, bool inWeak,
                        bool inDestroy);
    // Reads the theme, team, opponent and strength from the parameter, so they must have been
    // chosen before this is called.
    void SetRquestParam(const UnionStruggleParameter& inParameter);

private:
    // Updates the stored stamina, but not the recover count.
    void Success(const ClientAPI::ResponseUnionStruggleStartBattle& reply) override;
};

class UnionStruggleEndBattleAPI final
    : public ClientAPI::ClientAPIBase<ClientAPI::RequestUnionStruggleEndBattle,
                                      ClientAPI::ResponseUnionStruggleEndBattle> {
public:
    UnionStruggleEndBattleAPI() : ClientAPIBase("/event/unionStruggle/endBattle") {}
    // The result must be one of the codes listed at the request. SetLoseRequestParam calls this
    // with result 2, no damage entries and zeros for the destroy count, remaining HP and time.
    void SetRequestParam(int inThemeId, int inResult, int inDestroyNum,
                         std::vector<ClientAPI::BattleDamageDealtSp> inDamageDetailList, int inRemainingHp,
                         int inBattleTimeSeconds);
    // Makes this request report a defeat. For battles that the player gives up or that are interrupted.
    void SetLoseRequestParam(int inThemeId) { SetRequestParam(inThemeId, 2, 0, {}, 0, 0); }

private:
    // Grants the reward and changes no union struggle values itself.
    void Success(const ClientAPI::ResponseUnionStruggleEndBattle& reply) override;
};

}
