/*
 * Repeats successful party edits on the local copy of the player's parties. Changes of members or
 * equipment go through `ChangeParty`, which compares the equipment before and after. Changes of
 * only the name, costumes or abilities are written directly, as they don't affect equipment. Most
 * replies carry no data of their own, so the handlers rely on the request, which must stay as it
 * was sent.
 */
#include "game/net/api/PartyAPI.h"

#include "engine/core/Error.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {
namespace {

// Valid numbers run from 0 to the number of parties minus 1; any other number throws.
PartyParameter& PartyOf(int partyNum) {
    auto& parties = GameDataAccessor::instance()->system->party;
    if (partyNum < 0 || partyNum >= int(parties.size())) throw Error("there is no party {}", partyNum);
    return parties[size_t(partyNum)];
}

// Returns null if the style isn't in the party. The pointer leads into the stored party, so don't
// keep it across `ChangeParty`, which replaces the contents.
PartyStyleParameter* MemberOf(int partyNum, int styleId) {
    auto& members = PartyOf(partyNum).party_style_parameters;
    auto found = std::ranges::find(members, styleId, &PartyStyleParameter::style_id);
    return found == members.end() ? nullptr : &*found;
}

// Runs `change` on a copy of the party, so that the party stays as it is if `change` throws. Also updates
// which pieces of equipment are marked as used by the party.
template <class Change> void ChangeParty(int partyNum, Change change) {
    PartyParameter changed = PartyOf(partyNum);
    change(changed);
    // Must be read before the assignment. Afterwards the old ids are gone, and the pieces taken
    // off could no longer be found.
    auto before = SystemUtility::GetPartyEquipInstansIds(partyNum);
    PartyOf(partyNum) = std::move(changed);
    SystemUtility::UpdatePartyEquipPartyUseStatus(partyNum, std::move(before),
                                                  SystemUtility::GetPartyEquipInstansIds(partyNum));
}

}

void PartySelectAPI::Success(const ApiResponseStructBase&) {
    GameDataAccessor::instance()->system->user.party_index = requestParam().partyNum;
}

void PartyChangeNameAPI::Success(const ResponsePartyChangeNameData& reply) {
    PartyOf(requestParam().partyNum).name = reply.partyName;
}

void PartyChangeMemberAPI::Success(const ApiResponseStructBase&) {
    ChangeParty(requestParam().partyNum, [&](PartyParameter& party) {
        // `at` throws for a place the party doesn't have, and then none of the entries take
        // effect.
        for (const PartyIndexData& data : requestParam().partyIndexList)
            party.party_style_parameters.at(size_t(data.partyIndex)).Set(data.styleId);
    });
}

void PartyChangeEquipAPI::SetRequestParam(int inPartyNum, int inStyleId,
                                          const std::vector<StyleEquipData>& inEquipList) {
    _requestParam.partyNum = inPartyNum;
    _requestParam.styleId = inStyleId;
    SystemUtility::SoulTypeByCondition(inEquipList, _requestParam.styleEquipList,
                                       _requestParam.memoryEquipList);
}

void PartyChangeEquipAPI::Success(const ResponsePartyChangeEquipData& reply) {
    // The party number and the equipment come from the reply here, not from the request.
    ChangeParty(reply.partyNum, [&](PartyParameter& party) { party.SetEquip(reply.detailList); });
}

void ChangeWorn(std::vector<UserInfo::CostumeData>& worn, const std::vector<UserInfo::CostumeData>& put_on,
                const std::vector<int>& taken_off) {
    // Removal comes first, so an id in both lists stays in `worn`: with 10 and 11 listed, taking
    // off 10 and putting on 10 and 12 gives 11, 10, 12.
    for (int id : taken_off)
        std::erase_if(worn, [id](auto& costume) { return costume.costumeId == id; });
    for (const UserInfo::CostumeData& costume : put_on) {
        auto found = std::ranges::find(worn, costume.costumeId, &UserInfo::CostumeData::costumeId);
        if (found != worn.end())
            found->dress = costume.dress;
        else
            worn.push_back(costume);
    }
}

void PartyChangeCostumeAPI::Success(const ApiResponseStructBase&) {
    const RequestPartyChangeCostumeData& request = requestParam();
    PartyStyleParameter* member = MemberOf(request.partyNum, request.styleId);
    if (!member) return;
    ChangeWorn(member->costume_datas, request.equipCostumeList, request.removeCostumeList);
}

void PartyChangeSkillAPI::Success(const ApiResponseStructBase&) {
    const RequestPartyChangeSkillData& request = requestParam();
    if (auto* member = MemberOf(request.partyNum, request.styleId))
        member->ability_ids = request.passiveSkillIdList;
}

void PartyEditAPI::Success(const ApiResponseStructBase&) {
    // Each party is changed on its own. If one throws, the parties before it keep their changes
    // and the rest aren't reached.
    for (const UserInfo::PartyData& data : requestParam().partyList)
        ChangeParty(data.partyNum, [&](PartyParameter& party) {
            party.name = data.name;
            for (const UserInfo::PartyDetailData& detail : data.detailList)
                party.party_style_parameters.at(size_t(detail.partyIndex)).Set(detail);
        });
}

}
