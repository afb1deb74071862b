#pragma once

#include "game/battle/ui/DamageNumberType.h"

namespace solvane {

class BattleParameter;

// Describes one hit of a skill for the character that is hit.
struct AttackColliderParameter {
    MEMBER_ENUM(Category, None, Flinch, Down, BlownAway, BreakDown, Launcher, Dead)
    MEMBER_ENUM(DamageType, Fixed, Ratio)
    // Rotation of the hit's particle effect. `Auto`: the direction of the hit. `Add`: that direction, turned
    // by `hit_effect_rotation`. `Set`: `hit_effect_rotation` relative to the victim.
    MEMBER_ENUM(RotationType, None, Auto, Add, Set)

    std::shared_ptr<BattleParameter> attaker;
    Category type{};
    DamageType damage_type{};
    DamageNumberType damage_num_type{};
    int damage = 0;
    // The SkillType of the attack.
    int skill_type = 0;
    int hit_effect_id = 0;
    int hit_se_id = 0;
    int hit_voice_id = 0;
    float skill_knock_back = 0;
    int damage_facial_id = -1;
    // Whether the hit wears down the guard: the damage is taken from the guard gauge instead of HP.
    bool is_guard_break = false;
    int min_damage = 0;
    RotationType hit_effect_rotation_type{};
    glm::quat hit_effect_rotation = {1, 0, 0, 0};
};

}
