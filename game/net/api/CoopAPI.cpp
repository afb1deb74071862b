#include "game/net/api/CoopAPI.h"

#include "game/platform/ItemHoldings.h"
#include "game/platform/OwnedThings.h"

namespace solvane::ClientAPI {

void MultiCoopChangeEquipApi::SetRequestParam(int in_style_num,
                                              const std::vector<StyleEquipData>& in_equip_list) {
    _requestParam.styleNum = in_style_num;
    SystemUtility::SoulTypeByCondition(in_equip_list, _requestParam.styleEquipList,
                                       _requestParam.memoryEquipList);
}

void MultiEventBattleRecoverAPI::Success(const ResponseMultiEventBattleRecoverData& reply) {
    for (const InsItemData& cost : reply.consumeItemList)
        SystemUtility::ConsumeItem(cost.itemId, cost.itemNum);
    SystemUtility::SetItem(reply.staminaInfo.itemId, reply.staminaInfo.itemNum);
}

}
