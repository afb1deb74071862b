#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct AbilityMasterData;
struct SkillEffectMasterData;

// A passive ability at its level, with its effects in battle. One without a master row has none.
struct GameAbilityParmeter {
    GameAbilityParmeter(int in_skill_id, int in_level);

    int skill_id = 0;
    int level = 1;
    MasterRow<AbilityMasterData> skill_master_data;
    MasterRows<SkillEffectMasterData> skill_effect_master_data;

    // After the id has changed.
    void UpdateSkill();
};

}
