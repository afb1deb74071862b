#include "game/battle/control/BattleController.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillStep.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/MainUtility.h"

// Steps that control a skill's timing and animations, and move the owner.
namespace solvane::skill {
namespace {

// Timing

// Does nothing, and ends in the second call of Update.
class Idle final : public SkillLayer::State {
    void Enter() override { time = 0; }
    void Update() override {
        if (time > 0) return NextState();
        time += Time::Delta();
    }
    float time = 0;
};
SKILL_SETUP(IdleState) { layer.AddState<Idle>(); }

// Waits for `delay_param` seconds on the skill's clock.
class Delay final : public SkillLayer::State {
public:
    explicit Delay(const SkillScriptParam& param) : param(param) {}

private:
    void Enter() override {
        DelayTime = skill().current_time() + param.delay_param;
        if (param.skip_not_play_cutin && skill().skip_not_play_cut) NextState();
    }
    void Update() override {
        if (skill().current_time() >= DelayTime) NextState();
    }

    const SkillScriptParam& param;
    float DelayTime = 0;
};
SKILL_SETUP(DelayState) { layer.AddState<Delay>(param); }

// Like DelayState, but only for enemies: the player's characters go on to the next step at once.
SKILL_SETUP(PlayerCharaDisableDelayState) {
    const PawnObject& owner = layer.owner();
    using Battle::BattleUtility::GetObjectGroupType;
    if (GetObjectGroupType(owner.object().tag) != ObjectGroup::Player &&
        owner.GetController<EnemyController>())
        layer.AddState<Delay>(param);
}

// The beginning and the end of the time in which the next command is accepted, as fractions of the clip's
// length.
SKILL_SETUP(InputReception) { layer.skill->input_possible_normalized_time = param.time; }
SKILL_SETUP(MaxInputReception) { layer.skill->input_max_possible_normalized_time = param.time; }

// Freezes all other characters, except in co-op, where the battle must continue for the other players.
SKILL_STEP(PauseState) {
    if (MainUtility::IsMulti()) return;
    auto objects = ObjectManager::instance();
    std::vector<Ref<FieldObject>> frozen;
    for (auto side : {ObjectGroup::Player, ObjectGroup::Enemy})
        for (const auto& object : objects->GetObjectGroup(side))
            if (object && object != &layer.owner()) frozen.push_back(object);
    for (const auto& object : frozen)
        objects->AddUpdateLimitLit(object);
    const Ref<BattleComponent> owner = layer.owner_state_machine().battle_compoment;
    owner->is_world_frozen = true;
    layer.AddChange(SkillStateType::PauseState, {objects.Get(), [objects, frozen, owner] {
                                                     for (const auto& object : frozen)
                                                         objects->RemoveUpdateLimitList(object);
                                                     if (owner) owner->is_world_frozen = false;
                                                 }});
}
SKILL_STEP(UnPauseState) { layer.TakeBack(SkillStateType::PauseState); }

// Clips

// Starts a clip, which still plays after this step has ended. If the player holds a direction, the character
// turns partly in that direction when the step begins, and fully when the step ends.
class PlayAnim final : public SkillLayer::State {
public:
    explicit PlayAnim(PlayAnimParameter parameter) : parameter(std::move(parameter)) {}

private:
    void Enter() override {
        BattlePawnActionStateMachine& machine = layer().owner_state_machine();
        input_Velocity = layer().owner_battle_contrller().GetInputVelocity();
        Turn(machine.battle_action_data->attack_input_rotation_speed);
        skill().damage_anim_data_list = BattleData().GetDamageAnimList(parameter.damage_anim_group_id);
        layer().PlayAnim(parameter);
    }
    void Update() override { NextState(); }
    void Exit() override { Turn(1); }

    void Turn(float part) {
        if (glm::dot(input_Velocity, input_Velocity) < 1e-10f) return;
        PawnObject& owner = layer().owner();
        const float usual = std::exchange(owner.override_rotation_speed, part);
        owner.RotateToVelocityDirection(input_Velocity);
        owner.override_rotation_speed = usual;
    }

