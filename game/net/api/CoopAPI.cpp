/*
 * Brings the local game data in line with the server after a successful co-op request. The edits
 * of the co-op member take the new values from the request, as their replies have only the common
 * fields, while quest and recovery replies carry the data themselves. The edits share one record,
 * `multicoop_style_data`, which the quest list fills.
 */
#include "game/net/api/CoopAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/net/api/PartyAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {

static ResponseCoopQuestList::StyleDetailData& CoopMember() {
    return GameDataAccessor::instance()->temp->multicoop_style_data;
}

// Works on the pieces that the record holds at the moment of the call, so the order relative to
// changes of the record matters.
static void MarkCoopEquipment(bool is_worn) {
    for (int64_t piece : EquipmentOf(CoopMember()))
        SystemUtility::UpdateEquipPartyUseStatus(piece, 0, EquipPatyUseStatusType::Multi, is_worn);
}

// After a change of the style, the co-op member has no equipment, costumes and abilities.
void MultiCoopChangeMemberApi::Success(const ApiResponseStructBase&) {
    // Must come before the next line, which forgets the old pieces.
    MarkCoopEquipment(false);
    CoopMember() = {.styleNum = requestParam().styleNum, .styleId = requestParam().styleId};
}

void MultiCoopChangeCostumeApi::Success(const ApiResponseStructBase&) {
    ChangeWorn(CoopMember().costumeList, requestParam().equipCostumeList, requestParam().removeCostumeList);
}

void MultiCoopChangeAbilityApi::Success(const ApiResponseStructBase&) {
    CoopMember().abilityIdList = requestParam().abilityIdList;
}

void MultiCoopChangeEquipApi::Success(const ApiResponseStructBase&) {
    // The old pieces are released first and the new set is marked at the end, so a piece that
    // stays is marked again.
    MarkCoopEquipment(false);
    const auto slots = SlotsOf(CoopMember());
    // Slots count from 1, indexes from 0. Slots that the request doesn't list keep their piece,
    // and a number out of range makes `at` throw.
    for (const StyleEquipData& worn : requestParam().styleEquipList)
        *slots.at(size_t(worn.slotNum - 1)) = worn.equipInsId;
    // Memory souls follow the normal slots: with 5 of those, memory slot 1 has index 5.
    for (const StyleEquipData& worn : requestParam().memoryEquipList)
        *slots.at(size_t(GameDefine::EQUIP_NORMAL_MAX + worn.slotNum - 1)) = worn.equipInsId;
    MarkCoopEquipment(true);
}

void MultiCoopChangeEquipApi::SetRequestParam(int in_style_num,
                                              const std::vector<StyleEquipData>& in_equip_list) {
    _requestParam.styleNum = in_style_num;
    SystemUtility::SoulTypeByCondition(in_equip_list, _requestParam.styleEquipList,
                                       _requestParam.memoryEquipList);
}

void MultiCoopQuestListApi::Success(const ResponseCoopQuestList& reply) {
    for (const auto& group : reply.questGroups)
        SystemUtility::SetItem(group.staminaInfo.itemId, group.staminaInfo.itemNum);
    SystemUtility::UpdateStaminaData(reply);
    // An empty list keeps the previous record.
    if (!reply.styleList.empty())
        GameDataAccessor::instance()->temp->multicoop_style_data = reply.styleList.front();
}

static void TakeCoopRewards(const ResponceCoopQuestEnd& reply) {
    SystemUtility::AddReward(reply.firstReward);
    SystemUtility::AddReward(reply.questReward);
}

void MultiCoopQuestEndApi::Success(const ResponceCoopQuestEnd& reply) { TakeCoopRewards(reply); }

void EventMultiCoopQuestEndApi::Success(const ResponceEventCoopQuestEnd& reply) {
    TakeCoopRewards(reply);
    // The points are a gain to add, but the entry item comes as the amount that is left.
    SystemUtility::AddItem(reply.point);
    SystemUtility::SetItem(reply.entryConsumeItem);
}

void MultiEventBattleRecoverAPI::Success(const ResponseMultiEventBattleRecoverData& reply) {
    for (const InsItemData& cost : reply.consumeItemList)
        SystemUtility::ConsumeItem(cost.itemId, cost.itemNum);
    SystemUtility::SetItem(reply.staminaInfo.itemId, reply.staminaInfo.itemNum);
    GameDataAccessor::instance()->temp->SetStaminaResponse(reply.staminaInfo);
}

}
