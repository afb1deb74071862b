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

// Whether several players fight together (co-op).
bool IsMulti();
// Whether the game is in the old co-op mode, which only developers can open.
bool IsOldMulti();

// Builds the field's party at full HP: the chosen party, or in co-op the members that the players bring.
void CreatePartyParameter(bool in_reset_team_attack);
// Recalculates the status values of the party, e.g. after a level-up. If a member's maximum HP rises, its
// current HP rises by the same amount. Also updates the HUD.
void UpdateParty();
// Creates a party member with the style and equipment of this slot. Null for a style or character that the
// player doesn't have.
std::shared_ptr<BattleParameter> CreateMember(const PartyStyleParameter& in_slot);
// Whether bought food has an effect. It has none in the story, which is equally hard for everybody.
bool DoesFoodWork();
// Adds the effects of bought food to the members. Effects that a member already has aren't added twice.
void AddFieldBuff(const std::vector<std::shared_ptr<BattleParameter>>& in_party_param_list,
                  const std::vector<FieldBuffItem>& in_field_buff_item_data_list);

// These functions show received items and experience in the field's log.

void ItemAcquisition(const ClientAPI::IoItemResult& in_reward);
void ItemAcquisition(const ClientAPI::IoItemResult& in_reward, int in_player_exp,
                     const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
void ItemAcquisition(const std::vector<ItemData>& in_item_data);
void ItemAcquisition(const std::vector<ItemData>& in_item_data, int in_player_exp,
                     const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
void ItemAcquisition(const std::vector<ClientAPI::InsItemData>& in_item_data);
// Shows in the field's log which items the player got from a field object. `in_generated_id` is the id that
// the server has given to the object.
void ItemAcquisition(int in_generated_id);

}
}
