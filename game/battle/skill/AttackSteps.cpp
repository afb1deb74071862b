#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/GuardSkill.h"
#include "game/battle/skill/SkillStep.h"
#include "game/data/master/SkillRows.h"

// Steps that create attack colliders, and steps that set what the following hits do.
namespace solvane::skill {
namespace {

// Attack colliders

using Volume = AttackCollider::ColliderData;
using Shape = Volume::AttackColliderType;

// Creates an attack collider, which follows its bone or stays where the bone is now.
class AttackColliderCreate final : public SkillLayer::State {
public:
    explicit AttackColliderCreate(const Volume& volume) : volume(volume) {}

private:
    void Enter() override {
        PawnObject& owner = layer().owner();
        SceneObject* bone = owner.GetBoneTransform(volume.bones);
        Volume placed = volume;
        if (volume.is_attach) placed.attach_trans = bone;
        placed.collider_position = (bone ? bone->transform : owner.transform()).Position();
        layer().owner_state_machine().attack_collider->CreateAttackCollider(
            Battle::BattleUtility::GetAttackColliderLayerName(owner.object().tag), placed);
        layer().skill->has_struck = true;
        NextState();
    }
    bool IsStrike() const override { return true; }

    const Volume volume;
};

void AddVolume(SkillLayer& layer, Shape shape, const SkillScriptParam& param) {
    layer.collider_list.push_back({.collider_type = shape,
                                   .bones = param.is_attach ? param.bone : HumanBone::Spine,
                                   .is_attach = param.is_attach,
                                   .center = param.center,
                                   .size = param.size,
                                   .radius = param.radius,
                                   .height = param.height,
                                   .direction = param.direction});
    layer.AddState<AttackColliderCreate>(layer.collider_list.back());
}

SKILL_SETUP(AttackColliderCreateStateBoxState) { AddVolume(layer, Shape::BOX, param); }
SKILL_SETUP(AttackColliderCreateStateCapsuleState) { AddVolume(layer, Shape::CAPSULE, param); }
SKILL_SETUP(AttackColliderCreateStateSphereState) { AddVolume(layer, Shape::SPHERE, param); }

SKILL_STEP(AttackColliderDestoryState) { layer.owner_state_machine().attack_collider->DestoryCollider(); }

// Lets the skill hit the same characters again.
SKILL_STEP(ClearHitListState) { layer.skill->hitbattle_controller_list.clear(); }

// Ends the skill if it has missed.
SKILL_STEP(AttackHitCheckState) {
    if (!layer.skill->is_attack_hit) layer.skill->AttackeCancel(nullptr);
}
SKILL_SETUP(AttackMissAnimSetting) { layer.skill->attack_miss_anim_name = param.addressable_name; }

// Steps that set a property of all later hits. Another step can change the property again.

SKILL_STEP(AttackCategorySettingState) { layer.skill->attack_category = param.attack_category; }

SKILL_STEP(HitEffectSettingState) {
    layer.skill->hit_effect_parameter = {.effect_id = param.hit_effect_id,
                                         .se_id = param.hit_se_id,
                                         .rotation_type = AttackColliderParameter::RotationType::Auto,
                                         .rotation = FromDegrees(param.rotation)};
}

SKILL_STEP(HitVoiceSettingState) { layer.skill->hit_voice_id = param.hit_voice_id; }

SKILL_STEP(HitStopTimeSettingState) { layer.skill->hit_stop_time = param.animation_curve; }

SKILL_STEP(HitFacialSettingState) { layer.skill->damage_facial_id = param.face_emotion_id; }

SKILL_SETUP(OverrideDamageAnimGroupIdState) {
    layer.override_damage_animgroup_id_list.push_back(param.damage_anim_group_id);
}
SKILL_STEP(OverrideDamageAnimGroupIdState) {
    layer.skill->damage_anim_data_list = BattleData().GetDamageAnimList(param.damage_anim_group_id);
}

SKILL_STEP(GuardBreakActiveState) {
    layer.skill->guard_break_data = {.guard_break_knockback_power =
                                         float(layer.skill->master().guard_break_knockback_power),
                                     .camera_shake_setting_id = param.camera_shake_setting_id,
                                     .hit_se_id = param.hit_se_id};
}
SKILL_STEP(GuardBreakDisableState) { layer.skill->guard_break_data.reset(); }

// Sets the sound of hits on the guard. Only the scripts of guard skills use this.
SKILL_SETUP(HitGuardSESetting) {
    if (auto guard = layer.skill.As<GuardSkill>()) guard->guard_hit_se_id = param.hit_se_id;
}

SKILL_SETUP(DeadDamageAnimSetting) {
    layer.skill->dead_damage_anim_data_list.push_back({.category = param.attack_category,
                                                       .damage_anim_group_id = param.damage_anim_group_id,
                                                       .damage_face_id = param.face_emotion_id,
                                                       .weight = param.weight});
}

// Shows a sign that warns of an attack.
SKILL_STEP(AttackSignState) {
    BattlePawnActionStateMachine& machine = layer.owner_state_machine();
    machine.PlayAttackSign(AttackSignStateType(param.attack_sign_type),
                           param.time > 0 ? param.time : machine.battle_action_data->default_attack_sign);
    layer.AddChange(SkillStateType::AttackSignState,
                    {&machine, &BattlePawnActionStateMachine::StopAttackSign});
}

// Grapples

// Moves the owner together with the first character that was hit.
class GrappleMove final : public SkillLayer::State {
public:
    explicit GrappleMove(const SkillScriptParam& param) : param(param) {}

private:
    static constexpr float after_last_key = std::numeric_limits<float>::infinity();
    static constexpr float before_first_key = -after_last_key;

