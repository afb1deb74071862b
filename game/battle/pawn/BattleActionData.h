#pragma once

#include "engine/animation/Pose.h"
#include "engine/core/Curve.h"
#include "game/world/ActionStateEventId.h"

namespace solvane {

enum class SkillType : int;

// The occasions on which a character calls out in a fight.
enum class BattleReactionVoiceType { None, Battle_Start, Change, Buff, Pinch, Goad, Run_Away, Dead };

// A sound cue in the cue sheet of the character's voice.
struct BattleReactionVoiceData {
    std::string cue_name;
    float volume = 1;
    FIELDS(BattleReactionVoiceData, cue_name, volume)
};

// Effects and sounds of one charge level: while the character charges towards the next level, and when the
// next level is reached.
struct ChargeEffectData {
    std::string charge_asset_key;
    HumanBone charge_effect_attachment_bone{};
    std::string complete_asset_key;
    HumanBone complete_effect_attachment_bone{};
    // Selects the colours of the rim light and of the effects.
    int color_id = 0;
    std::string charge_se_asset_key, charge_se_cue_name;
    float charge_se_pitch = 0, charge_se_volume = 1;
    bool charge_se_loop = false;
    std::string complete_se_asset_key, complete_se_cue_name;
    float complete_se_pitch = 0, complete_se_volume = 1;
    // Index of the entry that is shown instead of this entry when the skill can't be charged any further.
    int no_next_charge_index = 0;
    FIELDS(ChargeEffectData, charge_asset_key, charge_effect_attachment_bone, complete_asset_key,
           complete_effect_attachment_bone, color_id, charge_se_asset_key, charge_se_cue_name,
           charge_se_pitch, charge_se_volume, charge_se_loop, complete_se_asset_key, complete_se_cue_name,
           complete_se_pitch, complete_se_volume, no_next_charge_index)
};

struct WeaponVisibleData {
    ActionStateEventId action{};
    bool visible = false;
    FIELDS(WeaponVisibleData, action, visible)
};

// Settings that all fighters share. Times are in seconds.
struct BattleActionData {
    static constexpr const char* battle_cue_sheet = "Sound/battle";

    // How long a hit pushes the character that it strikes.
    float flinch_knock_back_move_time = 0, blown_away_knock_move_time = 0;
    float down_loop_time = 2;

    // For automatic fighting: the seconds between two attacks, and the seconds from the player's last input
    // until the character acts by itself.
    float auto_attack_wait_time = 0, auto_start_wait_time = 0;
    float no_battle_stopping_distance = 3;
    std::vector<SkillType> skill_lottery_order_list;

    float attack_input_rotation_speed = 0.4f;
    // The charge level as a function of the seconds for which the button is held. The level is rounded down.
    Curve charge_graph;
    std::vector<ChargeEffectData> charge_effect_list;
    // Skills turn the character to the nearest opponent within `attack_lookat_search_distance` metres. The
    // search angle to each side is `attack_detection_range` * `attack_lookat_search_distance` degrees.
    // The default values cover all directions.
    float attack_detection_range = 360, attack_lookat_search_distance = 3;
    float default_attack_sign = 2;

    float dead_wait_time = 3;
    // The character's opacity during one blink. Invincible characters blink only if
    // BattlePawnActionStateMachine::MeshAlphaChange has switched the blinking on.
    Curve alpha_curve = Curve::Linear();
    float last_hit_stop_scale = 0.05f, last_hit_stop_time = 1.5f;
    float finish_camera_time = 1.5f, finish_camera_cancel_time = 0.5f;

    float Injured_Damage_Interval = 0;
    // Party members in reserve recover `damage_recovery_ratio` percent of the last hit's damage, in steps of
    // `auto_recovery_ratio` percent of their maximum HP.
    int auto_recovery_ratio = 5, damage_recovery_ratio = 90;
    // Seconds between two steps of this HP recovery.
    float auto_recovery_Interval = 0;
    int add_fear = 0, recovery_fear = 0;
    float recovery_fear_interval = 0;

    std::optional<BattleReactionVoiceData> battle_start_voice, run_away_voice, power_up_voice, change_voice,
        goad_voice, pinch_voice, dead_voice;
    // In milliseconds.
    int voice_fade_out_time = 500;

    float goad_check_range = 0, check_cool_time = 0, goad_start_time = 0;

    std::string battle_start_se_cue_name;
    float battle_start_se_volume = 1, battle_start_se_pitch = 0;
    std::string battle_end_se_cue_name;
    float battle_end_se_volume = 1, battle_end_se_pitch = 0;
    std::string fear_se_asset_key = battle_cue_sheet;
    std::string fear_cue_name = "se_btl_co_piyori";
    float fear_se_volume = 1, fear_se_pitch = 0;

    std::string guard_break_se_asset_key = battle_cue_sheet;
    std::string guard_break_cue_name = "se_btl_co_guard_system_break_hit";
    float guard_break_se_volume = 1, guard_break_se_pitch = 0;
    // The group of damage animations for a character whose guard is broken.
    int guard_break_anim_id = 0;
    HumanBone guard_break_bone{};
    float guard_assist_rotaion_time = 5, guard_rotaion_speed = 0.5f;

    float facial_blend_time = 0;
    int field_facial_id = 0, battle_facial_id = 0, dead_facial_id = 0;

    std::vector<WeaponVisibleData> weapon_visible_data;
    float chara_change_cool_time = 1;
    float target_look_at_camera_damping = 0, reset_target_look_at_camera_time = 0;

    FIELDS(BattleActionData, flinch_knock_back_move_time, blown_away_knock_move_time, down_loop_time,
           auto_attack_wait_time, auto_start_wait_time, no_battle_stopping_distance,
           attack_input_rotation_speed, charge_graph, charge_effect_list, skill_lottery_order_list,
           attack_detection_range, attack_lookat_search_distance, dead_wait_time, alpha_curve,
           last_hit_stop_scale, last_hit_stop_time, finish_camera_time, finish_camera_cancel_time,
           Injured_Damage_Interval, auto_recovery_ratio, damage_recovery_ratio, auto_recovery_Interval,
           add_fear, recovery_fear, recovery_fear_interval, battle_start_voice, run_away_voice,
           power_up_voice, change_voice, goad_voice, pinch_voice, dead_voice, voice_fade_out_time,
           goad_check_range, check_cool_time, goad_start_time, battle_start_se_cue_name,
           battle_start_se_volume, battle_start_se_pitch, battle_end_se_cue_name, battle_end_se_volume,
           battle_end_se_pitch, fear_se_asset_key, fear_cue_name, fear_se_volume, fear_se_pitch,
           guard_break_se_asset_key, guard_break_cue_name, guard_break_se_volume, guard_break_se_pitch,
           guard_break_anim_id, guard_break_bone, facial_blend_time, field_facial_id, battle_facial_id,
           dead_facial_id, guard_assist_rotaion_time, guard_rotaion_speed, default_attack_sign,
           weapon_visible_data, chara_change_cool_time, target_look_at_camera_damping,
           reset_target_look_at_camera_time)

    // Whether the weapon is visible during the action. Uses the first entry of `weapon_visible_data` for the
    // action; without an entry the weapon is hidden.
    bool GetWeaponVisible(ActionStateEventId in_action_state_id) const;
};

}
