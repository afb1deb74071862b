#pragma once

#include "game/battle/ui/DamageNumberType.h"

namespace solvane {

class BattleParameter;

// One hit on its way from a skill to whoever it strikes.
struct AttackColliderParameter {
    MEMBER_ENUM(Category, None, Flinch, Down, BlownAway, BreakDown, Launcher, Dead)
    MEMBER_ENUM(DamageType, Fixed, Ratio)
    // How the effect of a hit is turned: not, as the hit came, on top of that, or as the skill says.
    MEMBER_ENUM(RotationType, None, Auto, Add, Set)

    std::shared_ptr<BattleParameter> attaker;
    Category type{};
    DamageType damage_type{};
    DamageNumberType damage_num_type{};
    int damage = 0;
    // 0 for a normal attack.
    int skill_type = 0;
    int hit_effect_id = 0;
    int hit_se_id = 0;
    int hit_voice_id = 0;
    float skill_knock_back = 0;
    int damage_facial_id = -1;
    // Drains the guard instead of HP.
    bool is_guard_break = false;
    int min_damage = 0;
    RotationType hit_effect_rotation_type{};
    glm::quat hit_effect_rotation = {1, 0, 0, 0};
};

}
