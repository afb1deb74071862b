#pragma once

#include "game/data/SystemParameters.h"
#include "game/platform/GameDefine.h"

namespace solvane {

// Something that a style can do: a skill of its own, which gets better as the style awakens, or an ability,
// which its character learns.
struct StyleSkill {
    // The skills, then the abilities. What a fighter does by himself, such as his guard, isn't among them.
    static std::vector<StyleSkill> Of(int style_id);

    bool IsLearned() const { return level > 0; }
    // Whether the player can teach it, or make it better.
    bool CanRise() const { return is_ability && level < GameDefine::SKILL_MAX_LEVEL; }
    SkillParameter Parameter() const { return {.skill_id = skill_id, .level = level}; }

    int skill_id = 0;
    bool is_ability = false;
    // 0 for an ability that has yet to be learned.
    int level = 0;
    std::string name, icon;
};

}
