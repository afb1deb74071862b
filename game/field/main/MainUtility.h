#pragma once

namespace solvane {

class BattleParameter;
struct FieldBuffItem;
struct ItemData;
struct PartyStyleParameter;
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
// Its members grow as they have by now, which wounds nobody, and the display shows it.
void UpdateParty();
// One of them, as he would fight with that equipment. None for a style or character that the player doesn't
// have.
std::shared_ptr<BattleParameter> CreateMember(const PartyStyleParameter& in_slot);
// Not in the story, which is as hard for everybody.
bool DoesFoodWork();
// What the player bought for a while; nobody has the same twice.
void AddFieldBuff(const std::vector<std::shared_ptr<BattleParameter>>& in_party_param_list,
                  const std::vector<FieldBuffItem>& in_field_buff_item_data_list);

// Each tells the player in the field's log what he got.

void ItemAcquisition(const ClientAPI::IoItemResult& in_reward);
void ItemAcquisition(const ClientAPI::IoItemResult& in_reward, int in_player_exp,
                     const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
void ItemAcquisition(const std::vector<ItemData>& in_item_data);
void ItemAcquisition(const std::vector<ItemData>& in_item_data, int in_player_exp,
                     const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
void ItemAcquisition(const std::vector<ClientAPI::InsItemData>& in_item_data);
// What the object of this slot of the field holds.
void ItemAcquisition(int in_generated_id);

}
}
