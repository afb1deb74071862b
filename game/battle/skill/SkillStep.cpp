/*
 * Connects the steps of a script with the code that runs them. The step macros store their
 * functions in a registry by kind, and the conversions turn a step's shared parameters into the
 * structures that animations, sounds and effects need.
 */
#include "game/battle/skill/SkillStep.h"

#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"

namespace solvane::skill {

StepKind& StepKind::Find(SkillStateType type) {
    // A local static is created on the first call, so steps can register during static
    // initialization, whichever source file comes first. The map adds an empty kind for an unknown
    // type, and its references stay valid as it grows.
    static std::map<SkillStateType, StepKind> kinds;
    return kinds[type];
}

PlayAnimParameter AnimOf(const SkillScriptParam& param) {
    // An empty curve or a blend-out time of zero or less counts as not set and gets a default.
    return {.attack_st = param.addressable_name,
            .attack_ed = param.anim_ed,
            .damage_anim_group_id = param.damage_anim_group_id,
            .blend_in_normalized_time = param.blend_in_normalized_time,
            .blend_out_normalized_time = param.blend_out_normalized_time,
            .anim_curve = param.animation_curve.keys.empty() ? Curve::Linear() : param.animation_curve,
            .blend_out_time = param.blend_out_time > 0 ? param.blend_out_time : 0.2f};
}

SkillSEData SoundOf(const SkillScriptParam& param, bool is_voice, bool is_loop) {
    return {.acb_addressable_name = param.addressable_name,
            .cue_name = param.cue_name,
            .volume = param.volume,
            .pitch = param.pitch,
            .attach_bone = param.bone,
            .offset = param.position,
            .play_time = param.time,
            .is_voice = is_voice,
            .is_loop = is_loop,
            .is_cut_in_skip = param.skip_not_play_cutin};
}

AttachmentEffectParameter EffectOf(const SkillScriptParam& param) {
    return {.addressable_name = param.addressable_name,
            .attachment_bone = param.bone,
            .position = param.position,
            .rotation = FromDegrees(param.rotation),
            .size = param.size,
            .color_id = param.id};
}

BattleDataAssessor& BattleData() { return *BattleManager::instance()->battle_data_assessor; }

glm::vec3 FromAxesOf(const PawnObject& pawn, glm::vec3 vector) {
    const Transform& axes = pawn.transform();
    // For example, (2, 0, 1) becomes a vector two units ahead of the pawn and one unit up.
    return axes.Forward() * vector.x + axes.Right() * vector.y + axes.Up() * vector.z;
}

}
