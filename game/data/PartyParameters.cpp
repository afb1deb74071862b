/*
 * Copies parties between the server's records and the game's slots. Whole parties and
 * equipment-only updates both find their slot through `SlotOf`, by the member's `partyIndex` and
 * not by its place in the list.
 */
#include "game/data/PartyParameters.h"

#include "engine/core/Error.h"

namespace solvane {

static PartyStyleParameter& SlotOf(PartyParameter& party,
                                   const ClientAPI::UserInfo::PartyDetailData& detail) {
    // The check for negative values must come before the cast to size_t, which would turn -1 into
    // a huge index.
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
    // Zeroes the ids but keeps all seven entries, because `ToData` reads indexes 0 to 6 with `at`,
    // which throws if one is missing.
    std::ranges::fill(equip_instance_ids, 0);
    ability_ids.clear();
}

void PartyStyleParameter::SetEquip(const ClientAPI::UserInfo::PartyDetailData& data) {
    equip_instance_ids = ClientAPI::EquipmentOf(data);
}

ClientAPI::UserInfo::PartyDetailData PartyStyleParameter::ToData(int partyIndex) const {
    const auto slot = [this](size_t index) { return equip_instance_ids.at(index); };
    return {partyIndex, style_id, slot(0), slot(1),     slot(2),      slot(3),
            slot(4),    slot(5),  slot(6), ability_ids, costume_datas};
}

void PartyParameter::Set(const ClientAPI::UserInfo::PartyData& data) {
    name = data.name;
    // Grows but never shrinks: three slots stay three for two details, and become four for four.
    // Slots without a detail keep their contents.
    party_style_parameters.resize(std::max(party_style_parameters.size(), data.detailList.size()));
    for (auto& detail : data.detailList)
        SlotOf(*this, detail).Set(detail);
}

void PartyParameter::SetEquip(const std::vector<ClientAPI::UserInfo::PartyDetailData>& details) {
    for (auto& detail : details)
        SlotOf(*this, detail).SetEquip(detail);
}

}
