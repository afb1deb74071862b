/*
 * Reads and changes the counts of what the player holds. Gems, money and experience have fields of
 * their own, while other counted items share one list that is searched by id. Rewards pass from
 * AddReward through AddItems and AddItem to the Set functions, which pick the place to store them.
 * The Add and Consume functions read the present count, calculate in 64 bits and write the result
 * back as an int.
 */
#include "game/platform/ItemHoldings.h"

#include "engine/core/Numbers.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/TipsType.h"

namespace solvane {
namespace {

SystemParameters& Holdings() { return *GameDataAccessor::instance()->system; }

// Where the player's items of a type are stored. `Own` are types with lists of their own: styles, equipment
// and costumes.
enum class Store { Nowhere, Pieces, Titles, Tutorials, Items, Own };

// Types that aren't named here count as ordinary items, and SetItem then needs a row for them in
// the item table. Experience is stored nowhere by the Set functions, because AddReward adds it
// separately.
Store StoreOf(int itemType) {
    switch (ItemType(itemType)) {
    case ItemType::None:
    case ItemType::PlayerExperience:
        return Store::Nowhere;
    case ItemType::Style:
    case ItemType::Equip:
    case ItemType::Costume:
        return Store::Own;
    case ItemType::Piece:
        return Store::Pieces;
    case ItemType::Title:
        return Store::Titles;
    case ItemType::TutorialFlag:
        return Store::Tutorials;
    default:
        return Store::Items;
    }
}

}

// Ids with fields of their own must be handled before the search, as SetItem keeps money and gems
// out of the list. An id that isn't in the list counts as 0.
int SystemUtility::GetItemNum(int in_item_id) {
    switch (in_item_id) {
    case GameDefine::ITEM_PAID_GEM:
        return Holdings().paid_stone;
    case GameDefine::ITEM_FREE_GEM:
        return Holdings().free_stone;
    case GameDefine::ITEM_MONEY:
        return Holdings().currency;
    case GameDefine::ITEM_PLAYER_EXP:
        return Holdings().user.exp;
    }
    PossessionItem* held = FindPossessionItem(in_item_id);
    return held ? held->count : 0;
}

int SystemUtility::GetGemNumPaidAndFree() {
    // Widened before adding, because two large counts can exceed an int: 2,000,000,000 paid and
    // 1,000,000,000 free gems would overflow.
    return SaturatingCast<int>(int64_t(Holdings().paid_stone) + Holdings().free_stone);
}

int SystemUtility::GetItemNumSceneShop(int in_item_id, int in_item_type) {
    // For gems the id is ignored, and paid and free ones count together.
    return in_item_type == int(ItemType::Stone) ? GetGemNumPaidAndFree() : GetItemNum(in_item_id);
}

int SystemUtility::GetItemNumLimit(int in_item_type, int in_item_id) {
    switch (ItemType(in_item_type)) {
    case ItemType::None:
    case ItemType::Title:
    case ItemType::Style:
    case ItemType::Equip:
    case ItemType::Costume:
        // Here 0 doesn't always mean a full store: GetItemSpace handles titles, styles, costumes
        // and equipment without asking for this limit.
        return 0;
    case ItemType::Piece:
        return GetPieceNumLimit(in_item_id);
    default:
        return GetItemNumLimit(in_item_id);
    }
}

int SystemUtility::GetItemNumLimit(int in_item_id) {
    auto row = MasterDataAccessor::instance()->GetItemMaster(in_item_id);
    return row ? row->possession_limit : 0;
}

int SystemUtility::GetPieceNumLimit(int in_piece_id) {
    auto row = MasterDataAccessor::instance()->GetPieceMaster(in_piece_id);
    return row ? row->possession_limit : 0;
}

// With a limit of 99 and 95 held, the space is 4. With 120 held it is 0, not -21. An item without
// a master row has a limit of 0 and so no space.
int SystemUtility::GetItemSpace(int in_item_type, int in_item_id) {
    switch (ItemType(in_item_type)) {
    case ItemType::Title:
    case ItemType::PlayerExperience:
    case ItemType::Style:
    case ItemType::Costume:
        return std::numeric_limits<int>::max();
    case ItemType::Equip:
        // Each piece of equipment takes a place of its own, so the limit applies to the whole list
        // and not to one id.
        return std::max(GameDefine::EQUIP_NUM_LIMIT - int(Holdings().equipments.size()), 0);
    default:
        return std::max(
            GetItemNumLimit(in_item_type, in_item_id) - GetItemNumSceneShop(in_item_id, in_item_type), 0);
    }
}

// Searches by id alone, so an id must not be used by two item types. The result points into the
// list itself: writing to it changes the player's count, and it must not be kept while
// SetPossessionItem may add entries.
PossessionItem* SystemUtility::FindPossessionItem(int in_item_id) {
    auto found = std::ranges::find(Holdings().item, in_item_id, &PossessionItem::item_id);
    return found == Holdings().item.end() ? nullptr : &*found;
}

void SystemUtility::SetItem(int in_item_id, int in_count) {
    // The row is needed even for money and gems. It also supplies the type for a new entry in the
    // list.
    auto row = MasterDataAccessor::instance()->GetItemMaster(in_item_id);
    if (!row) return;
    switch (in_item_id) {
    case GameDefine::ITEM_MONEY:
        Holdings().currency = in_count;
        break;
    case GameDefine::ITEM_FREE_GEM:
        Holdings().free_stone = in_count;
        break;
    case GameDefine::ITEM_PAID_GEM:
        Holdings().paid_stone = in_count;
        break;
    default:
        SetPossessionItem(int(row->item_type), in_item_id, in_count);
    }
}

// Titles ignore the count, as a player either has one or not. Styles, equipment, costumes and
// experience are left unchanged by this overload.
void SystemUtility::SetItem(int in_item_type, int in_item_id, int in_count) {
    switch (StoreOf(in_item_type)) {
    case Store::Pieces:
        return SetPiece(in_item_id, in_count);
    case Store::Titles:
        return SetTitle(in_item_id);
    case Store::Tutorials:
        // The item table has no rows for tutorial flags, so SetItem by id would ignore them.
        return SetPossessionItem(in_item_type, in_item_id, in_count);
    case Store::Items:
        return SetItem(in_item_id, in_count);
    default:
        return;
    }
}

void SystemUtility::SetItem(const ItemData& in_item_data) {
    SetItem(in_item_data.itemType, in_item_data.itemId, in_item_data.itemNum);
}

void SystemUtility::SetItem(const ClientAPI::InsItemData& in_ins_item_data) {
    // These types have no count to replace, so setting one means adding it.
    if (StoreOf(in_ins_item_data.itemType) == Store::Own) return AddItem(in_ins_item_data);
    SetItem(in_ins_item_data.itemType, in_ins_item_data.itemId, in_ins_item_data.itemNum);
}

void SystemUtility::SetPiece(int in_piece_id, int in_count) {
    if (MasterDataAccessor::instance()->GetPieceMaster(in_piece_id))
        SetPossessionItem(int(ItemType::Piece), in_piece_id, in_count);
}

void SystemUtility::SetTitle(int in_title_id) {
    auto& titles = Holdings().title;
    if (MasterDataAccessor::instance()->GetHonourMasterData(in_title_id) &&
        std::ranges::find(titles, in_title_id) == titles.end())
        titles.push_back(in_title_id);
}

void SystemUtility::SetPossessionItem(int in_item_type, int in_item_id, int in_count) {
    // An entry that exists keeps its type and only gets the new count. An item that is used up
    // thus stays in the list with count 0.
    if (PossessionItem* held = FindPossessionItem(in_item_id)) return void(held->count = in_count);
    // Reached only when the flag is new, so repeated calls don't add it to the tutorial list
    // twice.
    if (in_item_type == int(ItemType::TutorialFlag)) Holdings().tutorial.push_back(in_item_id);
    Holdings().item.push_back({in_item_type, in_item_id, in_count});
}

void SystemUtility::AddItem(int in_item_id, int in_count) {
    SetItem(in_item_id, SaturatingCast<int>(int64_t(in_count) + GetItemNum(in_item_id)));
}

void SystemUtility::AddItem(int in_item_type, int in_item_id, int in_count) {
    SetItem(in_item_type, in_item_id, SaturatingCast<int>(int64_t(in_count) + GetItemNum(in_item_id)));
}

void SystemUtility::AddItem(const ItemData& in_item_data) {
    AddItem(in_item_data.itemType, in_item_data.itemId, in_item_data.itemNum);
}

// Styles, costumes and equipment go to their own lists and return early. Everything else goes on
// to the counted items at the end.
void SystemUtility::AddItem(const ClientAPI::InsItemData& in_ins_item_data) {
    const ClientAPI::InsItemData& item = in_ins_item_data;
    switch (ItemType(item.itemType)) {
    case ItemType::Style:
        return AddStyle(item.itemId, item.acquisitionDate);
    case ItemType::Costume:
        return AddCostume(item.itemId);
    case ItemType::Equip:
        return AddEquipments({{.equipInsId = item.itemInsId,
                               .equipId = item.itemId,
                               .acquisitionDate = item.acquisitionDate}});
    case ItemType::TutorialFlag:
        // The end of the tutorial is also marked in the tutorial data and saved at once. The case
        // then breaks instead of returning, so that the flag is still stored like other tutorial
        // flags.
        if (item.itemId == int(TipsType::TutorialEnd)) {
            Holdings().tutorial_data.is_tutorial_end = true;
            if (auto save = SaveDataManager::instance()) save->Save();
        }
        break;
    default:
        break;
    }
    AddItem(item.itemType, item.itemId, item.itemNum);
}

void SystemUtility::AddPiece(int in_piece_id, int in_count) {
    SetPiece(in_piece_id, SaturatingCast<int>(int64_t(in_count) + GetItemNum(in_piece_id)));
}

void SystemUtility::AddItems(const std::vector<ClientAPI::InsItemData>& in_ins_item_datas) {
    for (const ClientAPI::InsItemData& item : in_ins_item_datas)
        AddItem(item);
}

void SystemUtility::AddItems(const ClientAPI::IoItemResult& in_io_item_result) {
    AddItems(in_io_item_result.addItemList);
    for (int id : in_io_item_result.newCharacterIdList)
        if (!HasCharacter(id)) AddCharacter(id);
}

void SystemUtility::AddReward(const ClientAPI::IoItemResult& in_reward) {
    // Works on a copy, since styles that the player already has are taken out of the list.
    ClientAPI::IoItemResult reward = in_reward;
    std::erase_if(reward.addItemList, [](const ClientAPI::InsItemData& item) {
        return item.itemType == int(ItemType::Style) && HasStyle(item.itemId);
    });
    AddItems(reward);
    // AddItems has passed over the entries for experience without storing them, so adding their
    // sum here doesn't count them twice.
    if (const int exp = GetRewardPlayerExp(reward))
        SetPlayerExp(SaturatingCast<int>(int64_t(Holdings().user.exp) + exp));
    // The badge rises by the number of entries, not by the number of items in them.
    GameDataAccessor::instance()->badge->present += int(reward.presentList.size());
}

void SystemUtility::AddReward(const std::vector<ItemData>& in_reward) {
    // Each entry is added before the space for the next one is calculated, so two entries of the
    // same item share what is left.
    for (const ItemData& item : in_reward) {
        if (item.itemType == int(ItemType::Equip)) continue;
        // With 10 granted and space for 4, the player receives 4, and one present entry holds the
        // other 6. Types with unlimited space never leave a rest.
        const int held = std::min(item.itemNum, GetItemSpace(item.itemType, item.itemId));
        ClientAPI::IoItemResult reward;
        if (held > 0)
            reward.addItemList = {{.itemType = item.itemType,
                                   .itemId = item.itemId,
                                   .itemNum = held,
                                   .acquisitionDate = GetUnixTime()}};
        if (held < item.itemNum) reward.presentList = {{item.itemType, item.itemId, item.itemNum - held}};
        AddReward(reward);
    }
}

// With 30 free and 100 paid gems, spending 50 leaves -20 after the free ones, so free becomes 0
// and paid becomes 80. Spend no more than GetGemNumPaidAndFree returns, as the paid count has no
// lower bound here.
void SystemUtility::ConsumeStone(int in_consume_stone) {
    SystemParameters& system = Holdings();
    int64_t left = int64_t(system.free_stone) - in_consume_stone;
    system.free_stone = SaturatingCast<int>(std::max<int64_t>(left, 0));
    if (left < 0) system.paid_stone = SaturatingCast<int>(system.paid_stone + left);
    log::Info("free = {0}, paid = {1}", system.free_stone, system.paid_stone);
}

// Check the count first, because the result isn't held at 0. Given the id of one kind of gem, this
// takes only from that kind.
void SystemUtility::ConsumeItem(int in_item_id, int in_count) {
    SetItem(in_item_id, SaturatingCast<int>(int64_t(GetItemNum(in_item_id)) - in_count));
}

void SystemUtility::ConsumeItem(int in_item_type, int in_item_id, int in_count) {
    if (in_item_type == int(ItemType::Stone)) return ConsumeStone(in_count);
    ConsumeItem(in_item_id, in_count);
}

int SystemUtility::GetRewardPlayerExp(const ClientAPI::IoItemResult& in_reward) {
    int64_t sum = 0;
    for (const ClientAPI::InsItemData& item : in_reward.addItemList)
        if (item.itemType == int(ItemType::PlayerExperience)) sum += item.itemNum;
    return SaturatingCast<int>(sum);
}

// Finds the stamina of the quest group that is selected at the moment. The pointer leads into
// `in_response` and is valid only as long as that lives; it is null if the reply lacks the group.
const ClientAPI::BattleTicketInfo*
SystemUtility::GetMultiCoopStaminaData(const ClientAPI::ResponseCoopQuestList& in_response) {
    int selected = GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id;
    for (auto& group : in_response.questGroups)
        if (group.questGroupId == selected) return &group.staminaInfo;
    return nullptr;
}

void SystemUtility::UpdateStaminaData(const ClientAPI::ResponseCoopQuestList& in_response) {
    const ClientAPI::BattleTicketInfo* stamina = GetMultiCoopStaminaData(in_response);
    if (!stamina) return;
    // The reply carries the whole count, so it replaces the player's count instead of being added.
    SetItem(stamina->itemId, stamina->itemNum);
    GameDataAccessor::instance()->temp->SetStaminaResponse(*stamina);
}

}
