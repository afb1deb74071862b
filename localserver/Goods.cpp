#include "localserver/Goods.h"

#include "engine/files/Cipher.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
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
