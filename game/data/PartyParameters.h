#pragma once

#include "game/net/api/PlayerRecords.h"

namespace solvane {

// One member slot of a party; style 0 is an empty one.
struct PartyStyleParameter {
    int style_id = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> costume_datas;
    // The equipment in five normal slots, then in two for memory souls; 0 for an empty slot.
    std::vector<int64_t> equip_instance_ids = std::vector<int64_t>(7);
    std::vector<int> ability_ids;

    void Set(const ClientAPI::UserInfo::PartyDetailData& data);
    // Puts a style into the slot, without equipment, abilities and costumes.
    void Set(int newStyleId);
    void SetEquip(const ClientAPI::UserInfo::PartyDetailData& data);
    // Converts the slot to the server's format.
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
