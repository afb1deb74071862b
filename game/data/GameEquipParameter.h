#pragma once

#include "game/data/BattleStatus.h"
#include "game/data/MasterTable.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/data/StatusEffectType.h"

namespace solvane {

struct EquipMasterData;
struct EquipParameter;
struct ExtraAbilityMasterData;

// An extra ability of a piece of equipment, with the ability's current level and strength.
struct GameExtraAbilityParameter {
    GameExtraAbilityParameter(MasterRow<ExtraAbilityMasterData> row, int64_t in_ins_id, uint8_t in_level);

    // The strength of the ability's effect: an absolute amount if `fixed_effect` is set, or else a share in
    // units of 1/10000.
    int param = 0;
    bool fixed_effect = false;
    uint8_t level = 0;
    MasterRow<ExtraAbilityMasterData> extra_ability_master_data;
    // The piece of equipment that has this ability.
    int64_t ins_id = 0;

    // -1 if the ability is missing from the game's table of extra abilities.
    int id() const;
    StatusEffectType effect_type() const;
};

// A piece of equipment that a character wears, with the stats and abilities that it adds. A piece that is
// missing from the game's equipment table adds nothing.
struct GameEquipParameter {
    GameEquipParameter() = default;
    explicit GameEquipParameter(const EquipParameter& in_equip_parameter);
    explicit GameEquipParameter(const NetworkPlayerObject::NetworkEquipParameter& in_equip,
                                int64_t in_ins_id = 0);

    int equip_id = 0;
    uint8_t level = 0;
    // The highest level of the piece once all its limits are broken.
    uint8_t max_level = 0;
    uint8_t extra_ability_level = 0;
    BattleStatus status;
    MasterRow<EquipMasterData> equip_master_data;
    std::vector<GameExtraAbilityParameter> extra_ability_parameters;

    void UpdateStatus();
    bool IsExtraAbilityConStyle(int in_style_type) const;

private:
    GameEquipParameter(int in_equip_id, uint8_t in_level, uint8_t in_extra_ability_level, int64_t in_ins_id);
    void AddExtraAbilityParameter(int64_t in_ins_id, int in_id, uint8_t in_level);
};

}
