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

// Creates status effects and gives them to characters.
namespace skill::SkillUtility {

using Effect = std::shared_ptr<StatusEffect>;
using Effects = std::vector<Effect>;
using EffectRow = MasterRow<SkillEffectMasterDataBase>;
using Group = std::vector<Ref<BattleController>>;

// Creates an effect. The strength of some effects depends on the giver, `in_owner`, which may be null.
// Returns null if the effect refers to a row of ReferenceEffectMasterData that doesn't exist.
Effect CreateStatusEffect(const BattleController* in_owner, const EffectRow& in_master, int in_skill_level,
                          StatusEffect::BaseType in_skill_type);
Effect CreateStatusEffect(const BattleParameter* in_owner, const EffectRow& in_master, int in_skill_level,
                          StatusEffect::BaseType in_skill_type, float in_injured_interval = 1);
Effect CreateStatusEffect(const MasterRow<ExtraAbilityMasterData>& in_master, int in_skill_level);
// Creates an effect that another client has sent; null if the effect's id is in no master table.
Effect CreateStatusEffect(const BattleController& in_battle_contoroller, int in_id, int in_level,
                          StatusEffect::BaseType in_base_type);
// Creates an effect from these values, without a row of the master data. `in_effect_value` is in hundredths
// of a percent.
Effect CreateStatusEffect(const BattleParameter* in_owner, std::string in_guid,
                          StatusEffect::Values in_values, int in_reference_value, int in_effect_value);
Effect CreateStatusEffect(const StatusEffect& in_status_effect);
Effect CreateCanRevivalStatusEffect();

// Creates the skill's effects whose conditions hold for the owner. An effect whose condition is a defeated
// enemy is created once for each defeated enemy.
Effects CreateStatusEffectList(const BattleController& in_owner,
                               const MasterRows<SkillEffectMasterData>& in_master_list, int in_skill_level);
// Create the effects that a chain of hits gives.
Effects CreateStatusEffectList(const BattleController* in_owner,
                               const MasterRows<ChainBuffMasterData>& in_master_list,
                               const std::string& in_guid, StatusEffect::BaseType in_base_type);
Effects CreateStatusEffectList(const BattleController* in_owner,
                               const MasterRows<ChainBoostBuffMasterData>& in_master_list,
                               const std::string& in_guid, StatusEffect::BaseType in_base_type);

// Gives a copy of each effect to every target of the effect. Returns only the copies that are new to their
// target and have a `skill_guid` (the id of the effect's source). Effects whose `occurType` is
// `in_not_visible_occur_type` aren't shown, unless their master row has a `directType`.
Effects AddStatusEffect(ObjectGroup in_owner_group, const Ref<BattleController>& in_owner,
                        const Effects& in_add_status_effect_list,
                        const Ref<BattleController>& in_single_enemy_target, int in_not_visible_occur_type);
// Calls the function above with the group to which `in_owner` belongs. `in_owner` must not be null.
Effects AddStatusEffect(const Ref<BattleController>& in_owner, const Effects& in_add_status_effect_list,
                        const Ref<BattleController>& in_single_enemy_target, int in_not_visible_occur_type);
// Applies the effects of a team attack by the side `in_owner_group` to their targets.
void AddStatusEffect(ObjectGroup in_owner_group,
                     const MasterRows<TeamAttackSkillEffectGroupMasterData>& in_master_data_list);
// Creates the effects of the field buff items that haven't expired.
Effects CreateFieldBuffStatusEffect(const std::vector<FieldBuffItem>& in_field_buff_item_list);
// Gives the effects of field buff items to the whole party.
void AddFieldBuffStatusEffect(const std::vector<FieldBuffItem>& in_field_buff_item_list);
bool IsStatusEffectHeal(StatusEffectType in_status_effect_type);

bool IsBuffType(StatusEffectType in_status_effect_type);
bool CheckPlayBuffVoice(StatusEffectType in_status_effect);

// The hate that a character earns by dealing `in_param` damage, or by healing as many HP.
float GetHateValue(const BattleController& in_hate_pawn_controller, float in_param);
void AddAtionHateValue(Battle::HateController& hate_controller, BattleController& in_hate_pawn_controller,
                       float in_param);
void DecreaseActionHate(Battle::HateController& hate_controller,
                        const BattleController& in_hate_pawn_controller, float in_param);

// Checks the conditions about a group: the number of its living members who take part in the battle, and the
// HP and style of members other than the owner. False for all other conditions.
bool IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                 const Ref<BattleComponent>& in_owner, const Group& in_group,
                                 int in_condition_value);
bool IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                 const Ref<BattleComponent>& in_owner, ObjectGroup in_object_group,
                                 int in_condition_value);

}
}
