/*
 * Looks up skills, abilities, their costs and effects, chain buffs and formations in tables that
 * are local to this source file. Most methods name the columns to compare as template arguments
 * and pass the wanted values in the same order; a few filter or group the rows themselves. Results
 * lead from one query to the next: a skill set row gives a `skillId`, which finds the skill or
 * ability and its effects, and a skill level row gives a `cond_id`, which finds the items to pay.
 * The class has no fields, so its objects all read the same tables.
 */
#include "game/data/master/SkillTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/SkillRows.h"

namespace solvane {
namespace {

MasterTable<SkillMasterData> skill_master("SkillMaster");
MasterTable<AbilityMasterData> ability("AbilityMaster");
MasterTable<SkillSetMasterData> skill_set("SkillSetMaster");
// Has the same row type as `skill_set`, so the compiler can't notice if a query uses the wrong one
// of the two.
MasterTable<SkillSetMasterData> enemy_skill_set("EnemySkillSetMaster");
MasterTable<SkillLevelMasterData> skill_level("SkillLevelMaster");
MasterTable<SkillItemMasterData> skill_item("SkillItemMaster");
MasterTable<AbilityLevelCurrencyMasterData> ability_level_currency("AbilityLevelCurrencyMaster");
MasterTable<StatusEffectMasterData> status_effect("StatusEffectMaster");
MasterTable<ReferenceEffectMasterData> reference_effect("ReferenceEffectMaster");
MasterTable<CharacterSpecialGaugeMasterData> character_special_gauge("CharacterSpecialGaugeMaster");
MasterTable<ChainBuffMasterData> chain_buff_master("ChainBuffMaster");
// Despite its name, this table isn't related to `bonus_buff`: it holds the boosts for chain
// lengths, not the buffs for quest steps.
MasterTable<ChainBoostBuffMasterData> bonus_chain_boost_master("ChainBoostBuffMaster");
MasterTable<BossBuffEffectDirectionMasterData>
    boss_buff_effect_direction_master("BossBuffEffectDirectionMaster");
MasterTable<FormationMasterData> formation_master("FormationMaster");
MasterTable<FormationGroupMasterData> formation_group_master("FormationGroupMaster");
MasterTable<FormationBuffMasterData> formation_buff_master("FormationBuffMaster");
MasterTable<SkillEffectMasterData> skill_effect_group_master("SkillEffectGroupMaster");
// Shares its row type with `skill_effect_group_master`. In this table, `skillId` is the ID of an
// ability.
MasterTable<SkillEffectMasterData> ability_effect_group_master("AbilityEffectGroupMaster");
MasterTable<TeamAttackSkillEffectGroupMasterData>
    team_attack_skill_effect_group("TeamAttackSkillEffectGroupMaster");
MasterTable<BonusBuffMasterData> bonus_buff("BonusBuffMaster");

// Groups the rows by chain length, for either row type with a `chainNum`. Rows with the lengths 5,
// 10 and 5 give the keys 0, 5 and 10 with no, two and one rows. Rows that already have the length
// 0 are kept, because try_emplace doesn't replace an entry.
template <class Row> std::map<int, MasterRows<Row>> ByChain(const MasterTable<Row>& table) {
    std::map<int, MasterRows<Row>> chains;
    for (auto row : table.AllRows())
        chains[row->chainNum].push_back(row);
    // The map always has an entry for the chain length 0, unless the master table has no rows.
    if (!chains.empty()) chains.try_emplace(0);
    // Empty if the table is empty, so callers can't rely on the key 0 without a check.
    return chains;
}
}

MasterRow<SkillMasterData> SkillTables::GetSkillMaster(int in_key) const {
    return skill_master.First<&SkillMasterData::skillId>(in_key);
}

// Abilities inherit the column `skillId` from SkillMasterBase and have no ID column of their own.
// The `skillType` of a skill set row tells whether its `skillId` belongs here or in
// GetSkillMaster.
MasterRow<AbilityMasterData> SkillTables::GetAbilityMaster(int in_key) const {
    return ability.First<&AbilityMasterData::skillId>(in_key);
}

// Mixes active skills and abilities. For a set with two rows of type 1 and one of type 2, this
// gives three rows, GetSkillSetMaster two and GetAbilitySetMaster one.
MasterRows<SkillSetMasterData> SkillTables::GetAllSkillSetMaster(int in_key) const {
    return skill_set.All<&SkillSetMasterData::skillSetId>(in_key);
}

MasterRows<SkillSetMasterData> SkillTables::GetSkillSetMaster(int in_key) const {
    return skill_set.All<&SkillSetMasterData::skillSetId, &SkillSetMasterData::skillType>(in_key, 1);
}

MasterRows<SkillSetMasterData> SkillTables::GetAbilitySetMaster(int in_key) const {
    return skill_set.All<&SkillSetMasterData::skillSetId, &SkillSetMasterData::skillType>(in_key, 2);
}

// Searches by skill, not by set, and ignores `skillType`. The result is one row even if several
// sets contain the skill.
MasterRow<SkillSetMasterData> SkillTables::GetSkillSetMasterInSkillId(int in_key) const {
    return skill_set.First<&SkillSetMasterData::skillId>(in_key);
}

MasterRows<SkillSetMasterData> SkillTables::GetEnemySkillSetMaster(int in_key) const {
    return enemy_skill_set.All<&SkillSetMasterData::skillSetId>(in_key);
}

MasterRows<SkillSetMasterData> SkillTables::GetEnemyActiveSkillSetMaster(int in_key) const {
    return enemy_skill_set.All<&SkillSetMasterData::skillSetId, &SkillSetMasterData::skillType>(in_key, 1);
}

MasterRows<SkillSetMasterData> SkillTables::GetEnemyPassiveSkillSetMaster(int in_key) const {
    return enemy_skill_set.All<&SkillSetMasterData::skillSetId, &SkillSetMasterData::skillType>(in_key, 2);
}

// Compares the skill and the level, but not `skill_type`. The `cond_id` of the result is the
// argument for GetSkillItemMaster.
MasterRow<SkillLevelMasterData> SkillTables::GetSkillLevelMaster(int in_skill_id, int in_level) const {
    return skill_level.First<&SkillLevelMasterData::skill_id, &SkillLevelMasterData::level>(in_skill_id,
                                                                                            in_level);
}

// The rows together make up one cost, so the player must pay all of them.
MasterRows<SkillItemMasterData> SkillTables::GetSkillItemMaster(int in_cond_id) const {
    return skill_item.All<&SkillItemMasterData::cond_id>(in_cond_id);
}

// The argument is compared with `abilityLevel`, so it is the level to reach: 1 gives the price of
// learning, 2 the price of raising the ability from 1 to 2.
MasterRow<AbilityLevelCurrencyMasterData>
SkillTables::GetAbilityLevelCurrencyMaster(int in_skill_level) const {
    return ability_level_currency.First<&AbilityLevelCurrencyMasterData::abilityLevel>(in_skill_level);
}

MasterRow<StatusEffectMasterData> SkillTables::GetStatusEffectMaster(int in_key) const {
    return status_effect.First<&StatusEffectMasterData::status_effect_id>(in_key);
}

// The key is the `effectValue` of a ReferenceGain or ReferenceFall effect, not a status effect ID.
MasterRow<ReferenceEffectMasterData> SkillTables::GetReferenceEffectMaster(int in_key) const {
    return reference_effect.First<&ReferenceEffectMasterData::id>(in_key);
}

MasterRows<SkillEffectMasterData> SkillTables::GetSkillEffectMasterData(int in_key) const {
    return skill_effect_group_master.All<&SkillEffectMasterData::skillId>(in_key);
}

// The key is the ID of a single effect, whereas GetSkillEffectMasterData takes the ID of the skill
// that has the effects.
MasterRow<SkillEffectMasterData> SkillTables::GetSkillEffectMasterDatFromId(int in_key) const {
    return skill_effect_group_master.First<&SkillEffectMasterData::id>(in_key);
}

MasterRows<SkillEffectMasterData> SkillTables::GetAbilityEffectGroupMaster(int in_key) const {
    return ability_effect_group_master.All<&SkillEffectMasterData::skillId>(in_key);
}

MasterRow<SkillEffectMasterData> SkillTables::GetAbilityEffectGroupMasterFromId(int in_key) const {
    return ability_effect_group_master.First<&SkillEffectMasterData::id>(in_key);
}

MasterRows<BonusBuffMasterData> SkillTables::GetBonusBuffMasterData(int character_id, int in_quest_id,
                                                                    int in_step_id, int generate_id) const {
    return bonus_buff.All<&BonusBuffMasterData::characterId, &BonusBuffMasterData::questId,
                          &BonusBuffMasterData::stepId, &BonusBuffMasterData::generateId>(
        character_id, in_quest_id, in_step_id, generate_id);
}

// Leaves out the comparison with `characterId`, so the result can mix buffs of different
// characters. Callers must check that column before they apply a row.
MasterRows<BonusBuffMasterData> SkillTables::GetBonusBuffMasterData(int in_quest_id, int in_step_id,
                                                                    int generate_id) const {
    return bonus_buff
        .All<&BonusBuffMasterData::questId, &BonusBuffMasterData::stepId, &BonusBuffMasterData::generateId>(
            in_quest_id, in_step_id, generate_id);
}

// Only an exact length matches: 7 doesn't find the buffs for a chain of 5.
MasterRows<ChainBuffMasterData> SkillTables::GetChainBuffMasterDataList(int in_chain_num) const {
    return chain_buff_master.All<&ChainBuffMasterData::chainNum>(in_chain_num);
}

MasterRows<FormationMasterData> SkillTables::GetFormationMasterData(int in_key) const {
    return formation_master.All<&FormationMasterData::formationId>(in_key);
}

MasterRow<FormationGroupMasterData> SkillTables::GetFormationGroupMasterData(int in_key) const {
    return formation_group_master.First<&FormationGroupMasterData::formationId>(in_key);
}

MasterRows<FormationBuffMasterData> SkillTables::GetFormationBuffMasterData(int in_key) const {
    return formation_buff_master.All<&FormationBuffMasterData::formationId>(in_key);
}

// Takes the formation first and the slot second, the reverse of the column order in the struct.
// Both are integers, so swapped arguments would still compile.
MasterRows<FormationBuffMasterData> SkillTables::GetFormationBuffMasterData(int in_key,
                                                                            int in_team_index) const {
    return formation_buff_master
        .All<&FormationBuffMasterData::formationId, &FormationBuffMasterData::teamIndex>(in_key,
                                                                                         in_team_index);
}

MasterRows<TeamAttackSkillEffectGroupMasterData>
SkillTables::GetConCurrentSkillEffectGroupMasterData(int in_style_type, int in_style_type2) const {
    // Accepts the pair in either order, which a plain comparison of columns can't express. For the
    // arguments 1 and 2, the rows (1, 2) and (2, 1) both match. If both types are the same, the
    // two halves of the condition are equal, and a row is still tested as one row.
    return team_attack_skill_effect_group.AllWhere([&](const TeamAttackSkillEffectGroupMasterData& row) {
        return (row.styleType == in_style_type && row.styleType2 == in_style_type2) ||
               (row.styleType == in_style_type2 && row.styleType2 == in_style_type);
    });
}

std::pair<int, int> SkillTables::GetCharacterSpecialChargeValue(int in_style_Type, int in_value_type) const {
    using Row = CharacterSpecialGaugeMasterData;
    auto row = character_special_gauge.First<&Row::styleType, &Row::valueType>(in_style_Type, in_value_type);
    // Without a matching row, the hit charges neither gauge. Callers can't tell this from a row
    // whose two values are 0.
    return row ? std::pair(row->value, row->value2) : std::pair(0, 0);
}

std::map<int, MasterRows<ChainBuffMasterData>> SkillTables::GetChainBuffMasterDic() const {
    return ByChain(chain_buff_master);
}
std::map<int, MasterRows<ChainBoostBuffMasterData>> SkillTables::GetChainBoostBuffMasterDic() const {
    return ByChain(bonus_chain_boost_master);
}

MasterRows<ChainBoostBuffMasterData>
SkillTables::GetChainBoostBuffMasterDataList(int in_chain_num, uint8_t in_rarity, int in_style_type) const {
    // Calls the overload for rarity because `in_rarity` is a uint8_t. If it became an int, this
    // call would silently choose the overload for style types.
    auto rows = GetChainBoostBuffMasterDataList(in_chain_num, in_rarity);
    // Style type 0 applies to all styles. For rarity 4 and style type 2, a row with rarity 0 and
    // style type 2 stays, while one with rarity 4 and style type 3 goes.
    rows.EraseIf([&](auto& row) { return row.styleType != 0 && row.styleType != in_style_type; });
    return rows;
}

// Chosen only if the second argument fits uint8_t better than int. A plain literal such as 4 is an
// int and selects the overload for style types, so callers must pass a uint8_t.
MasterRows<ChainBoostBuffMasterData> SkillTables::GetChainBoostBuffMasterDataList(int in_chain_num,
                                                                                  uint8_t in_rarity) const {
    auto rows = bonus_chain_boost_master.All<&ChainBoostBuffMasterData::chainNum>(in_chain_num);
    // Rows with the rarity 0 apply to every rarity.
    rows.EraseIf([&](auto& row) { return row.rarity != 0 && row.rarity != in_rarity; });
    return rows;
}

// Doesn't look at the rarity, so boosts that are limited to one rarity stay in the result.
MasterRows<ChainBoostBuffMasterData> SkillTables::GetChainBoostBuffMasterDataList(int in_chain_num,
                                                                                  int in_style_type) const {
    auto rows = bonus_chain_boost_master.All<&ChainBoostBuffMasterData::chainNum>(in_chain_num);
    rows.EraseIf([&](auto& row) { return row.styleType != 0 && row.styleType != in_style_type; });
    return rows;
}

// If two rows have the same level, the later one in the loop replaces the earlier. The names are
// copied into the map.
std::map<int, std::string> SkillTables::GetBossBuffEffectDirectionDic() const {
    std::map<int, std::string> effects;
    for (auto& row : boss_buff_effect_direction_master.data())
        effects[row.level] = row.effectAddressableName;
    return effects;
}

}
