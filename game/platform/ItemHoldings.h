#pragma once

namespace solvane {

struct ItemData;
struct PossessionItem;
namespace ClientAPI {
struct BattleTicketInfo;
struct InsItemData;
struct IoItemResult;
struct ResponseCoopQuestList;
}

// The player's items, gems, money, titles and pieces (items that awaken a character's style). Besides
// GetUserInfoAPI, which loads them, only these functions may change how many the player has.
namespace SystemUtility {

int GetItemNum(int in_item_id);
int GetGemNumPaidAndFree();
int GetItemNumSceneShop(int in_item_id, int in_item_type);
int GetItemNumLimit(int in_item_type, int in_item_id);
int GetItemNumLimit(int in_item_id);
int GetPieceNumLimit(int in_piece_id);
// How many more of an item the player can hold.
int GetItemSpace(int in_item_type, int in_item_id);
PossessionItem* FindPossessionItem(int in_item_id);
// The Set functions replace the count that the player has, and the Add functions add to it. Items, pieces and
// titles without a master row are ignored, except by SetPossessionItem.
void SetItem(int in_item_id, int in_count);
void SetItem(int in_item_type, int in_item_id, int in_count);
void SetItem(const ItemData& in_item_data);
void SetItem(const ClientAPI::InsItemData& in_ins_item_data);
void SetPiece(int in_piece_id, int in_count);
void SetTitle(int in_title_id);
void SetPossessionItem(int in_item_type, int in_item_id, int in_count);
void AddItem(int in_item_id, int in_count);
void AddItem(int in_item_type, int in_item_id, int in_count);
void AddItem(const ItemData& in_item_data);
void AddItem(const ClientAPI::InsItemData& in_ins_item_data);
void AddPiece(int in_piece_id, int in_count);
void AddItems(const std::vector<ClientAPI::InsItemData>& in_ins_item_datas);
void AddItems(const ClientAPI::IoItemResult& in_io_item_result);
// Adds everything that a reply grants: items, characters and the player's experience. Skips styles that the
// player already has. Rewards that went to the player's present box only raise the number on its badge.
void AddReward(const ClientAPI::IoItemResult& in_reward);
// Adds rewards to the player's items, up to the player's limits. The server puts the rest into the present
// box, so this function raises the number on the present box's badge. Ignores equipment, because `in_reward`
// lacks the unique ids of the pieces.
void AddReward(const std::vector<ItemData>& in_reward);
// Subtracts gems that the player has spent: free gems first, then paid ones.
void ConsumeStone(int in_consume_stone);
// Subtracts spent items from the player's items. With ItemType::Stone, free gems are spent before paid ones.
void ConsumeItem(int in_item_id, int in_count);
void ConsumeItem(int in_item_type, int in_item_id, int in_count);
int GetRewardPlayerExp(const ClientAPI::IoItemResult& in_reward);
const ClientAPI::BattleTicketInfo*
GetMultiCoopStaminaData(const ClientAPI::ResponseCoopQuestList& in_response);
void UpdateStaminaData(const ClientAPI::ResponseCoopQuestList& in_response);

}

}