    const PlayAnimParameter parameter;
    glm::vec3 input_Velocity = {0, 0, 0};
};

void AddAnim(SkillLayer& layer, PlayAnimParameter parameter) {
    ++layer.anim_count;
    layer.battle_anim_data_list.push_back(parameter);
    layer.AddState<PlayAnim>(std::move(parameter));
}
SKILL_SETUP(PlayAttackAnimState) { AddAnim(layer, AnimOf(param)); }
SKILL_SETUP(NoBlendOutPlayAnim) {
    PlayAnimParameter parameter = AnimOf(param);
    parameter.no_blend_out = true;
    AddAnim(layer, parameter);
}

SKILL_STEP(FaceEmotionState) {
    BattlePawnActionStateMachine& machine = layer.owner_state_machine();
    const auto facial = machine.GetFacialDataList(param.face_emotion_id);
    if (!facial) return;
    PawnObject& owner = layer.owner();
    owner.SetFaceEmotionData(facial.get(), false, true, 0.1f);
    layer.AddChange(SkillStateType::FaceEmotionState,
                    {&owner, [&owner, &machine, facial] {
                         if (owner.IsBlendData(facial.get()))
                             owner.SetFaceEmotionData(machine.current_idle_facial.get(), true, true, 0.1f);
                     }});
}

// Show or hide the weapon until the owner's next action, which sets the weapon's visibility again.
SKILL_STEP(WeaponVisibleState) { layer.owner_battle_contrller().SetWeaponVisibility(true); }
SKILL_STEP(WeaponHidenState) { layer.owner_battle_contrller().SetWeaponVisibility(false); }

// Movement and direction

SKILL_STEP(MoveState) {
    const bool isEven = param.animation_curve.keys.empty();
    layer.StartMove(param.move_param, isEven ? Curve::Linear(1, 1) : param.animation_curve);
}
SKILL_STEP(StopMoveState) { layer.StopMove(); }

// Sets the speed of a dodge over time.
SKILL_STEP(AvoidSpeedState) { layer.skill->avoid_speed_curve = param.animation_curve; }

Ref<PawnObject> FindTarget(const SkillLayer& layer) {
    const BattleActionData& data = *layer.owner_state_machine().battle_action_data;
    const float distance = data.attack_lookat_search_distance;
    return Battle::BattleUtility::GetLookAtEnemyPawn(layer.owner_state_machine().owner_object_group,
                                                     layer.owner(), distance,
                                                     distance * data.attack_detection_range, false);
}

void TurnTo(PawnObject& owner, const Transform& target) {
    owner.RotateToVelocityDirection(target.Position() - owner.transform().Position());
}

SKILL_STEP(TargetLookAtState) {
    if (!layer.owner_battle_contrller().IsAuthorityFlag(BattleController::SkillTargetLookAt)) return;
    if (auto target = FindTarget(layer)) TurnTo(layer.owner(), target->transform());
}

// Returns the owner's current target if it is within reach, even if other enemies are nearer. Otherwise
// searches for another enemy.
Ref<PawnObject> FindMarked(const SkillLayer& layer) {
    const auto marked = layer.owner_battle_contrller().GetTargetObj().As<PawnObject>();
    const float distance = layer.owner_state_machine().battle_action_data->attack_lookat_search_distance;
    const bool is_found =
        marked && !Battle::BattleUtility::IsNotActiveEnemy(marked->GetController<BattleController>()) &&
        glm::distance(marked->transform().Position(), layer.owner().transform().Position()) <= distance;
    return is_found ? marked : FindTarget(layer);
}

// Turns the owner to a target, and locks the player's camera on it.
SKILL_STEP(TargetLookAtAlsoCameraState) {
    if (!layer.owner_battle_contrller().IsAuthorityFlag(BattleController::CameraLookatChange)) return;
    const auto camera = PlayerCamera();
    const bool is_locked = camera && camera->IsLookOn();
    const auto found = is_locked ? nullptr : FindMarked(layer);
    layer.aim = is_locked ? camera->GetLookOnTargeParent() : found ? &found->object() : nullptr;
    if (!layer.aim) return;
    TurnTo(layer.owner(), layer.aim->transform);
    if (!camera || is_locked) return;
    camera->StartLockOn(*found);
    const auto data = layer.owner_state_machine().battle_action_data;
    layer.AddChange(SkillStateType::TargetLookAtAlsoCameraState,
                    {camera.Get(), [camera, data] {
                         camera->EndLockOn();
                         const float seconds = data->reset_target_look_at_camera_time;
                         const Curve damping = Curve::Linear(data->target_look_at_camera_damping, 0, seconds);
                         camera->StartDamping(damping, damping, seconds);
                     }});
}
SKILL_STEP(ResetTargetLookAtAlsoCameraState) { layer.TakeBack(SkillStateType::TargetLookAtAlsoCameraState); }

// Protecting the owner from hits

// Starts or ends the owner's invincibility, which lasts until ActiveSkill::Exit at most.
void SetInvincible(SkillLayer& layer, bool is_invincible) {
    BattlePawnActionStateMachine& machine = layer.owner_state_machine();
    machine.battle_compoment->damege_flag = !is_invincible;
    machine.MeshAlphaChange(false);
    layer.skill->invincible_active = is_invincible;
}
SKILL_STEP(InvincibleActiveState) { SetInvincible(layer, true); }
SKILL_STEP(InvincibleDisableState) { SetInvincible(layer, false); }

// Increases the owner's resistance to knockback. Only the first such step of a script has an effect.
SKILL_STEP(AddResistKnockBackParamter) {
    if (layer.HasChanged(SkillStateType::AddResistKnockBackParamter)) return;
    const std::shared_ptr<BattleParameter> parameter =
        layer.owner_state_machine().battle_compoment->GetBattleParameter();
    parameter->status.resist_knockback += param.resist_knockBack_param;
    layer.AddChange(
        SkillStateType::AddResistKnockBackParamter,
        [parameter, value = param.resist_knockBack_param] { parameter->status.resist_knockback -= value; });
}

}
}
