/*
 * Builds both sides of an auto battle from four kinds of team data. The player's teams name styles
 * and equipment by id, which are looked up in the player's own data; the opponent's teams bring
 * the data along, and it is first converted to the same parameter types. Both ways meet in
 * CreateFighter and end in a BattleParameter. A member whose data can't be found still gets an
 * entry with its slot, but with a null `parameter`, so one bad entry doesn't stop the rest of the
 * party.
 */
#include "game/modes/auto-battle/ConflictParty.h"

#include "engine/core/Ranges.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/StruggleRecords.h"
#include "game/platform/BattlePower.h"

namespace solvane {
namespace {

using namespace ClientAPI;
using Member = ConflictParty::Member;
using Costumes = std::vector<UserInfo::CostumeData>;
using StyleBonuses = std::map<int, StyleLevelBonusParameter>;

// Fills in what both sides have in common and leaves awakening and equipment to the caller. The
// style's row is used without a check, so a caller must have made sure that it exists.
GameStyleParameter CreateFighter(const StyleParameter& style, const CharacterParameter& character,
                                 const std::vector<int>& ability_ids, const Costumes& costumes) {
    const auto master = MasterDataAccessor::instance();
    const auto row = master->GetStyleMaster(style.style_id);
    GameStyleParameter fighter;
    fighter.style_id = style.style_id;
    fighter.style_level = style.level;
    fighter.character_id = character.character_id;
    fighter.character_level = character.level;
    fighter.another_character_id = row->another_character_id();
    // Skills without master data are left out, so the fighter can have fewer skills than the style
    // lists.
    for (const SkillParameter& skill : style.active_skill)
        if (master->GetSkillMaster(skill.skill_id)) fighter.skills->emplace_back(skill.skill_id, skill.level);
    // A chosen ability may also belong to the style itself. It counts only once.
    std::set<int> known;
    // `insert` reports true only for an id that is new, so the first entry and its level win. The
    // ids 5, 8, 5 give the abilities 5 and 8.
    for (const SkillParameter& ability : SystemUtility::GetPartyStyleAbility(ability_ids, character, row))
        if (known.insert(ability.skill_id).second)
            fighter.ability_skills->emplace_back(ability.skill_id, ability.level);
    *fighter.costume_datas = costumes;
    return fighter;
}

// Creating the player's side

Member CreateMember(int slot, int style_id, const std::vector<int64_t>& equipment,
                    const std::vector<int>& ability_ids, const Costumes& costumes, bool is_awakened) {
    const auto data = GameDataAccessor::instance();
    const auto row = MasterDataAccessor::instance()->GetStyleMaster(style_id);
    const StyleParameter* style = data->GetStyleParameter(style_id);
    // There are three outcomes. Without the row or the owned style, only the slot is returned and
    // the report leaves the member out. Without the character, the style is returned for the
    // report, but the member can't fight. With all of them, the member gets a `parameter`.
    if (!row || !style) return {slot};
    const CharacterParameter* character = data->GetCharacterParameter(row);
    if (!character) return {slot, nullptr, *style};
    GameStyleParameter fighter = CreateFighter(*style, *character, ability_ids, costumes);
    // Otherwise the fighter keeps the default awakening, although the style returned for the
    // report still carries the real one.
    if (is_awakened) fighter.awakening = style->awakening;
    // Ids that aren't among the player's equipment are skipped, so the list has no gaps for empty
    // slots.
    for (int64_t id : equipment)
        if (const EquipParameter* piece = data->GetEquipParameter(id))
            fighter.equipments.emplace_back(*piece);
    return {slot, std::make_shared<BattleParameter>(std::move(fighter)), *style};
}

// Creating the opponent's side

std::vector<SkillParameter> ToSkills(const std::vector<UserInfo::SkillData>& skills) {
    std::vector<SkillParameter> converted;
    for (const auto& skill : skills)
        converted.push_back({skill.skillId, skill.level});
    return converted;
}

StyleParameter CreateStyleParameter(const UserInfo::StyleData& data) {
    const auto master = MasterDataAccessor::instance();
    const auto row = master->GetStyleMaster(data.styleId);
    StyleParameter style(data.styleId, data.acquisitionDate);
    style.exp = data.exp;
    // The data brings only the experience, and the level is derived from it and the rarity.
    // Without a master row, rarity 1 is assumed.
    style.level = master->GetStyleGetLevel(data.exp, row ? row->rarity : 1);
    style.awakening = data.awakening;
    style.active_skill = ToSkills(data.activeSkillList);
    return style;
}

CharacterParameter CreateCharaParam(const UserInfo::CharacterData& data) {
    // Here too the level is derived from the experience. The passive skills become the learned
    // abilities, which CreateFighter hands to GetPartyStyleAbility together with the chosen ids.
    return {.character_id = data.characterId,
            .level = MasterDataAccessor::instance()->GetCharacterCurrentLevel(data.exp),
            .exp = int(data.exp),
            .migrate_num = uint8_t(data.potential),
            .abilities = ToSkills(data.passiveSkillList)};
}

// Returns the bonus for each type of style. If several `mastery_ids` apply to the same type, the last id
// counts.
StyleBonuses BonusesOf(const std::vector<int>& mastery_ids) {
    const auto master = MasterDataAccessor::instance();
    StyleBonuses bonuses;
    // Includes Max itself. `bonuses[type]` creates an entry even if no mastery applies, so each
    // type in this range is present in the map.
    for (int type = 0; type <= int(StyleType::Max); ++type) {
        StyleLevelBonusParameter& bonus = bonuses[type];
        bonus.style_type = uint8_t(type);
        const auto rows = master->GetMasteryBonusMasters(type);
        for (int id : mastery_ids)
            for (const auto& row : rows)
                if (row->masteryBonusId == id) {
                    // The break ends only the search through the rows, and the next id still gets
                    // its turn. With the ids 3 and 7 and rows for both, the bonus is first set
                    // from 3 and then from 7.
                    bonus.SetData(&*row);
                    break;
                }
    }
    return bonuses;
}

PlayerRankBonusParameter RankBonusOf(int64_t exp) {
    PlayerRankBonusParameter bonus;
    // If no rank is found for the experience, the bonus keeps its default values.
    if (const auto row = MasterDataAccessor::instance()->GetRankMasterFromExp(int(exp))) bonus.SetData(&*row);
    return bonus;
}

// An opponent's bonuses. CreateMember applies the bonuses to a member of the opponent's party.
struct Opponent {
    // One entry for each type of style, as BonusesOf returns them.
    StyleBonuses style_bonuses;
    PlayerRankBonusParameter rank_bonus;

