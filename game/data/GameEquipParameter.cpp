/*
 * Turns the id and levels of a piece of equipment into stats and extra abilities with the help of
 * the master tables. The public constructors all pass their values to one private constructor,
 * which finds the row, the maximum level, the abilities and finally the stats.
 */
#include "game/data/GameEquipParameter.h"

#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusCurves.h"
#include "game/data/SystemParameters.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

GameExtraAbilityParameter::GameExtraAbilityParameter(MasterRow<ExtraAbilityMasterData> row, int64_t in_ins_id,
                                                     uint8_t in_level)
    : level(in_level), extra_ability_master_data(std::move(row)), ins_id(in_ins_id) {
    // Without a row, `param` stays 0 and `fixed_effect` false, and effect_type() returns None.
    if (!extra_ability_master_data) return;
    const ExtraAbilityMasterData& ability = *extra_ability_master_data;
    param = SystemUtility::CalcRatio(level, GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL, ability.minValue,
                                     ability.maxValue);
    auto effect = MasterDataAccessor::instance()->GetStatusEffectMaster(ability.effectType);
    // An effect type without a row counts as a share, not as an absolute amount.
    fixed_effect = effect && effect->fixed_effect > 0;
}

int GameExtraAbilityParameter::id() const {
    return extra_ability_master_data ? extra_ability_master_data->extraAbilityId : -1;
}

StatusEffectType GameExtraAbilityParameter::effect_type() const {
    return extra_ability_master_data ? StatusEffectType(extra_ability_master_data->effectType)
                                     : StatusEffectType::None;
}

GameEquipParameter::GameEquipParameter(const EquipParameter& in_equip_parameter)
    : GameEquipParameter(in_equip_parameter.equip_id, in_equip_parameter.level,
                         in_equip_parameter.extra_ability_release_num, in_equip_parameter.instance_id) {}

GameEquipParameter::GameEquipParameter(const NetworkPlayerObject::NetworkEquipParameter& in_equip,
                                       int64_t in_ins_id)
    : GameEquipParameter(in_equip.equip_id, in_equip.level, in_equip.extra_ability_release_num, in_ins_id) {}

GameEquipParameter::GameEquipParameter(int in_equip_id, uint8_t in_level, uint8_t in_extra_ability_level,
                                       int64_t in_ins_id)
    : equip_id(in_equip_id), level(in_level), extra_ability_level(in_extra_ability_level),
      equip_master_data(MasterDataAccessor::instance()->GetEquipMaster(in_equip_id)) {
    if (!equip_master_data) return;
    const EquipMasterData& row = *equip_master_data;
    // Must be set before UpdateStatus, which passes it on to the stat curves.
    max_level = uint8_t(SystemUtility::GetEquipMaxLevel(row.rarity, SoulType(row.equipType)));
    // Ids without a row are skipped, so positions in the list need not match the numbers of the
    // columns: if only the first and third abilities exist, the third is at index 1. All of them
    // get the same level.
    for (int id : {row.extraAbilityId1, row.extraAbilityId2, row.extraAbilityId3})
        AddExtraAbilityParameter(in_ins_id, id, extra_ability_level);
    UpdateStatus();
}

// Call this again after changing `level`. It recalculates only the stats; the extra abilities stay
// as they were built.
void GameEquipParameter::UpdateStatus() {
    if (equip_master_data) status = StatusCurves::Of(*equip_master_data, level, max_level);
}

// A condition of 0 accepts every style type, while a condition of 2 accepts only type 2. Without a
// master row the answer is false.
bool GameEquipParameter::IsExtraAbilityConStyle(int in_style_type) const {
    return equip_master_data && (equip_master_data->extraAbilityConStyleType == 0 ||
                                 equip_master_data->extraAbilityConStyleType == in_style_type);
}

void GameEquipParameter::AddExtraAbilityParameter(int64_t in_ins_id, int in_id, uint8_t in_level) {
    if (auto row = MasterDataAccessor::instance()->GetExtraAbilityMaster(in_id))
        extra_ability_parameters.emplace_back(std::move(row), in_ins_id, in_level);
}

}
