/*
 * Brings the local equipment data in line with the server after a reply. The three upgrades store
 * the new state of the piece and the money left, and two of them also remove the pieces used as
 * material, which only the request lists. Taking equipment off gets a reply without data, so it
 * works from the requested ids: the marks in partyUseStatus tell which parties and teams wear a
 * piece, and its slots there are set to 0, which stands for an empty slot.
 */
#include "game/net/api/EquipmentAPI.h"

#include "engine/core/Values.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {

void EquipmentLevelUpAPI::Success(const ResponceEquipmentLevelUpData& reply) {
    SystemUtility::SetEquipmentExp(reply.baseInsId, reply.exp);
    SystemUtility::RemoveEquipments(requestParam().materialInsId);
    SystemUtility::SetItem(reply.currency);
}

void EquipmentLevelReleaseAPI::Success(const ResponceEquipmentLevelReleaseData& reply) {
    SystemUtility::SetEquipmentReleaseNum(reply.baseInsId, reply.equipReleaseNum);
    // Materials here are items with a remaining amount, not pieces of equipment, so they are set
    // and not removed.
    for (const ItemData& item : reply.material)
        SystemUtility::SetItem(item);
    SystemUtility::SetItem(reply.currency);
}

void EquipmentExtraAbilityUpgradeAPI::Success(const ResponceEquipmentExtraAbilityUpgradeData& reply) {
    SystemUtility::SetEquipmentExtraAbilityReleaseNum(reply.baseInsId, reply.extraAbilityReleaseNum);
    SystemUtility::RemoveEquipments(requestParam().materialInsId);
    SystemUtility::SetItem(reply.currency);
}

void EquipmentRemoveAllAPI::Success(const ApiResponseStructBase&) {
    for (int64_t instanceId : requestParam().equipInsIdList) {
        EquipParameter* piece = GameDataAccessor::instance()->GetEquipParameter(instanceId);
        if (!piece) continue;
        // Does not depend on the marks, so it runs for each piece that is found, even one without
        // marks.
        RemoveEquipmentFromCoopMember(instanceId);
        // Empties the stored marks at once, while the loop goes through the old list that exchange
        // returns.
        for (const std::string& mark : std::exchange(piece->partyUseStatus, {})) {
            int value = 0;
            // A mark is a number written as text. One that can't be read or is negative is
            // skipped, and the piece's other marks are still handled.
            if (!StoreText(TypeInfoOf<int>::type, &value, mark) || value < 0) {
                log::Warning("{} is no valid party mark of a piece of equipment", mark);
                continue;
            }
            // The hundreds give the kind and the rest a number: 203 splits into kind 200 and
            // number 3.
            switch (EquipPatyUseStatusType kind{value / 100 * 100}) {
            case EquipPatyUseStatusType::Normal:
                RemoveEquipmentFromParty(instanceId, value);
                break;
            case EquipPatyUseStatusType::TeamConflict:
                RemoveEquipmentFromTeam(instanceId, value % 100);
                break;
            case EquipPatyUseStatusType::Multi:
                // The co-op slots were already cleared before this loop.
                break;
            default:
                log::Warning("not support EquipPatyUseStatusType = {0}", int(kind));
            }
        }
    }
}

void EquipmentRemoveAllAPI::RemoveEquipmentFromParty(int64_t instanceId, int partyNum) {
    auto& parties = GameDataAccessor::instance()->system->party;
    // partyNum is an index from 0. The caller has dropped negative marks, so only the upper end is
    // checked.
    if (partyNum >= int(parties.size())) return;
    for (PartyStyleParameter& member : parties[size_t(partyNum)].party_style_parameters) {
        auto& worn = member.equip_instance_ids;
        auto slot = std::ranges::find(worn, instanceId);
        if (slot == worn.end()) continue;
        *slot = 0;
        // Clears at most one slot: the first in the party that holds the piece.
        return;
    }
}

// Removes the piece from one of the player's teams for team conflicts. Otherwise a menu that is open below
// the equipment menu would still show the piece in the team.
void EquipmentRemoveAllAPI::RemoveEquipmentFromTeam(int64_t instanceId, int teamNum) {
    // teamNum is compared with each team's own number and is not used as an index. SlotsOf gives
    // pointers to the slots, so the write changes the game data itself.
    for (auto& team : GameDataAccessor::instance()->system->team_conflict_data.player_all_party_data)
        for (auto& member : team.detailList)
            for (int64_t* worn : SlotsOf(member))
                if (team.teamNum == teamNum && *worn == instanceId) *worn = 0;
}

// Removes the piece of equipment from the player's co-op character, and from the unsent changes in the co-op
// equipment menu.
void EquipmentRemoveAllAPI::RemoveEquipmentFromCoopMember(int64_t instanceId) {
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    for (int64_t* worn : SlotsOf(temp.multicoop_style_data))
        if (*worn == instanceId) *worn = 0;
    for (StyleEquipData& given : temp.multicoop_change_equip.styleEquipList)
        if (given.equipInsId == instanceId) given.equipInsId = 0;
}

}