    Member CreateMember(int slot, const UserInfo::StyleData& sent_style,
                        const UserInfo::CharacterData& sent_character, const std::vector<int>& ability_ids,
                        const std::vector<UserInfo::EquipData>& equipment, const Costumes& costumes,
                        bool is_awakened) const {
        // Checked before the conversion, because CreateFighter relies on this row.
        if (!MasterDataAccessor::instance()->GetStyleMaster(sent_style.styleId)) return {slot};
        const StyleParameter style = CreateStyleParameter(sent_style);
        const CharacterParameter character = CreateCharaParam(sent_character);
        // The style is already known here, so the report can still show the member.
        if (!MasterDataAccessor::instance()->GetCharacterMaster(character.character_id))
            return {slot, nullptr, style};
        GameStyleParameter fighter = CreateFighter(style, character, ability_ids, costumes);
        if (is_awakened) fighter.awakening = style.awakening;
        for (const UserInfo::EquipData& piece : equipment) {
            // An id of 0 or less marks an empty slot. The lists passed in can contain such slots.
            if (piece.equipId <= 0) continue;
            EquipParameter worn;
            worn.SetEquipData(piece);
            fighter.equipments.emplace_back(worn);
        }
        // Has to wait until the equipment is complete, because the status is calculated from it,
        // and has to come before `fighter` is moved away. The bonuses are those of the opponent,
        // so they are passed explicitly. The player's members get no such status here.
        const BattleStatus status = SystemUtility::CreateBattleStatus(character, style, fighter.equipments,
                                                                      &style_bonuses, &rank_bonus);
        return {slot, std::make_shared<BattleParameter>(std::move(fighter), status), style};
    }
};

// In battles of unions, the server sends neither the levels of the opponent's skills nor the chosen
// abilities. Skills get level 1, and all learned abilities count.

UserInfo::StyleData ToStyleData(const StyleInfo& style) {
    const auto master = MasterDataAccessor::instance();
    UserInfo::StyleData data{style.styleId, style.exp, uint8_t(style.awakening)};
    // The skills are taken from the style's skill set. If the style is unknown, the list stays
    // empty, and Opponent::CreateMember rejects the style later.
    if (const auto row = master->GetStyleMaster(style.styleId))
        for (const auto& skill : master->GetSkillSetMaster(row->skill_set_id))
            data.activeSkillList.push_back({skill->skillId, 1});
    return data;
}

UserInfo::CharacterData ToCharacterData(const CharacterInfo& character) {
    UserInfo::CharacterData data{character.charaId, character.exp, int(uint8_t(character.potentialRank))};
    for (const AbilityInfo& ability : character.abilityList)
        data.passiveSkillList.push_back({ability.abilityId, ability.level});
    return data;
}

std::vector<UserInfo::EquipData> ToEquipData(const std::vector<EquipInfo>& equipment) {
    std::vector<UserInfo::EquipData> pieces;
    // Copies empty slots as well. Opponent::CreateMember skips them by their id.
    for (const EquipInfo& piece : equipment)
        pieces.push_back({.equipId = piece.equipId,
                          .exp = piece.exp,
                          .levelReleaseNum = piece.levelReleaseNum,
                          .extraAbilityReleaseNum = piece.extraAbilityReleaseNum});
    return pieces;
}

}

ConflictParty CreatePartyBattleParamter(const IoTeamStruggleTeamData& in_team) {
    ConflictParty party{GameDataAccessor::instance()->system->user.user_name, in_team.name,
                        in_team.formationId};
    // The final `false` leaves awakening out of these battles, for the player as well as for the
    // opponent. Union battles pass `true` for both sides.
    for (const auto& member : in_team.detailList)
        party.members.push_back(CreateMember(member.teamIndex, member.styleId, EquipmentOf(member),
                                             member.abilityIdList, member.costumeList, false));
    return party;
}

// Creates the player's party for a union battle, an event in which groups of players (unions) compete. The
// members wear the default costume of their style.
ConflictParty CreatePartyBattleParamter(const PartyFormationData& in_team) {
    ConflictParty party{GameDataAccessor::instance()->system->user.user_name, in_team.name,
                        in_team.formationId};
    for (const auto& member : in_team.detailList)
        party.members.push_back(CreateMember(member.partyIndex, member.styleId, member.slotEquipInsIdList,
                                             member.abilityIdList, {}, true));
    return party;
}

ConflictParty CrateEnemyPartyBattleParamter(const IoOpponentInfo& in_opponent) {
    // Created once for the whole party, because the bonuses belong to the opposing player and not
    // to a single member.
    const Opponent opponent{BonusesOf(in_opponent.masteryBonusList), RankBonusOf(in_opponent.playerExp)};
    ConflictParty party{in_opponent.userName, in_opponent.teamName, in_opponent.formationId};
    for (const auto& member : in_opponent.detailList) {
        std::vector<UserInfo::EquipData> equipment;
        // Gathers the five equipment slots and the two memory slots in one list. The braces hold
        // addresses, so each piece is copied only once, into `equipment`. All seven are passed on,
        // even if some are empty.
        for (const UserInfo::EquipData* piece :
             {&member.slotEquip1, &member.slotEquip2, &member.slotEquip3, &member.slotEquip4,
              &member.slotEquip5, &member.memorySlot1EquipInsId, &member.memorySlot2EquipInsId})
            equipment.push_back(*piece);
        party.members.push_back(opponent.CreateMember(member.teamIndex, member.style, member.chara,
                                                      member.abilityIdList, equipment, member.costumeList,
                                                      false));
    }
    return party;
}

ConflictParty CrateEnemyPartyBattleParamter(const OpponentInfo& in_opponent) {
    const PartyFormationInsData& team = in_opponent.partyInsData;
    const Opponent opponent{BonusesOf(team.masteryBonusList), RankBonusOf(in_opponent.exp)};
    ConflictParty party{in_opponent.name, team.name, team.formationId};
    for (const auto& member : team.detailList) {
        // CreateFighter expects chosen ids. Here they are the ids of the same list that
        // ToCharacterData converts together with the levels.
        std::vector<int> ability_ids;
        for (const AbilityInfo& ability : member.charaInfo.abilityList)
            ability_ids.push_back(ability.abilityId);
        // The empty costume list leaves the members without a chosen costume, as in the player's
        // party for union battles.
        party.members.push_back(opponent.CreateMember(member.partyIndex, ToStyleData(member.styleInfo),
                                                      ToCharacterData(member.charaInfo), ability_ids,
                                                      ToEquipData(member.equipList), {}, true));
    }
    return party;
}

}
