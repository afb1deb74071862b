#pragma once

#include "game/data/GameAbilityParmeter.h"
#include "game/data/GameEquipParameter.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/data/PartyParameters.h"

namespace solvane {

// A party member's character style, costumes, equipment and abilities for one battle.
struct MainPartyStyleParameter {
    int style_id = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> costume_datas;
    // In the order of the equipment slots, without the empty slots.
    std::vector<GameEquipParameter> equip_parameter;
    std::vector<GameAbilityParmeter> ability_ids;
    // Empty for the player's own party.
    std::string user_id;

    // Fills this record from the player's own party, or from the data that another player sent. Returns false
    // if the character style is unknown.
    bool CreateLocalUserParameter(const PartyStyleParameter& in_party_style);
    bool CreateLocalUserParameter(const NetworkPlayerObject::NetworkCharacterParameter& in_network);
    // Converts to the record that is sent to other players. Fills in only the id of the character style, the
    // costumes, the equipment and the abilities.
    explicit operator NetworkPlayerObject::NetworkCharacterParameter() const;
};

}
