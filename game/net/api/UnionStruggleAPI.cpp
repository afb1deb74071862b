/*
 * Copies team, stamina and battle choices into the bodies of union struggle requests, and puts
 * what the server answers into the player's data. A caller fills a request through its setter, and
 * the Success method of the same class handles the reply. Event, theme and stamina values go to
 * one shared UnionStruggleParameter, while rewards and gem counts go through SystemUtility.
 * Stamina in a reply replaces the stored values, so nothing here calculates what a battle or a
 * purchase costs.
 */
#include "game/net/api/UnionStruggleAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"

namespace solvane {

// Looks up the shared record on each call and returns a reference, so the setters below change the
// game data itself and not a copy.
static UnionStruggleParameter& Union() { return GameDataAccessor::instance()->system->union_struggle_data; }

void UnionStruggleGetInfoAPI::Success(const ClientAPI::ResponseUnionStruggleGetInfo& reply) {
    // A theme ID of 0 may come with no parties, but another theme needs at least one. The check
    // stands before the first setter, so a rejected reply stores nothing and grants no reward.
    if (reply.themaId != 0 && reply.partyDataList.empty())
        throw Error("there are no parties for the union {}", reply.themaId);
    // The reply has no event ID, so it is taken from the request that was sent.
    Union().SetEventId(requestParam().eventId);
    Union().SetThemeId(reply.themaId);
    Union().SetthemeGroupId(reply.themaGroupId);
    Union().SetStamina(reply.stamina);
    Union().SetAddStamina(reply.addStamina);
    Union().SetStaminaRecoverCount(reply.staminaRecoverCount);
    Union().SetTotalPoint(reply.battlePoint);
    // Rewards are added, not set, so handling the same reply twice would grant them twice.
    SystemUtility::AddReward(reply.oneDayReward);
    SystemUtility::AddReward(reply.themaReward.reward);
}

void UnionStruggleChangeTeamMemberAPI::SetRquestParam(int inEventId, int inTeanNum,
                                                      std::vector<ClientAPI::TeamIndexData> inStyleList) {
    auto& request = SetRequestParam();
    request.eventId = inEventId;
    request.teamNum = inTeanNum;
    // The list was passed by value, so it can be moved into the request without another copy.
    request.teamIndexList = std::move(inStyleList);
}

void UnionStruggleChangeFormationAPI::SetRquestParam(int inEventId, int inTeanNum, int inFormationId) {
    auto& request = SetRequestParam();
    request.eventId = inEventId;
    request.teamNum = inTeanNum;
    request.formationId = inFormationId;
}

void UnionStruggleChangeEquipmentAPI::SetRquestParam(
    int inEventId, int inTeanNum, int inStyleId, std::vector<ClientAPI::StyleEquipData> inStyleEquipList) {
    auto& request = SetRequestParam();
    request.eventId = inEventId;
    request.teamNum = inTeanNum;
    request.styleId = inStyleId;
    request.styleEquipList = std::move(inStyleEquipList);
}

void UnionStruggleChangeAbilityAPI::SetRquestParam(int inEventId, int inTeanNum, int inStyleId,
                                                   std::vector<int> inAbilityIdList) {
    auto& request = SetRequestParam();
    request.eventId = inEventId;
    request.teamNum = inTeanNum;
    request.styleId = inStyleId;
    request.abilityIdList = std::move(inAbilityIdList);
}

void UnionStruggleRecoverStaminaAPI::SetRequestParam(int inThemeId, int inRecovery) {
    // The base's name is needed here: this method hides the base's SetRequestParam, so a plain
    // call without arguments wouldn't compile.
    auto& request = ClientAPIBase::SetRequestParam();
    request.themaId = inThemeId;
    request.recovery = inRecovery;
}

void UnionStruggleRecoverStaminaAPI::Success(const ClientAPI::ResponseUnionStruggleRecoverStamina& reply) {
    Union().SetStamina(reply.stamina);
    Union().SetAddStamina(reply.addStamina);
    Union().SetStaminaRecoverCount(reply.staminaRecoverCount);
    // The reply holds the gems that are left, so the counts are overwritten. If the player had 500
    // free gems and the reply says 450, the count becomes 450 without any subtraction here.
    SystemUtility::SetItem(GameDefine::ITEM_FREE_GEM, int(reply.remainFreeStone));
    SystemUtility::SetItem(GameDefine::ITEM_PAID_GEM, int(reply.remainPaidStone));
}

void UnionStruggleStartBattleAPI::SetRquestParam(int inThemeId, int inPartyNum, int64_t inEnemyPlayerId,
                                                 int inStrength, bool inWeak, bool inDestroy) {
    auto& request = SetRequestParam();
    request.themaId = inThemeId;
    request.partyNum = inPartyNum;
    request.opponentPlayerId = inEnemyPlayerId;
    request.strength = inStrength;
    request.weak = inWeak;
    request.destroy = inDestroy;
}

void UnionStruggleStartBattleAPI::SetRquestParam(const UnionStruggleParameter& inParameter) {
    const ClientAPI::OpponentInfo& opponent = inParameter.opponentInfo;
    // The team number of the player's party is sent as the party number. The weak and destroy
    // flags come from the chosen opponent, but the strength comes from the parameter itself.
    SetRquestParam(inParameter.themeId, inParameter.playerParty.teamNum, opponent.playerId,
                   inParameter.strength, opponent.weak, opponent.destroy);
}

void UnionStruggleStartBattleAPI::Success(const ClientAPI::ResponseUnionStruggleStartBattle& reply) {
    // The reply has no recover count, so the stored one stays as it is.
    Union().SetStamina(reply.stamina);
    Union().SetAddStamina(reply.addStamina);
}

void UnionStruggleEndBattleAPI::SetRequestParam(
    int inThemeId, int inResult, int inDestroyNum,
    std::vector<ClientAPI::BattleDamageDealtSp> inDamageDetailList, int inRemainingHp,
    int inBattleTimeSeconds) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.themaId = inThemeId;
    request.result = inResult;
    request.destroyNum = inDestroyNum;
    request.damageDealtSpList = std::move(inDamageDetailList);
    request.remainingHp = inRemainingHp;
    request.battleTimeSeconds = inBattleTimeSeconds;
}

void UnionStruggleEndBattleAPI::Success(const ClientAPI::ResponseUnionStruggleEndBattle& reply) {
    SystemUtility::AddReward(reply.reward);
}

}
