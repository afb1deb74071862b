#pragma once

namespace solvane {

class BattleParameter;
struct FieldBuffItem;
struct ItemData;
namespace ClientAPI {
struct CharacterExp;
struct InsItemData;
struct IoItemResult;
}

namespace MainUtility {

// Fighting beside other players, in either way that there is.
bool IsMulti();
// In the first one.
bool IsOldMulti();

// The party that the player has chosen becomes that of the play, as it is now and unhurt. Beside others it is
// what each of them brings.
void CreatePartyParameter(bool in_reset_team_attack);
// What the player bought for a while; nobody has the same twice.
void AddFieldBuff(const std::vector<std::shared_ptr<BattleParameter>>& in_party_param_list,
                  const std::vector<FieldBuffItem>& in_field_buff_item_data_list);

// Each tells the player in the field's log what he got. Rewards are added to what he holds, and lists if it
// says so.

void ItemAcquisition(const ClientAPI::IoItemResult& in_reward);
void ItemAcquisition(const ClientAPI::IoItemResult& in_reward, int in_player_exp,
                     const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
void ItemAcquisition(const std::vector<ItemData>& in_item_data, bool in_add_item);
void ItemAcquisition(const std::vector<ItemData>& in_item_data, int in_player_exp,
                     const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
void ItemAcquisition(const std::vector<ClientAPI::InsItemData>& in_item_data, bool in_add_item);
// What the object of this slot of the field holds.
void ItemAcquisition(int in_generated_id);

}
}
