/*
 * Builds a party member's battle record from the player's own party slot or from a peer's network
 * record, and converts a record to the form that is sent. The local path looks up abilities and
 * equipment by id and adds the party ability, while the peer path takes over the lists it
 * receives. A list sent from a locally filled record already contains the party ability, so the
 * peer path must not add it again.
 */
#include "game/data/MainPartyStyleParameter.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"

namespace solvane {

// Every member of the player's own party has this ability.
static constexpr int PARTY_ABILITY = 2066001;

// Assigns a fresh record first, because the loops below only append to the lists.
bool MainPartyStyleParameter::CreateLocalUserParameter(const PartyStyleParameter& slot) {
    *this = {.style_id = slot.style_id, .costume_datas = slot.costume_datas};
    auto style = MasterDataAccessor::instance()->GetStyleMaster(style_id);
    // The record then has only its style id and costumes, so callers must check the result.
    if (!style) return false;
    for (const SkillParameter& ability : SystemUtility::GetPartyStyleAbility(slot.ability_ids, style))
        ability_ids.emplace_back(ability.skill_id, ability.level);
    ability_ids.emplace_back(PARTY_ABILITY, 1);
    // Ids for which no piece is found are skipped and later pieces move up: if only the first and
    // third of three ids are found, the list has two entries.
    for (int64_t id : slot.equip_instance_ids)
        if (const EquipParameter* piece = GameDataAccessor::instance()->GetEquipParameter(id))
            equip_parameter.emplace_back(*piece);
    return true;
}

bool MainPartyStyleParameter::CreateLocalUserParameter(
    const NetworkPlayerObject::NetworkCharacterParameter& peer) {
    *this = {.style_id = peer.style_id, .user_id = peer.user_id};
    // The row itself isn't used. The lookup only rejects styles that the local master data lacks.
    if (!MasterDataAccessor::instance()->GetStyleMaster(style_id)) return false;
    for (auto& costume : peer.costume)
        costume_datas.push_back({.costumeId = costume.costume, .dress = costume.dress});
    for (auto& piece : peer.equip)
        equip_parameter.emplace_back(piece);
    for (auto& ability : peer.abilities)
        ability_ids.emplace_back(ability);
    return true;
}

MainPartyStyleParameter::operator NetworkPlayerObject::NetworkCharacterParameter() const {
    NetworkPlayerObject::NetworkCharacterParameter sent;
    sent.style_id = style_id;
    for (auto& costume : costume_datas)
        sent.costume.push_back({costume.costumeId, costume.dress});
    for (const GameEquipParameter& piece : equip_parameter)
        sent.equip.push_back({.equip_id = piece.equip_id,
                              .level = piece.level,
                              .extra_ability_release_num = piece.extra_ability_level});
    for (const GameAbilityParmeter& ability : ability_ids)
        sent.abilities.push_back({ability.skill_id, ability.level});
    return sent;
}

}
