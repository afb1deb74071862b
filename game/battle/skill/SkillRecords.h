#pragma once

#include "engine/animation/Pose.h"
#include "engine/core/Curve.h"
#include "game/battle/pawn/AttackColliderParameter.h"

// A skill's script runs in steps. The steps store the following data in the skill.
namespace solvane::skill {

// How a hit looks and sounds.
struct HitEffectParameter {
    int effect_id = 0;
    int se_id = 0;
    AttackColliderParameter::RotationType rotation_type{};
    glm::quat rotation = {1, 0, 0, 0};
};

// A sound effect or a voice line of the character.
struct SkillSEData {
    std::string acb_addressable_name, cue_name;
    float volume = 1;
    float pitch = 0;
    HumanBone attach_bone{};
    glm::vec3 offset = {0, 0, 0};
    // When the sound starts, in seconds on the skill's clock.
    float play_time = 0;
    bool is_voice = false;
    bool is_loop = false;
    bool is_cut_in_skip = false;
};

// One hit of a grapple.
struct GrappleDamageData {
    float time = 0;
    // Whether `crate_pos` is a bone of the attacker, not of the victim.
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

// A reaction to the hit that kills a character. If a skill has several, one is chosen at random, by weight.
// If it has only one, this reaction is played with a chance of about `weight` percent.
struct DeadDamageAnimData {
    AttackColliderParameter::Category category{};
    int damage_anim_group_id = 0;
    int damage_face_id = -1;
    int weight = 0;
};

// A particle effect that is attached to a bone.
struct AttachmentEffectParameter {
    std::string addressable_name;
    HumanBone attachment_bone{};
    glm::vec3 position = {0, 0, 0};
    glm::quat rotation = {1, 0, 0, 0};
    glm::vec3 size = {1, 1, 1};
    int color_id = -1;
};

}
