/*
 * Books the results of shop requests into the player's local data. Both kinds of purchase go
 * through one template, which first takes out food and starts its effect, then adds the remaining
 * goods and sets what is left of the items used as payment.
 */
#include "game/net/api/ShopAPI.h"

#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/ItemHoldings.h"

namespace solvane::ClientAPI {
namespace {

// Food isn't stored as an item. It takes effect at once for a limited time, and replaces food with the same
// effect.
void Eat(int itemId) {
    // An id without master data returns here, before any running effect is removed.
    auto food = MasterDataAccessor::instance()->GetFieldBuffItemMasterData(itemId);
    if (!food) return;
    auto& buffs = GameDataAccessor::instance()->game->field_buff_item_data_list;
    std::erase_if(buffs, [&](const FieldBuffItem& buff) { return buff.effect_type == food->effectType1; });
    // The current time is cut to whole seconds before the duration is added: at 10,500 ms, an
    // effectLimit of 60 ends the effect at 70,000 ms.
    const int64_t end = (GameNowMilliseconds() / 1000 + food->effectLimit) * 1000;
    buffs.push_back({food->itemId, food->effectType1, end});
}

// Goods are amounts to add, while consumedItemList holds remaining numbers that overwrite the
// local ones. The goods are copied because food has to be erased from the list before AddReward
// sees it.
template <class Reply> void TakePurchase(const Reply& reply) {
    IoItemResult goods = reply.purchasedItemList;
    std::erase_if(goods.addItemList, [](const InsItemData& item) {
        if (item.itemType != int(ItemType::FieldShopItem)) return false;
        Eat(item.itemId);
        return true;
    });
    SystemUtility::AddReward(goods);
    for (const ItemData& left : reply.consumedItemList)
        SystemUtility::SetItem(left);
}

}

void ShopListDataAPI::Success(const ResponseShopListData& reply) {
    GameDataAccessor::instance()->system->SetResLoginUtcTime(reply.timestamp);
}
void ShopPurchaseDataAPI::Success(const ResponsePurchaseData& reply) { TakePurchase(reply); }
void ShopDailyDataAPI::Success(const ResponseDailyData& reply) { TakePurchase(reply); }

}
