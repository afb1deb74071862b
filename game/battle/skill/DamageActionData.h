#pragma once

#include "engine/animation/Clip.h"
#include "game/battle/pawn/AttackColliderParameter.h"

namespace solvane {

class PawnObject;

namespace skill {

// How a character can free itself from a grapple within `time` seconds, and what both characters do then.
struct ThrowTech {
    float time = 0;
    float knock_back_time = 0;
    float knock_back_speed = 0;
    // Id of a group of animations. The victim's animations are chosen from this group by the victim's size.
    int id = 0;
    std::string effect_asset_key;
    glm::vec3 position = {0, 0, 0};
    glm::quat rotation = {1, 0, 0, 0};
    ClipPtr damage_anim_st, damage_anim_ed;
    Callback<> attacker_action;
    // Called when the defender has escaped from the grapple, or can't escape any more.
    Callback<> defender_action;
    float throw_tech_anim_time = 0;
    Ref<PawnObject> attacker;
};

// How a character reacts to a hit.
struct DamageActionData {
    ClipPtr damage_anim_st, damage_anim_lp, damage_anim_ed, down_anim_lp, down_anim_ed;
    std::deque<float> damage_time;
    // The velocity with which the character is pushed, and its new rotation. A zero rotation changes nothing.
    glm::vec3 move = {0, 0, 0};
    glm::quat rotation = {0, 0, 0, 0};
    AttackColliderParameter::Category reaction{};
    AttackColliderParameter attack_parameter;
    std::shared_ptr<const ThrowTech> throw_tech_setting;
    // The victim's facial expression; -1 for none.
    int damage_face_id = -1;
    // The group from which the clips were taken.
    int damage_anim_group_id = 0;
};

struct GuardBreakData {
    float guard_break_knockback_power = 0;
    int camera_shake_setting_id = 0;
    int hit_se_id = 0;
    glm::quat rotation = {0, 0, 0, 0};
    int damage_facial_id = -1;
};

}
}
