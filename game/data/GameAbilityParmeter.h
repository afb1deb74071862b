#pragma once

#include "game/data/GameSkillParameter.h"
#include "game/data/NetworkPlayerObject.h"

namespace solvane {

struct AbilityMasterData;

// A passive ability with its level and its effects in battle. An ability without a master row has no effects.
struct GameAbilityParmeter : GameSkillParameterBase {
    explicit GameAbilityParmeter(int in_skill_id, int in_level = 1);
    GameAbilityParmeter(int in_skill_id, int in_level, MasterRow<AbilityMasterData> in_skill_master_data);
    explicit GameAbilityParmeter(const NetworkPlayerObject::NetworkSkillParameter& in_skill)
        : GameAbilityParmeter(in_skill.skill_id, in_skill.level) {}

    MasterRow<AbilityMasterData> skill_master_data;

    // Replaces this ability by the ability `in_skill_id` at level 1.
    void SetSkillParameter(int in_skill_id) { *this = GameAbilityParmeter(in_skill_id); }
    // Updates the effects after `skill_id` has changed. A new level needs no update, as an ability has the
    // same effects at all levels.
    void UpdateSkill();
};

}
