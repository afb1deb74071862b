#pragma once

#include "game/data/GameAbilityParmeter.h"
#include "game/data/GameEquipParameter.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/data/PartyParameters.h"

namespace solvane {

// What a member of a party brings into one battle.
struct MainPartyStyleParameter {
    int style_id = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> costume_datas;
    // In the order of the slots, without the empty ones.
    std::vector<GameEquipParameter> equip_parameter;
    std::vector<GameAbilityParmeter> ability_ids;
    // Of another player only.
    std::string user_id;

    // From the player's own party, or from what another player sent. False for a style that is unknown.
    bool CreateLocalUserParameter(const PartyStyleParameter& in_party_style);
    bool CreateLocalUserParameter(const NetworkPlayerObject::NetworkCharacterParameter& in_network);
    // To be sent; what stands only with the owned character and style stays empty.
    explicit operator NetworkPlayerObject::NetworkCharacterParameter() const;
};

}
