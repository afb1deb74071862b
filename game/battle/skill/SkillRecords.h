#pragma once

#include "engine/animation/Pose.h"
#include "engine/core/Curve.h"
#include "game/battle/pawn/AttackColliderParameter.h"

// What the steps of a skill's script leave in it, for its hits.
namespace solvane::skill {

// How a hit looks and sounds.
struct HitEffectParameter {
    int effect_id = 0;
    int se_id = 0;
    AttackColliderParameter::RotationType rotation_type{};
    glm::quat rotation = {1, 0, 0, 0};
};

// A sound or a word of the character.
struct SkillSEData {
    std::string acb_addressable_name, cue_name;
    float volume = 1;
    float pitch = 0;
    HumanBone attach_bone{};
    glm::vec3 offset = {0, 0, 0};
    // On the skill's clock.
    float play_time = 0;
    bool is_voice = false;
    bool is_loop = false;
    bool is_cut_in_skip = false;
};

// One of the hits that somebody takes while he is held.
struct GrappleDamageData {
    float time = 0;
    // Whether it strikes at a bone of the attacker, or at one of the victim.
    bool is_owner = false;
    HumanBone crate_pos{};
    glm::vec3 offset = {0, 0, 0};
    int se_id = 0;
    int voice_id = 0;
    int particle_id = 0;
    int facial_id = -1;
    Curve hit_stop_time;
    int camera_shake_id = 0;
    int onomatope_id = 0;
};

// How a character takes the hit that kills it, and how likely.
struct DeadDamageAnimData {
    AttackColliderParameter::Category category{};
    int damage_anim_group_id = 0;
    int damage_face_id = -1;
    int weight = 0;
};

// An effect on a bone.
struct AttachmentEffectParameter {
    std::string addressable_name;
    HumanBone attachment_bone{};
    glm::vec3 position = {0, 0, 0};
    glm::quat rotation = {1, 0, 0, 0};
    glm::vec3 size = {1, 1, 1};
    int color_id = -1;
};

}