    void Enter() override {
        const auto& hits = layer().skill->hitbattle_controller_list;
        // The character that was hit may have been removed since.
        if (hits.empty() || !hits.front()) return NextState();
        is_move_start = true;
        hit_controller = hits.front();
        hit_controller->GrappleMoveStart(1);
        layer().owner_state_machine().GrappleMoveStart(1);
        owner_vecotr = FromAxesOf(layer().owner(), param.move_param);
        end_time = layer().skill->current_time() + param.time;
        // In this step's first frame, use the first key of each speed curve. Skill scripts rely on that.
        Push(before_first_key);
    }
    // Plays the speed curves backwards: evaluates them at the remaining time instead of the elapsed time.
    void Update() override {
        const float left = end_time - layer().skill->current_time();
        // In this step's last frame, use the last key of each speed curve. Skill scripts rely on that.
        Push(left > 0 ? left : after_last_key);
        if (left <= 0) NextState();
    }
    void Exit() override {
        if (!std::exchange(is_move_start, false)) return;
        if (hit_controller) hit_controller->GrappleMoveEnd();
        if (auto machine = layer().skill->owner_state_machine) machine->GrappleMoveEnd();
    }
    void Push(float time) const {
        if (hit_controller) hit_controller->AddPosition(owner_vecotr * param.hit_chara_speed.At(time));
        layer().owner().AddPosition(owner_vecotr * param.attack_chara_speed.At(time));
    }

    const SkillScriptParam& param;
    Ref<BattleController> hit_controller;
    glm::vec3 owner_vecotr = {0, 0, 0};
    float end_time = 0;
    bool is_move_start = false;
};
SKILL_SETUP(GrappleMoveState) { layer.AddState<GrappleMove>(param); }

// Starts the grapple. If the attack has hit nobody, `grapple_action` is empty, and calling it does nothing.
SKILL_STEP(GrappleDamageTimeStartState) {
    const Callback<> grab = std::exchange(layer.skill->grapple_action, nullptr);
    grab();
}

template <class Number> std::vector<Number> ReadNumbers(const std::string& list) {
    std::vector<Number> numbers;
    for (const std::string& text : Split(list, ',')) {
        if (text.empty()) continue;
        if (!ReadNumber(text, numbers.emplace_back()))
            throw Error("\"{}\" in \"{}\" is no number", text, list);
    }
    return numbers;
}

// Adds a hit to the grapple for every point in time in `grapple_damage_time_list`, except 0. The other lists
// have the effects, sounds and voices of these hits.
SKILL_SETUP(GrappleDamageAction) {
    std::vector<double> times = ReadNumbers<double>(param.grapple_damage_time_list);
    std::erase(times, 0);
    const auto effects = ReadNumbers<int>(param.grapple_damage_hit_particle_id_list);
    const auto sounds = ReadNumbers<int>(param.grapple_damage_hit_se_id_list);
    const auto voices = ReadNumbers<int>(param.grapple_damage_hit_voice_id_list);
    const auto at = [](const std::vector<int>& ids, size_t i) { return i < ids.size() ? ids[i] : 0; };
    for (size_t i = 0; i < times.size(); ++i)
        layer.skill->grapple_damage_action_list.push_back({.time = float(times[i]),
                                                           .is_owner = true,
                                                           .crate_pos = HumanBone::Count,
                                                           .se_id = at(sounds, i),
                                                           .voice_id = at(voices, i),
                                                           .particle_id = at(effects, i),
                                                           .hit_stop_time = param.grapple_damage_hit_stop,
                                                           .camera_shake_id = param.camera_shake_setting_id,
                                                           .onomatope_id = param.onomatope_group_id});
}

SKILL_SETUP(GrappleDamageSetting) {
    auto& hits = layer.skill->grapple_damage_action_list;
    hits.push_back({.time = param.grapple_damage_time,
                    .is_owner = param.is_owner,
                    .crate_pos = param.bone,
                    .offset = param.position,
                    .se_id = param.grapple_damage_hit_se_id,
                    .voice_id = param.grapple_damage_hit_voice_id,
                    .particle_id = param.grapple_damage_hit_particle_id,
                    .facial_id = param.face_emotion_id,
                    .hit_stop_time = param.grapple_damage_hit_stop,
                    .camera_shake_id = param.camera_shake_setting_id,
                    .onomatope_id = param.onomatope_group_id});
    std::ranges::stable_sort(hits, {}, &GrappleDamageData::time);
}

// Lets the victim free itself from a grapple within `time` seconds. Both characters are then knocked back.
SKILL_SETUP(ThrowTechSetting) {
    layer.skill->throw_tech_setting = {.time = param.time,
                                       .knock_back_time = param.knock_back_time,
                                       .knock_back_speed = param.speed,
                                       .id = param.damage_anim_group_id,
                                       .effect_asset_key = param.addressable_name,
                                       .position = param.position,
                                       .rotation = FromDegrees(param.rotation)};
    LoadEffect(layer, param.addressable_name);
}

}
}
