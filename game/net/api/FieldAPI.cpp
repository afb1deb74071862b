/*
 * Fills the requests of the field endpoints and books what their replies give or cost.
 */
#include "game/net/api/FieldAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/platform/ItemHoldings.h"

namespace solvane::ClientAPI {

static void PayForReturn(const std::vector<ItemData>& cost) {
    for (const ItemData& item : cost)
        SystemUtility::ConsumeItem(item.itemType, item.itemId, item.itemNum);
}

void FieldMoveAPI::SetRequestParam(int in_field_id, std::vector<int> in_generate_ids) {
    // Qualified because this class's own SetRequestParam hides the base's version without
    // parameters.
    RequestFieldMoveData& request = ClientAPIBase::SetRequestParam();
    request.fieldId = in_field_id;
    request.generateIds = std::move(in_generate_ids);
}

void FieldMoveAPI::Success(const ResponceFieldMoveData& reply) {
    SystemUtility::AddReward(reply.reward);
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    // Cleared only after a reply, so that objects reported by this move aren't reported again,
    // while a failed move leaves them in the list.
    temp.use_generate_id_list.clear();
    temp.field_move_parameter = {reply.enemyDatas, reply.fieldObjects, reply.onceFieldGenerateIdDataList,
                                 reply.fieldNpcList};
}

void AdjectFieldAPI::Success(const ResponceAdjectFieldData& reply) { SystemUtility::AddReward(reply.reward); }

void ResetReceiveDateAPI::SetRequestParam(int in_generate_id, int in_field_id) {
    RequestResetReceiveDateData& request = ClientAPIBase::SetRequestParam();
    request.generateId = in_generate_id;
    request.fieldId = in_field_id;
}

// The reply's new onceFieldGenerateIdData isn't stored here; the caller has to take it from the
// reply.
void ResetReceiveDateAPI::Success(const ResponceResetReceiveDateData& reply) {
    PayForReturn(reply.consumeItemList);
}

void AllResetReceiveDateAPI::Success(const ResponceAllResetReceiveDateData& reply) {
    PayForReturn(reply.consumeItemList);
}

}
