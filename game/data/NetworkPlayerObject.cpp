/*
 * Builds the record about a player's character that a session sends to the other players. One
 * `Create` converts the game server's data about a party member and looks up master tables to turn
 * experience into levels. The other describes the player's own style: levels and experience come
 * from the local game state, while equipment, abilities and costumes are those chosen in the co-op
 * quest list. Both shorten the name in the same way and append to the same lists. They differ in
 * failure: the first throws on an unknown style, the second returns nothing.
 */
#include "game/data/NetworkPlayerObject.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/CoopAPI.h"
#include "game/platform/BattlePower.h"

namespace solvane {

// Adds up the bonuses of the listed ids, looking only at the rows for one style type. An id listed
// twice counts twice, and an id without a row adds nothing. If id 3 gives 10 hp and id 4 gives 5
// hp, the list 3, 3, 4 results in 25 hp.
static NetworkPlayerObject::NetworkStyleLevelBonusParameter Mastery(int style_type,
                                                                    const std::vector<int>& bonuses) {
    const auto rows = MasterDataAccessor::instance()->GetMasteryBonusMasters(style_type);
    NetworkPlayerObject::NetworkStyleLevelBonusParameter sum;
    for (int id : bonuses)
        for (const auto& row : rows) {
            if (row->masteryBonusId != id) continue;
            sum.hp += row->hpBonus;
            sum.atk += row->atkBonus;
            sum.def += row->defBonus;
            // Each listed id takes only its first matching row. Without the break, a second row
            // with the same id would be added as well.
            break;
        }
    return sum;
}

static NetworkPlayerObject::NetworkEquipParameter Worn(const ClientAPI::MultiCoopEquipData& piece) {
    const auto master = MasterDataAccessor::instance();
    const auto equip = master->GetEquipMaster(piece.equipId);
    // The level depends on the rarity and type as well as on the experience, so it can't be looked
    // up without the equipment's master row. If either lookup finds nothing, the piece is still
    // sent, with level 1.
    const auto level =
        equip ? master->GetEquipLevelMasterDataByExp(piece.exp, equip->rarity, equip->equipType) : nullptr;
    return {.equip_id = piece.equipId,
            .level = level ? level->level : uint8_t(1),
            .exp = piece.exp,
            .extra_ability_release_num = uint8_t(piece.extraAbilityReleaseNum),
            .level_release_num = uint8_t(piece.levelReleaseNum)};
}

// The record has room for 8 characters. Longer names end with "…".
static std::string Shortened(const std::string& name) {
    // Text that doesn't fit is cut, so the comparison fails just for names that are too long.
    // Seven characters and the ellipsis then fill the eight places: "ABCDEFGH" stays as it is, but
    // "ABCDEFGHI" becomes "ABCDEFG…".
    return FixedText<8>(name) == name ? name : FixedText<7>(name).Text() + "…";
}

NetworkPlayerObject::NetworkCharacterParameter NetworkPlayerObject::NetworkCharacterParameter::Create(
    const ClientAPI::MultiCoopNetworkCharacterData& in_data) {
    const auto master = MasterDataAccessor::instance();
    const auto style = master->GetStyleMaster(in_data.styleId);
    // The style's row supplies the style type, the rarity and the character id below, so there is
    // no record without it. A missing rank row is tolerated instead: the rank is then 1.
    if (!style) throw Error("the player {} has the unknown style {}", in_data.userId, in_data.styleId);
    const int player_exp = int(in_data.playerRankExp);
    const auto rank = master->GetRankMasterFromExp(player_exp);
    // Designated initializers must follow the order in which the header declares the fields. The
    // four lists aren't named here, so they start empty and are filled below.
    NetworkCharacterParameter made{.user_name = Shortened(in_data.userName),
                                   .user_id = in_data.userId,
                                   .user_exp = player_exp,
                                   .player_rank = rank ? rank->rank : 1,
                                   .style_id = in_data.styleId,
                                   .style_level_bonus = Mastery(style->style_type, in_data.masteryBonusList),
                                   .style_level = master->GetStyleGetLevel(in_data.styleExp, style->rarity),
                                   .style_exp = in_data.styleExp,
                                   .character_id = style->another_character_id(),
                                   .character_level = master->GetCharacterCurrentLevel(in_data.characterExp),
                                   .character_exp = int(in_data.characterExp),
                                   .chracter_migrate = uint8_t(in_data.potential),
                                   .awakening = uint8_t(in_data.awakening)};
    for (const auto& skill : in_data.skillList)
        made.skills.push_back({skill.skillId, skill.level});
    // Abilities arrive with their id in `skillId` too, and share the record type of the skills.
    // Only the list tells the two apart.
    for (const auto& ability : in_data.abilityList)
        made.abilities.push_back({ability.skillId, ability.level});
    for (const auto& piece : in_data.equipList)
        made.equip.push_back(Worn(piece));
    for (const auto& worn : in_data.costumeList)
        made.costume.push_back({worn.costumeId, worn.dress});
    return made;
}

std::optional<NetworkPlayerObject::NetworkCharacterParameter>
NetworkPlayerObject::NetworkCharacterParameter::Create(
    const ClientAPI::ResponseCoopQuestList::StyleDetailData& in_style) {
    const auto data = GameDataAccessor::instance();
    const auto row = MasterDataAccessor::instance()->GetStyleMaster(in_style.styleId);
    const StyleParameter* style = data->GetStyleParameter(in_style.styleId);
    // Without a master row there is no character to look up, so `character` stays null. The check
    // below therefore also ensures that `row` can be dereferenced in the rest of the method.
    const CharacterParameter* character = row ? data->GetCharacterParameter(row) : nullptr;
    if (!style || !character) return std::nullopt;
    const UserParameter& user = data->system->user;
    // The local bonus has another type than the one that is sent, so its fields are copied one by
    // one below.
    const StyleLevelBonusParameter bonus = data->GetStyleLevelBonusParameter(row->style_type);
    NetworkCharacterParameter made{.user_name = Shortened(user.user_name),
                                   .user_id = user.user_id,
                                   .user_exp = int(user.exp),
                                   .player_rank = user.rank,
                                   .style_id = in_style.styleId,
                                   .style_level_bonus = {.style_type = uint8_t(bonus.style_type),
                                                         .level = int(bonus.level),
                                                         .hp = bonus.hp,
                                                         .atk = bonus.atk,
                                                         .def = bonus.def},
                                   .style_level = style->level,
                                   .style_exp = style->exp,
                                   .character_id = character->character_id,
                                   .character_level = character->level,
                                   .character_exp = int(character->exp),
                                   .chracter_migrate = uint8_t(character->migrate_num),
                                   .awakening = uint8_t(style->awakening)};
    for (const SkillParameter& skill : style->active_skill)
        made.skills.push_back({skill.skill_id, skill.level});
    // The skills above are those of the owned style. The abilities are the ones picked for the
    // quest, which the style's master row helps to resolve from their ids.
    for (const SkillParameter& ability : SystemUtility::GetPartyStyleAbility(in_style.abilityIdList, row))
        made.abilities.push_back({ability.skill_id, ability.level});
    // Seven ids, as many as `equip` has room for. An id without equipment is skipped, so an index
    // in the list is not a slot number: if only slots 1 and 3 are filled, the piece from slot 3 is
    // at index 1.
    for (int64_t id : {in_style.slot1EquipInsId, in_style.slot2EquipInsId, in_style.slot3EquipInsId,
                       in_style.slot4EquipInsId, in_style.slot5EquipInsId, in_style.memorySlot1EquipInsId,
                       in_style.memorySlot2EquipInsId})
        if (const EquipParameter* piece = data->GetEquipParameter(id))
            made.equip.push_back({.equip_id = piece->equip_id,
                                  .level = uint8_t(piece->level),
                                  .exp = piece->exp,
                                  .extra_ability_release_num = uint8_t(piece->extra_ability_release_num),
                                  .level_release_num = uint8_t(piece->level_release_num)});
    for (const auto& worn : in_style.costumeList)
        made.costume.push_back({worn.costumeId, worn.dress});
    return made;
}

}
