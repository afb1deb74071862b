/*
 * Models a skill's script as plain data read from JSON: an ordered list of steps, each pairing a
 * kind with one parameter block. The kind selects the functions registered in StepKind, and these
 * receive the step's `param`. Because the block has the same layout for every kind, a field's
 * meaning depends on the step that reads it, and a changed default reaches each step whose file
 * leaves that field out. Loading goes through the AssetKind specialization, which parses the file
 * and then labels the script with its key.
 */
#pragma once

#include "engine/animation/Pose.h"
#include "engine/assets/Assets.h"
#include "engine/core/Curve.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/AttackColliderParameter.h"

namespace solvane::skill {

// The kinds of steps in skill scripts. Each kind is implemented in the file of its family: AttackSteps.cpp,
// MotionSteps.cpp and so on.
NAMED_ENUM(SkillStateType, IdleState, DelayState, MoveState, StopMoveState, AttackColliderCreateStateBoxState,
           AttackColliderCreateStateCapsuleState, AttackColliderCreateStateSphereState,
           AttackColliderDestoryState, PlayAttackAnimState, TargetLookAtState, CutinStartState,
           CutoutEndState, InvincibleActiveState, InvincibleDisableState, PlayEffectState,
           PlayTlailEffectState, AddResistKnockBackParamter, SettingSkillSE, GrappleMoveState,
           GrappleDamageAction, OnomatopeSettingState, AttachmentEffectState, InputReception,
           AttackCategorySettingState, HitEffectSettingState, AttackHitCheckState, AttackMissAnimSetting,
           PauseState, UnPauseState, AttachmentEffectHiden, HitStopTimeSettingState, ClearHitListState,
           OverrideDamageAnimGroupIdState, FaceEmotionState, CameraShakeSettingState, SettingSkillVoice,
           HitVoiceSettingState, GrappleSuccessVoiceSetting, GrappleDamageTimeStartState,
           GrappleDamageSetting, HitFacialSettingState, GuardBreakActiveState, GuardBreakDisableState,
           AvoidSpeedState, AttachmentEffectFollowState, SettingLoopSkillSE, AttackSignState,
           WeaponVisibleState, WeaponHidenState, ThrowTechSetting, ThrowTechSettingSE, GordMotionSetting,
           GordVoiceSetting, GordEffectSetting, PlayGordState, SettingCameraDampingState,
           TargetLookAtAlsoCameraState, ResetTargetLookAtAlsoCameraState, PlayerCharaDisableDelayState,
           HitGuardSESetting, AngerTimeSetting, PlayAngerLoopEffectState, AngerEffectEdSetting,
           SetFinishCameraIdState, AngerLimLightState, ChangeLimLightState, ResetLimLightState,
           MaxInputReception, PlaySEState, PlayVoiceState, DeadDamageAnimSetting, NoBlendOutPlayAnim)

// The parameters of a step. All kinds of steps share this structure; each reads the fields that it needs.
struct SkillScriptParam {
    glm::vec3 move_param = {0, 0, 0};
    float delay_param = 0;
    // SoundOf hands this on as `is_cut_in_skip` of the sound.
    bool skip_not_play_cutin = false;
    // EffectOf passes `size` on unchanged as the size of an attached effect, so a step that shows
    // one has to set it.
    glm::vec3 center = {0, 0, 0}, size = {0, 0, 0};
    float radius = 0, height = 0;
    AttackCollider::ColliderData::CapsuleDirectionType direction{};
    int skill_cut_in_id = 0;
    // The meaning of `addressable_name` depends on the step: AnimOf takes it as the opening attack
    // animation, with `anim_ed` as the closing one, SoundOf as the name of the sound's acb, and
    // EffectOf as the name of the effect.
    std::string addressable_name, anim_ed;
    // For sounds and attached effects this is an offset that goes together with `bone`.
    glm::vec3 position = {0, 0, 0};
    // In degrees around each axis.
    glm::vec3 rotation = {0, 0, 0};
    int resist_knockBack_param = 0;
    // For a sound, `time` is its start in seconds on the skill's clock.
    float time = 0, speed = 0;
    int onomatope_group_id = 0;
    std::string pawn_attachment_name;
    int damage_anim_group_id = 0;
    float blend_in_normalized_time = 0.1f, blend_out_normalized_time = 0.1f;
    // May stay without keys: AnimOf then plays the animation with a linear curve.
    Curve animation_curve;
    AttackColliderParameter::Category attack_category{};
    int hit_effect_id = 0, hit_se_id = 0, hit_voice_id = 0;
    HumanBone bone{};
    bool direct = false;
    // Comma-separated numbers, one for each hit of a grapple.
    std::string grapple_damage_time_list, grapple_damage_hit_particle_id_list, grapple_damage_hit_se_id_list,
        grapple_damage_hit_voice_id_list;
    std::string cue_name;
    Curve attack_chara_speed, hit_chara_speed;
    bool is_attach = false;
    int face_emotion_id = 0, camera_shake_setting_id = 0;
    float pitch = 0, volume = 1;
    float grapple_damage_time = 0;
    int grapple_damage_hit_se_id = 0, grapple_damage_hit_particle_id = 0, grapple_damage_hit_voice_id = 0;
    bool is_owner = false;
    Curve grapple_damage_hit_stop;
    int break_effect_id = 0, break_se_id = 0;
    // A value of AttackSignStateType.
    int attack_sign_type = 0;
    // AnimOf replaces a `blend_out_time` of zero or less with 0.2, so a script can't ask for an
    // instant blend-out through it.
    float blend_out_time = 0.2f, knock_back_time = 0;
    Curve horizontal_damping, vertical_damping;
    float min_time = 0, max_time = 0;
    // EffectOf uses `id` as the colour of an attached effect, where -1 is also the default of
    // AttachmentEffectParameter.
    int finish_camera_id = 0, id = -1, weight = 0;
    // Names the members that are read from the file. A new parameter must be added here as well,
    // or it keeps its default whatever the script says.
    FIELDS(SkillScriptParam, move_param, delay_param, skip_not_play_cutin, center, size, radius, height,
           direction, skill_cut_in_id, addressable_name, anim_ed, position, rotation, resist_knockBack_param,
           time, speed, onomatope_group_id, pawn_attachment_name, damage_anim_group_id,
           blend_in_normalized_time, blend_out_normalized_time, animation_curve, attack_category,
           hit_effect_id, hit_se_id, hit_voice_id, bone, direct, grapple_damage_time_list,
           grapple_damage_hit_particle_id_list, grapple_damage_hit_se_id_list,
           grapple_damage_hit_voice_id_list, cue_name, attack_chara_speed, hit_chara_speed, is_attach,
           face_emotion_id, camera_shake_setting_id, pitch, volume, grapple_damage_time,
           grapple_damage_hit_se_id, grapple_damage_hit_particle_id, grapple_damage_hit_voice_id, is_owner,
           grapple_damage_hit_stop, break_effect_id, break_se_id, attack_sign_type, blend_out_time,
           knock_back_time, horizontal_damping, vertical_damping, min_time, max_time, finish_camera_id, id,
           weight)
};

struct SkillScriptState {
    // A label for the authors of scripts.
    std::string element_name;
    // Stays -1 if the file contains an unknown state type.
    SkillStateType state_type{-1};
    SkillScriptParam param;
    FIELDS(SkillScriptState, element_name, state_type, param)
};

// A list of steps that run one after another. A skill can have several scripts, which run at the same time.
struct SkillScript {
    // The asset's key, for error messages.
    std::string name;
    // The order in the file is the order in which the steps run.
    std::vector<SkillScriptState> skill_state_list;
    // `name` is left out because it isn't part of the file: Load sets it from the asset's key
    // after parsing.
    FIELDS(SkillScript, skill_state_list)
};

}

namespace engine {

// Lets LoadAsset and AssetRef work with scripts. Load sets the name on a copy, because the parsed
// asset is handed over as constant.
template <> struct AssetKind<solvane::skill::SkillScript> {
    static Task<AnyAsset> Load(std::string key);
};

}
