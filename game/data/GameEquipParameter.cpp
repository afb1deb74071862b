#include "game/data/GameEquipParameter.h"

#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/platform/OwnedThings.h"

namespace solvane {

GameExtraAbilityParameter::GameExtraAbilityParameter(MasterRow<ExtraAbilityMasterData> row, int64_t in_ins_id,
                                                     uint8_t in_level)
    : level(in_level), extra_ability_master_data(std::move(row)), ins_id(in_ins_id) {
    if (!extra_ability_master_data) return;
    const ExtraAbilityMasterData& ability = *extra_ability_master_data;
    param = SystemUtility::CalcRatio(level, GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL, ability.minValue,
                                     ability.maxValue);
    auto effect = MasterDataAccessor::instance()->GetStatusEffectMaster(ability.effectType);
    fixed_effect = effect && effect->fixed_effect > 0;
}

int GameExtraAbilityParameter::id() const {
    return extra_ability_master_data ? extra_ability_master_data->extraAbilityId : -1;
}

StatusEffectType GameExtraAbilityParameter::effect_type() const {
    return extra_ability_master_data ? StatusEffectType(extra_ability_master_data->effectType)
                                     : StatusEffectType::None;
}

GameEquipParameter::GameEquipParameter(const EquipParameter& piece)
    : equip_id(piece.equip_id), level(piece.level), extra_ability_level(piece.extra_ability_release_num),
      equip_master_data(MasterDataAccessor::instance()->GetEquipMaster(piece.equip_id)) {
    if (!equip_master_data) return;
    const EquipMasterData& row = *equip_master_data;
    max_level = uint8_t(SystemUtility::GetEquipMaxLevel(row.rarity, SoulType(row.equipType)));
    for (int id : {row.extraAbilityId1, row.extraAbilityId2, row.extraAbilityId3})
        AddExtraAbilityParameter(piece.instance_id, id, extra_ability_level);
    UpdateStatus();
}

void GameEquipParameter::UpdateStatus() {
    if (!equip_master_data) return;
    const EquipMasterData& row = *equip_master_data;
    auto atLevel = [this](int min, int max) {
        return SystemUtility::CalcLevelRatio(level, max_level, min, max);
    };
    status.hp = atLevel(row.minHpValue, row.maxHpValue);
    status.atk = atLevel(row.minAtkValue, row.maxAtkValue);
    status.def = atLevel(row.minDefValue, row.maxDefValue);
    status.cri = atLevel(row.minCriticalChanceValue, row.maxCriticalChanceValue);
    status.cri_damage = atLevel(row.minCriticalDamageValue, row.maxCriticalDamageValue);
    status.skill = atLevel(row.minCriticalRatioValue, row.maxCriticalRatioValue);
}

bool GameEquipParameter::IsExtraAbilityConStyle(int in_style_type) const {
    return equip_master_data && (equip_master_data->extraAbilityConStyleType == 0 ||
                                 equip_master_data->extraAbilityConStyleType == in_style_type);
}

void GameEquipParameter::AddExtraAbilityParameter(int64_t in_ins_id, int in_id, uint8_t in_level) {
    if (auto row = MasterDataAccessor::instance()->GetExtraAbilityMaster(in_id))
        extra_ability_parameters.emplace_back(std::move(row), in_ins_id, in_level);
}

}
