#include "game/data/PartyParameters.h"

#include "engine/core/Error.h"

namespace solvane {

static PartyStyleParameter& SlotOf(PartyParameter& party,
                                   const ClientAPI::UserInfo::PartyDetailData& detail) {
    if (detail.partyIndex < 0 || detail.partyIndex >= int(party.party_style_parameters.size()))
        throw Error("the party {} has no member {}", party.name, detail.partyIndex);
    return party.party_style_parameters[size_t(detail.partyIndex)];
}

void PartyStyleParameter::Set(const ClientAPI::UserInfo::PartyDetailData& data) {
    style_id = data.styleId;
    costume_datas = data.costumeList;
    ability_ids = data.passiveSkillIdList;
    SetEquip(data);
}

void PartyStyleParameter::Set(int newStyleId) {
    style_id = newStyleId;
    costume_datas.clear();
    std::ranges::fill(equip_instance_ids, 0);
    ability_ids.clear();
}

void PartyStyleParameter::SetEquip(const ClientAPI::UserInfo::PartyDetailData& data) {
    const int64_t ids[] = {data.slot1EquipInsId,      data.slot2EquipInsId, data.slot3EquipInsId,
                           data.slot4EquipInsId,      data.slot5EquipInsId, data.memorySlot1EquipInsId,
                           data.memorySlot2EquipInsId};
    equip_instance_ids.resize(std::max(equip_instance_ids.size(), std::size(ids)));
    std::ranges::copy(ids, equip_instance_ids.begin());
}

void PartyParameter::Set(const ClientAPI::UserInfo::PartyData& data) {
    name = data.name;
    party_style_parameters.resize(std::max(party_style_parameters.size(), data.detailList.size()));
    for (auto& detail : data.detailList)
        SlotOf(*this, detail).Set(detail);
}

void PartyParameter::SetEquip(const std::vector<ClientAPI::UserInfo::PartyDetailData>& details) {
    for (auto& detail : details)
        SlotOf(*this, detail).SetEquip(detail);
}

}
