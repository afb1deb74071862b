#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct AbilityLevelCurrencyMasterData;
struct AbilityMasterData;
struct BonusBuffMasterData;
struct ChainBoostBuffMasterData;
struct ChainBuffMasterData;
struct FormationBuffMasterData;
struct FormationGroupMasterData;
struct FormationMasterData;
struct ReferenceEffectMasterData;
struct SkillEffectMasterData;
struct SkillItemMasterData;
struct SkillLevelMasterData;
struct SkillMasterData;
struct SkillSetMasterData;
struct StatusEffectMasterData;
struct TeamAttackSkillEffectGroupMasterData;

// Queries on skills, abilities, status effects, buffs and formations; a part of MasterDataAccessor.
class SkillTables {
public:
    MasterRow<SkillMasterData> GetSkillMaster(int in_key) const;
    MasterRow<AbilityMasterData> GetAbilityMaster(int in_key) const;
    MasterRows<SkillSetMasterData> GetAllSkillSetMaster(int in_key) const;
    MasterRows<SkillSetMasterData> GetSkillSetMaster(int in_key) const;
    MasterRows<SkillSetMasterData> GetAbilitySetMaster(int in_key) const;
    MasterRow<SkillSetMasterData> GetSkillSetMasterInSkillId(int in_key) const;
    MasterRows<SkillSetMasterData> GetEnemySkillSetMaster(int in_key) const;
    MasterRows<SkillSetMasterData> GetEnemyActiveSkillSetMaster(int in_key) const;
    MasterRows<SkillSetMasterData> GetEnemyPassiveSkillSetMaster(int in_key) const;
    MasterRow<SkillLevelMasterData> GetSkillLevelMaster(int in_skill_id, int in_level) const;
    MasterRows<SkillItemMasterData> GetSkillItemMaster(int in_cond_id) const;
    MasterRow<AbilityLevelCurrencyMasterData> GetAbilityLevelCurrencyMaster(int in_skill_level) const;
    MasterRow<StatusEffectMasterData> GetStatusEffectMaster(int in_key) const;
    MasterRow<ReferenceEffectMasterData> GetReferenceEffectMaster(int in_key) const;
    MasterRows<SkillEffectMasterData> GetSkillEffectMasterData(int in_key) const;
    MasterRow<SkillEffectMasterData> GetSkillEffectMasterDatFromId(int in_key) const;
    MasterRows<SkillEffectMasterData> GetAbilityEffectGroupMaster(int in_key) const;
    MasterRow<SkillEffectMasterData> GetAbilityEffectGroupMasterFromId(int in_key) const;
    MasterRows<BonusBuffMasterData> GetBonusBuffMasterData(int character_id, int in_quest_id, int in_step_id,
                                                           int generate_id) const;
    MasterRows<BonusBuffMasterData> GetBonusBuffMasterData(int in_quest_id, int in_step_id,
                                                           int generate_id) const;
    MasterRows<ChainBuffMasterData> GetChainBuffMasterDataList(int in_chain_num) const;
    MasterRows<FormationMasterData> GetFormationMasterData(int in_key) const;
    MasterRow<FormationGroupMasterData> GetFormationGroupMasterData(int in_key) const;
    MasterRows<FormationBuffMasterData> GetFormationBuffMasterData(int in_key) const;
    MasterRows<FormationBuffMasterData> GetFormationBuffMasterData(int in_key, int in_team_index) const;
    // The effects of a team attack of two style types, which can be given in any order.
    MasterRows<TeamAttackSkillEffectGroupMasterData>
    GetConCurrentSkillEffectGroupMasterData(int in_style_type, int in_style_type2) const;
    // How much a hit charges the special gauge and the gauge of team attacks. `in_value_type` is the
    // SkillType of the character's hit, None if the character was hit, or Guard if the character blocked.
    std::pair<int, int> GetCharacterSpecialChargeValue(int in_style_Type, int in_value_type) const;
    // The key of each entry is the number of hits that a chain needs for these buffs.
    std::map<int, MasterRows<ChainBuffMasterData>> GetChainBuffMasterDic() const;
    std::map<int, MasterRows<ChainBoostBuffMasterData>> GetChainBoostBuffMasterDic() const;
    MasterRows<ChainBoostBuffMasterData> GetChainBoostBuffMasterDataList(int in_chain_num, uint8_t in_rarity,
                                                                         int in_style_type) const;
    MasterRows<ChainBoostBuffMasterData> GetChainBoostBuffMasterDataList(int in_chain_num,
                                                                         uint8_t in_rarity) const;
    MasterRows<ChainBoostBuffMasterData> GetChainBoostBuffMasterDataList(int in_chain_num,
                                                                         int in_style_type) const;
    // The addressable name of the visual effect for each level of a boss's buff.
    std::map<int, std::string> GetBossBuffEffectDirectionDic() const;
};

}
