#pragma once

#include "game/data/SystemParameters.h"
#include "game/platform/GameDefine.h"

namespace solvane {

// A skill or an ability of a style. All skills gain a level when the player awakens the style (raises its
// highest possible level). The player learns and upgrades each ability separately.
struct StyleSkill {
    // Returns first the skills and then the abilities of a style. Basic actions such as guarding are left
    // out.
    static std::vector<StyleSkill> Of(int style_id);

    bool IsLearned() const { return level > 0; }
    // Whether this is an ability that the player can learn or upgrade.
    bool CanRise() const { return is_ability && level < GameDefine::SKILL_MAX_LEVEL; }
    SkillParameter Parameter() const { return {.skill_id = skill_id, .level = level}; }

    int skill_id = 0;
    bool is_ability = false;
    // 0 for an ability that isn't learned yet.
    int level = 0;
    std::string name, icon;
};

}
