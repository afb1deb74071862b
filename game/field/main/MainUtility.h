#pragma once

namespace solvane {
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

// The party that the player has chosen becomes that of the play, as it is now and unhurt.
void CreatePartyParameter(bool in_reset_team_attack);

// Gives the player what he got.
void ItemAcquisition(const ClientAPI::IoItemResult& in_reward, int in_player_exp,
                     const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
void ItemAcquisition(const std::vector<ClientAPI::InsItemData>& in_item_data, bool in_add_item);

}
}
