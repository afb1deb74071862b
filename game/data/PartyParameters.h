#pragma once

#include "game/net/api/PlayerRecords.h"

namespace solvane {

// A party's slot for one member. In an empty slot, `style_id` is 0.
struct PartyStyleParameter {
    int style_id = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> costume_datas;
    // The instance ids of the equipment in the five normal slots, then in the two slots for memory souls; 0
    // for an empty slot.
    std::vector<int64_t> equip_instance_ids = std::vector<int64_t>(7);
    std::vector<int> ability_ids;

    void Set(const ClientAPI::UserInfo::PartyDetailData& data);
    // Puts another character style into this slot of the party, and removes the slot's equipment, abilities
    // and costumes.
    void Set(int newStyleId);
    void SetEquip(const ClientAPI::UserInfo::PartyDetailData& data);
    // Converts this slot of the party to the server's format.
    ClientAPI::UserInfo::PartyDetailData ToData(int partyIndex) const;
};

struct PartyParameter {
    std::string name;
    std::vector<PartyStyleParameter> party_style_parameters = std::vector<PartyStyleParameter>(3);
    int multiplay_select_style_num = 0;

    void Set(const ClientAPI::UserInfo::PartyData& data);
    void SetEquip(const std::vector<ClientAPI::UserInfo::PartyDetailData>& details);
};

}
