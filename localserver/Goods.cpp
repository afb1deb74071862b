#include "localserver/Goods.h"

#include "engine/files/Cipher.h"
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/master/ShopRows.h"
#include "game/platform/GameDefine.h"

namespace localserver {

using namespace solvane;

int DrawOne(const std::vector<std::pair<int, int>>& chances) {
    int sum = 0;
    for (auto& [id, weight] : chances)
        sum += weight;
    if (sum <= 0) throw Refusal{"99990", "there is nothing to draw from"};
    uint32_t random = 0;
    std::memcpy(&random, RandomBytes(sizeof random).data(), sizeof random);
    int rest = int(random % uint32_t(sum));
    for (auto& [id, weight] : chances)
        if ((rest -= weight) < 0) return id;
    return chances.back().first;
}

void GiveStyle(GameServer& server, PlayerAccount& player, int styleId, IoItemResult& result) {
    auto* style = server.Find<&StyleMasterData::style_id>("StyleMaster", styleId);
    if (!style) throw Refusal{"99990", fmt::format("there is no style {}", styleId)};
    auto give = [&](ItemType type, int id, int count) {
        if (count > 0) result.addItemList.push_back(player.Give(int(type), id, count));
    };
    auto& owned = player.info.styleList;
    if (std::ranges::find(owned, styleId, &UserInfo::StyleData::styleId) == owned.end()) {
        give(ItemType::Style, styleId, 1);
        std::ranges::copy(server.CompleteStyles(player), std::back_inserter(result.newCharacterIdList));
    } else if (auto* amulets = server.Find<&DuplicationConvertMasterData::style_rarity>(
                   "DuplicationConvertMaster", style->rarity)) {
        give(ItemType::Amulet, GameDefine::ITEM_AMULET, amulets->convert_amulet_num);
    }
    if (auto* pieces = server.Find<&StyleRarityMasterData::rarity>("StyleRarityMaster", style->rarity))
        give(ItemType::Piece, styleId, pieces->pieceNum);
}

void GiveGoods(GameServer& server, PlayerAccount& player, const ItemData& goods, IoItemResult& result) {
    bool single = goods.itemType == int(ItemType::Equip) || goods.itemType == int(ItemType::Style);
    if (!single)
        return result.addItemList.push_back(player.Give(goods.itemType, goods.itemId, goods.itemNum));
    for (int i = 0; i < goods.itemNum; ++i)
        if (goods.itemType == int(ItemType::Style))
            GiveStyle(server, player, goods.itemId, result);
        else
            result.addItemList.push_back(player.Give(goods.itemType, goods.itemId, 1));
}

std::vector<ItemData> FirstRewards(GameServer& server, int firstRewardId) {
    std::vector<ItemData> items;
    for (auto row :
         server.FindAll<&QuestFirstRewardMasterData::firstRewardId>("QuestFirstRewardMaster", firstRewardId))
        items.push_back({row->itemType, row->itemId, row->itemNum});
    return items;
}

std::vector<ItemData> DrawRewards(GameServer& server, int rewardGroupId) {
    if (rewardGroupId == 0) return {};
    std::vector<std::pair<int, int>> chances;
    for (auto row :
         server.FindAll<&QuestRewardGroupMasterData::rewardGroupId>("QuestRewardGroupMaster", rewardGroupId))
        chances.emplace_back(row->rewardId, row->probability);
    std::vector<ItemData> items;
    for (auto row :
         server.FindAll<&QuestRewardTableMasterData::rewardId>("QuestRewardTableMaster", DrawOne(chances)))
        items.push_back({row->itemType, row->itemId, row->itemNum});
    return items;
}

int64_t LimitPeriod(int resetType, int64_t time) {
    // The first of the game's days was a Friday.
    constexpr int fromMonday = 4;
    const DateTime date = DateTime::FromUnixMilliseconds(time).AddHours(24 - GameDefine::RESET_TIME.Hour());
    switch (resetType) {
    case 1:
        return DayOf(time);
    case 2:
        return (DayOf(time) + fromMonday) / 7;
    case 3:
        return date.Year() * 12 + date.Month();
    }
    return 0;
}

bool HasReached(const PlayerAccount& player, int mainQuestId) {
    return mainQuestId == 0 || std::ranges::any_of(player.info.questStatusList, [&](auto& quest) {
               return quest.questType == int(QuestTypes::Main) && quest.questId >= mainQuestId &&
                      quest.status == int(QuestStatusType::Clear);
           });
}

std::vector<ItemData> SendGoodsOfDay(GameServer& server, PlayerAccount& player, int billingShopItemId) {
    std::vector<ItemData> goods;
    for (auto row : server.FindAll<&DailyPackItemMasterData::billing_shop_item_id>("DailyPackItemMaster",
                                                                                   billingShopItemId))
        if (auto* item = server.Find<&ItemMasterData::item_id>("ItemMaster", row->item_id))
            goods.push_back({int(item->item_type), row->item_id, row->item_num});
    auto* passport =
        server.Find<&PassportItemMasterData::billing_shop_item_id>("PassportItemMaster", billingShopItemId);
    for (auto effect : server.FindAll<&PassportEffectMasterData::passport_item_id>(
             "PassportEffectMaster", passport ? passport->passport_item_id : 0))
        goods.push_back({effect->effect_param1, effect->effect_param2, effect->effect_param3});
    for (const ItemData& item : goods)
        player.rewards.Send(item, PresentSource::DailyPack);
    return goods;
}

std::vector<int> NewTimeSales(GameServer& server, const PlayerAccount& player, int64_t now) {
    std::vector<int> sales;
    for (auto& sale : server.Rows<TimeSaleMasterData>("TimeSaleMaster")) {
        auto* goods = server.Find<&BillingShopItemMasterData::billing_shop_item_id>(
            "BillingShopItemMaster", sale.billing_shop_item_id);
        if (goods && IsWithin(goods->open_date, goods->close_date, JapanTime(now)) &&
            !player.purchases.timeSales.contains(sale.billing_shop_item_id) &&
            HasReached(player, sale.release_condition_param))
            sales.push_back(sale.time_sale_id);
    }
    return sales;
}

std::vector<InsItemData> SpendGems(PlayerAccount& player, int price) {
    UserInfo::StoneData before = player.info.stone;
    player.Take(int(ItemType::Stone), GameDefine::ITEM_FREE_GEM, price);
    const UserInfo::StoneData& after = player.info.stone;
    std::vector<InsItemData> cost;
    for (auto [id, count] : {std::pair(GameDefine::ITEM_FREE_GEM, before.freeStone - after.freeStone),
                             std::pair(GameDefine::ITEM_PAID_GEM, before.paidStone - after.paidStone)})
        if (count > 0) cost.push_back({.itemType = int(ItemType::Stone), .itemId = id, .itemNum = count});
    return cost;
}

}
