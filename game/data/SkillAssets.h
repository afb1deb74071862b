#pragma once

#include "engine/core/Curve.h"

// The data files that describe skills and the reactions to hits. The battle loads them and keeps them in
// memory.
namespace solvane {

struct TeamAttackSkillData {
    std::string test_cut_in_addressable_name;
    // Followed by the id of a character's style, this name is the address of the character's cut-in image.
    std::string cut_in_base_addressable_name;
    float attack_coefficient = 1, partner_distance = 0.6f, max_gauge_value = 100, add_gauge_value = 10;
    std::string cut_in_ui_addressable_name;
    FIELDS(TeamAttackSkillData, test_cut_in_addressable_name, cut_in_base_addressable_name,
           attack_coefficient, partner_distance, max_gauge_value, add_gauge_value, cut_in_ui_addressable_name)
};

struct SkillCameraData {
    int id = 0;
    std::string skill_camera_addressable_name;
    FIELDS(SkillCameraData, id, skill_camera_addressable_name)
};
struct SkillCutInData {
    std::vector<SkillCameraData> data;
    FIELDS(SkillCutInData, data)
};

NAMED_ENUM(PawnSize, S, M, L, X)

struct DamageAnim {
    std::string memo;
    int group_id = 0;
    PawnSize size{};
    float move_speed = 0;
    std::string damage_anim_name_st, damage_anim_name_lp, damage_anim_name_ed, down_anim_name_lp,
        down_anim_name_ed;
    FIELDS(DamageAnim, memo, group_id, size, move_speed, damage_anim_name_st, damage_anim_name_lp,
           damage_anim_name_ed, down_anim_name_lp, down_anim_name_ed)
};
struct DamageAnimData {
    float blend_in_normalized_time = 0, blend_out_normalized_time = 0, blend_out_time = 0;
    engine::Curve blend;
    int finish_group_id = 0;
    std::vector<DamageAnim> data;
    FIELDS(DamageAnimData, blend_in_normalized_time, blend_out_normalized_time, blend_out_time, blend,
           finish_group_id, data)
};

// Where an attacker's limb touches the character that is hit.
struct IKData {
    // Values of the enumerations IkGoal and HumanBone.
    int attack_ik = 0, defense_bone = 0;
    glm::vec3 offset = {0, 0, 0};
    engine::Curve weight;
    FIELDS(IKData, attack_ik, defense_bone, offset, weight)
};
struct PawnOffset {
    std::string memo;
    int id = 0;
    std::vector<IKData> ik_data;
    PawnSize attack_size{}, defense_size{};
    float distance = 0;
    FIELDS(PawnOffset, memo, id, ik_data, attack_size, defense_size, distance)
};
struct IkOffsetData {
    std::vector<PawnOffset> offset_data;
    FIELDS(IkOffsetData, offset_data)
};

}
