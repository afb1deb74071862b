/*
 * Builds a passive ability from its id and level: the shorter constructor looks up the master row,
 * the longer one stores it and then loads the effects by `skill_id`.
 */
#include "game/data/GameAbilityParmeter.h"

#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

GameAbilityParmeter::GameAbilityParmeter(int in_skill_id, int in_level)
    : GameAbilityParmeter(in_skill_id, in_level,
                          MasterDataAccessor::instance()->GetAbilityMaster(in_skill_id)) {}

GameAbilityParmeter::GameAbilityParmeter(int in_skill_id, int in_level,
                                         MasterRow<AbilityMasterData> in_skill_master_data)
    : GameSkillParameterBase{.skill_id = in_skill_id, .level = in_level},
      skill_master_data(std::move(in_skill_master_data)) {
    // The base part is already initialised here, which UpdateSkill needs because it reads
    // `skill_id`.
    UpdateSkill();
}

void GameAbilityParmeter::UpdateSkill() {
    skill_effect_master_data = MasterDataAccessor::instance()->GetAbilityEffectGroupMaster(skill_id);
}

}
