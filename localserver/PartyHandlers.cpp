/*
 * Answers the requests that select, name and fill the player's parties. Handlers find a party by
 * its number and then a member, either by position through MemberAt or by style through
 * MemberOfStyle; a failed search throws Refusal. Both return references into the account, so
 * assigning to them changes the player's data directly. MarkUse follows once members or equipment
 * have been changed.
 */
#include "game/net/api/EquipmentAPI.h"
#include "game/net/api/PartyAPI.h"
#include "localserver/Teams.h"

namespace localserver {
namespace {

namespace GameDefine = solvane::GameDefine;
using UserInfo::PartyData;
using UserInfo::PartyDetailData;

// Searches by partyNum, so the order of partyList doesn't matter.
PartyData& PartyAt(PlayerAccount& player, int partyNum) {
    auto& parties = player.info.partyList;
    auto found = std::ranges::find(parties, partyNum, &PartyData::partyNum);
    if (found == parties.end()) throw Refusal{"1002", fmt::format("there is no party {}", partyNum)};
    return *found;
}

// A valid position without an entry gets an empty one, so callers can assign to the result at
// once. Adding it can move the other entries, so don't keep a reference from an earlier call.
// Entries stand in the order they were added; partyIndex tells the position.
PartyDetailData& MemberAt(PartyData& party, int partyIndex) {
    if (partyIndex < 0 || partyIndex >= GameDefine::PARTY_MEMBER_MAX)
        throw Refusal{"1002", fmt::format("a party has no member {}", partyIndex)};
    auto found = std::ranges::find(party.detailList, partyIndex, &PartyDetailData::partyIndex);
    if (found != party.detailList.end()) return *found;
    party.detailList.push_back({.partyIndex = partyIndex});
    return party.detailList.back();
}

// A styleId of 0 marks an empty place. It is refused explicitly, as the search would otherwise
// find such a place and treat it as a member.
PartyDetailData& MemberOfStyle(PartyData& party, int styleId) {
    auto found = std::ranges::find(party.detailList, styleId, &PartyDetailData::styleId);
    if (styleId == 0 || found == party.detailList.end())
        throw Refusal{"1002", fmt::format("the party has no style {}", styleId)};
    return *found;
}

// Throws Refusal if the player doesn't have the member's style or equipment.
void CheckOwned(const PlayerAccount& player, PartyDetailData member) {
    CheckStyle(player, member.styleId);
    // SlotsOf gives pointers to the slots that could be written through. `member` is therefore a
    // copy, which lets callers pass constant data.
    for (int64_t* piece : SlotsOf(member))
        CheckEquipment(player, *piece);
}

const RequestHandlers partyHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestPartySelectData, ApiResponseStructBase>(
        "/party/select", [](PlayerAccount& player, auto& request, auto&) {
            const PartyData& party = PartyAt(player, request.partyNum);
            // Entries with style 0 stay in the list, so a list that isn't empty can still be a
            // party without members.
            const auto is_there = [](const PartyDetailData& member) { return member.styleId != 0; };
            if (std::ranges::none_of(party.detailList, is_there))
                throw Refusal{"1002", fmt::format("the party {} has no members", party.partyNum)};
            player.info.currentPartyNum = party.partyNum;
        });
    server.AddPlayerHandler<RequestPartyChangeNameData, ResponsePartyChangeNameData>(
        "/party/changeName", [](PlayerAccount& player, auto& request, auto& reply) {
            // Stores the name and returns the stored value to the client.
            reply.partyName = PartyAt(player, request.partyNum).name = request.name;
        });
    server.AddPlayerHandler<RequestPartyChangeMemberData, ApiResponseStructBase>(
        "/party/changeMember", [](PlayerAccount& player, auto& request, auto&) {
            for (const PartyIndexData& data : request.partyIndexList) {
                // Looks up the member anew for each change, because MemberAt may have added an
                // entry and moved the others.
                PartyDetailData& member = MemberAt(PartyAt(player, request.partyNum), data.partyIndex);
                // Replaces the whole entry: equipment, costumes and skills set for the previous
                // style go back to their defaults.
                member = {.partyIndex = data.partyIndex, .styleId = data.styleId};
                CheckOwned(player, member);
            }
            MarkUse(player);
        });
    server.AddPlayerHandler<RequestPartyChangeEquipData, ResponsePartyChangeEquipData>(
        "/party/changeEquip", [](PlayerAccount& player, auto& request, auto& reply) {
            PartyData& party = PartyAt(player, request.partyNum);
            // Passes the slots of the chosen member and those of the whole party. The reply
            // likewise returns all members, not just the chosen one.
            SetEquipment(player, SlotsOf(MemberOfStyle(party, request.styleId)), SlotsOf(party.detailList),
                         request.styleEquipList, request.memoryEquipList);
            MarkUse(player);
            reply.partyNum = party.partyNum;
            reply.detailList = party.detailList;
        });
    server.AddPlayerHandler<RequestPartyChangeCostumeData, ApiResponseStructBase>(
        "/party/changeCostume", [](PlayerAccount& player, auto& request, auto&) {
            ChangeCostumes(MemberOfStyle(PartyAt(player, request.partyNum), request.styleId).costumeList,
                           request.equipCostumeList, request.removeCostumeList);
        });
    server.AddPlayerHandler<RequestPartyChangeSkillData, ApiResponseStructBase>(
        "/party/changeSkill", [](PlayerAccount& player, auto& request, auto&) {
            // The new list replaces the old one: if skills 3 and 5 were set and the request holds
            // 5, only 5 remains. An empty list removes all.
            MemberOfStyle(PartyAt(player, request.partyNum), request.styleId).passiveSkillIdList =
                request.passiveSkillIdList;
        });
    server.AddPlayerHandler<RequestPartyEditData, ApiResponseStructBase>(
        "/party/edit", [](PlayerAccount& player, auto& request, auto&) {
            for (const PartyData& data : request.partyList) {
                PartyData& party = PartyAt(player, data.partyNum);
                // The name is always overwritten, so a request that changes only members must
                // repeat the current name.
                party.name = data.name;
                for (const PartyDetailData& member : data.detailList) {
                    // Checks the client's data before storing it. Members that the request doesn't
                    // list keep their entries.
                    CheckOwned(player, member);
                    // The stored entry has the same partyIndex as the one it replaces, so a
                    // position doesn't get a second entry.
                    MemberAt(party, member.partyIndex) = member;
                }
            }
            MarkUse(player);
        });
    server.AddPlayerHandler<RequestEquipmentRemoveAllData, ApiResponseStructBase>(
        "/equipment/removeAll", [](PlayerAccount& player, auto& request, auto&) {
            // Works from the ids of single pieces of equipment and needs no party number.
            TakeOffEverywhere(player, request.equipInsIdList);
        });
});

}
}
