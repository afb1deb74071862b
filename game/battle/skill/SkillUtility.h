#pragma once

#include "game/battle/pawn/StatusEffect.h"

namespace solvane {

class BattleController;
struct ChainBoostBuffMasterData;
struct ChainBuffMasterData;
struct ExtraAbilityMasterData;
struct FieldBuffItem;
struct SkillEffectMasterData;
struct TeamAttackSkillEffectGroupMasterData;

namespace Battle {
class HateController;
}

// Makes status effects and gives them to characters.
namespace skill::SkillUtility {

using Effect = std::shared_ptr<StatusEffect>;
using Effects = std::vector<Effect>;
using EffectRow = MasterRow<SkillEffectMasterDataBase>;
using Group = std::vector<Ref<BattleController>>;

// Of the class that its type asks for. Some take their size from who gives them, if anybody does; those that
// refer to a value that no master table has are none.
Effect CreateStatusEffect(const BattleController* in_owner, const EffectRow& in_master, int in_skill_level,
                          StatusEffect::BaseType in_skill_type);
Effect CreateStatusEffect(const BattleParameter* in_owner, const EffectRow& in_master, int in_skill_level,
                          StatusEffect::BaseType in_skill_type, float in_injured_interval = 1);
Effect CreateStatusEffect(const MasterRow<ExtraAbilityMasterData>& in_master, int in_skill_level);
// From what another player sent; none when no master table has it.
Effect CreateStatusEffect(const BattleController& in_battle_contoroller, int in_id, int in_level,
                          StatusEffect::BaseType in_base_type);
// From values in units of PERCENTAGE.
Effect CreateStatusEffect(const BattleParameter* in_owner, std::string in_guid,
                          StatusEffect::Values in_values, int in_reference_value, int in_effect_value);
Effect CreateStatusEffect(const StatusEffect& in_status_effect);
Effect CreateCanRevivalStatusEffect();

// Of a skill: those whose condition holds for its owner, once for each event that the condition counts.
Effects CreateStatusEffectList(const BattleController& in_owner,
                               const MasterRows<SkillEffectMasterData>& in_master_list, int in_skill_level);
// What a number of hits in a row brings.
Effects CreateStatusEffectList(const BattleController* in_owner,
                               const MasterRows<ChainBuffMasterData>& in_master_list,
                               const std::string& in_guid, StatusEffect::BaseType in_base_type);
Effects CreateStatusEffectList(const BattleController* in_owner,
                               const MasterRows<ChainBoostBuffMasterData>& in_master_list,
                               const std::string& in_guid, StatusEffect::BaseType in_base_type);

// Gives a copy of each to everybody whom its target names, and answers with the copies that are new to those.
// Nobody needs to be the giver. Effects that occur like the hidden kind show nothing.
Effects AddStatusEffect(ObjectGroup in_owner_group, const Ref<BattleController>& in_owner,
                        const Effects& in_add_status_effect_list,
                        const Ref<BattleController>& in_single_enemy_target, int in_not_visible_occur_type);
Effects AddStatusEffect(const Ref<BattleController>& in_owner, const Effects& in_add_status_effect_list,
                        const Ref<BattleController>& in_single_enemy_target, int in_not_visible_occur_type);
// Of a team attack.
void AddStatusEffect(ObjectGroup in_owner_group,
                     const MasterRows<TeamAttackSkillEffectGroupMasterData>& in_master_data_list);
// Of what the player bought for a while, unless that is over.
Effects CreateFieldBuffStatusEffect(const std::vector<FieldBuffItem>& in_field_buff_item_list);
// To the whole party.
void AddFieldBuffStatusEffect(const std::vector<FieldBuffItem>& in_field_buff_item_list);
bool IsStatusEffectHeal(StatusEffectType in_status_effect_type);

bool IsBuffType(StatusEffectType in_status_effect_type);
bool CheckPlayBuffVoice(StatusEffectType in_status_effect);

// For what somebody did to an enemy, or for his own side: damage or HP that came back.
float GetHateValue(const BattleController& in_hate_pawn_controller, float in_param);
void AddAtionHateValue(Battle::HateController& hate_controller, BattleController& in_hate_pawn_controller,
                       float in_param);
void DecreaseActionHate(Battle::HateController& hate_controller,
                        const BattleController& in_hate_pawn_controller, float in_param);

// Conditions on how many there are of a group, how they are, and who they are beside the owner. False for all
// other conditions.
bool IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                 const Ref<BattleComponent>& in_owner, const Group& in_group,
                                 int in_condition_value);
bool IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                 const Ref<BattleComponent>& in_owner, ObjectGroup in_object_group,
                                 int in_condition_value);

}
}
