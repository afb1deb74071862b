#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/battle/skill/SkillStep.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"

// Steps that show effects, trails and rim lights.
namespace solvane::skill {

void LoadEffect(SkillLayer& layer, const std::string& name) {
    auto& loaded = layer.skill->particle_handle_list;
    if (!name.empty() && !loaded.contains(name)) loaded[name] = LoadAsset<Template>(name);
}

namespace {

int StyleTypeOf(const SkillLayer& layer) {
    const auto& parameter = layer.owner_state_machine().battle_compoment->GetBattleParameter();
    return parameter && parameter->style_master_data ? parameter->style_master_data->style_type : 0;
}

// The object to which an effect is attached: the bone, or the character itself if its model has no such bone.
SceneObject& BoneOf(const SkillLayer& layer, HumanBone bone) {
    SceneObject* found = layer.owner().GetBoneTransform(bone);
    return found ? *found : layer.owner().object();
}

std::string BoneKey(HumanBone bone, const std::string& effect) { return EnumName(bone) + effect; }

// Lets an effect come out of the character's body, in the colours of the character's style.
void SetMeshAndColor(const SkillLayer& layer, const SceneObject& effect, int color_id) {
    const auto particles = effect.Get<ParticleComponent>();
    if (!particles) return;
    particles->AttachParticleMesh(&layer.owner());
    particles->ChangeColorOverLifeTime(color_id, StyleTypeOf(layer));
}

// Plays an effect from its beginning, and returns its object. Returns null if the effect hasn't loaded.
SceneObject* PlayParticle(SkillLayer& layer, const std::string& key, const std::string& name, int color_id) {
    const SkillParticleData* particle = layer.skill->GetParticle(key, name);
    if (!particle) return nullptr;
    particle->Restart();
    SetMeshAndColor(layer, *particle->obj, color_id);
    return particle->obj.Get();
}

void Place(SceneObject& effect, const AttachmentEffectParameter& parameter) {
    effect.transform.SetLocalPosition(parameter.position);
    effect.transform.SetLocalRotation(parameter.rotation);
    effect.transform.SetLocalScale(parameter.size);
}

}

void PlayEffectOnBone(SkillLayer& layer, const AttachmentEffectParameter& parameter) {
    const std::string key = BoneKey(parameter.attachment_bone, parameter.addressable_name);
    SceneObject* effect = PlayParticle(layer, key, parameter.addressable_name, parameter.color_id);
    if (!effect) return;
    effect->SetParent(&BoneOf(layer, parameter.attachment_bone));
    Place(*effect, parameter);
}

namespace {

// Effects

// Shows an effect at `position`, which is an offset (forward, up, right) from the owner. The effect stays
// there when the owner moves.
class PlayEffect final : public SkillLayer::State {
public:
    explicit PlayEffect(const SkillScriptParam& param)
        : param(param), rotation(FromDegrees(param.rotation)) {}

private:
    void Enter() override {
        // Use the step's name as the key, so that each step has an effect object of its own.
        if (SceneObject* effect = PlayParticle(layer(), DebugName(), param.addressable_name, param.id)) {
            const PawnObject& owner = layer().owner();
            const glm::vec3 offset = {param.position.x, param.position.z, param.position.y};
            effect->transform.SetPosition(owner.transform().Position() + FromAxesOf(owner, offset));
            effect->transform.SetRotation(owner.transform().Rotation() * rotation);
            effect->transform.SetLocalScale(glm::length(param.size) < 1e-5f ? glm::vec3(1) : param.size);
        }
        NextState();
    }

    const SkillScriptParam& param;
    const glm::quat rotation;
};
SKILL_SETUP(PlayEffectState) {
    if (param.addressable_name.empty())
        return log::Warning("PlayEffectのaddressable_nameの指定がないのでエフェクトは表示されません");
    LoadEffect(layer, param.addressable_name);
    layer.AddState<PlayEffect>(param);
}

SKILL_SETUP(AttachmentEffectState) { LoadEffect(layer, param.addressable_name); }
SKILL_STEP(AttachmentEffectState) { PlayEffectOnBone(layer, EffectOf(param)); }

// Like AttachmentEffectState, but the offset is in world axes, and the effect faces the skill's direction.
SKILL_SETUP(AttachmentEffectFollowState) { LoadEffect(layer, param.addressable_name); }
SKILL_STEP(AttachmentEffectFollowState) {
    SceneObject* effect =
        PlayParticle(layer, BoneKey(param.bone, param.addressable_name), param.addressable_name, 0);
    if (!effect) return;
    SceneObject& bone = BoneOf(layer, param.bone);
    effect->SetParent(&bone);
    effect->transform.SetPosition(bone.transform.Position() + param.position);
    effect->transform.SetRotation(LookRotation(layer.skill->vector));
    effect->transform.SetLocalScale(param.size);
}

SKILL_STEP(AttachmentEffectHiden) { layer.skill->HideParticle(BoneKey(param.bone, param.addressable_name)); }

SKILL_SETUP(PlayTlailEffectState) {
    if (param.addressable_name.empty()) throw Error("トレイルの指定が空です");
    LoadEffect(layer, param.addressable_name);
}
// Plays a trail effect at the owner's position.
SKILL_STEP(PlayTlailEffectState) {
    SceneObject* effect = PlayParticle(layer, param.addressable_name, param.addressable_name, -1);
    if (!effect) return;
    effect->transform.SetPosition(layer.owner().transform().Position());
    effect->transform.SetRotation(layer.owner().transform().Rotation());
}

// Sets the comic-style sound words (onomatopoeia) that appear on the screen at the following hits.
SKILL_STEP(OnomatopeSettingState) { layer.skill->onomatope_id = param.onomatope_group_id; }

// The rim light along the owner's outline

SKILL_STEP(ChangeLimLightState) {
    PawnObject& owner = layer.owner();
    if (!owner.ChangeLimLight(param.id, StyleTypeOf(layer))) return;
    layer.AddChange(SkillStateType::ChangeLimLightState,
                    {&owner, [&owner, id = param.id] { owner.RemoveLimLightData(id); }});
}
SKILL_STEP(ResetLimLightState) { layer.TakeBack(SkillStateType::ChangeLimLightState); }

// Effects of an enemy's anger, which lasts longer than the skill that starts it

AngerSkill& AngerOf(const SkillLayer& layer) {
    if (auto anger = layer.skill.As<AngerSkill>()) return *anger;
    throw Error("怒りスキル以外にステートが設定されています。scriptId:{}", layer.skill->master().scriptId);
}

SKILL_SETUP(AngerTimeSetting) { AngerOf(layer).SetAngerTime(param.min_time, param.max_time); }

SKILL_SETUP(AngerLimLightState) { AngerOf(layer); }
SKILL_STEP(AngerLimLightState) {
    AngerOf(layer).anger_lim_light_id = param.id;
    layer.owner().ChangeLimLight(param.id, StyleTypeOf(layer));
}

// Creates an effect that shows the enemy's anger, unless it exists from an earlier use of the skill.
void MakeAura(SkillLayer& layer, const std::optional<AttachmentEffectParameter>& parameter,
              Ref<SceneObject>& aura) {
    if (aura || !parameter) return;
    const auto& loaded = layer.skill->particle_handle_list[parameter->addressable_name];
    if (loaded.Status() != LoadStatus::Succeeded) return;
    aura = &loaded.Result()->Instantiate(BoneOf(layer, parameter->attachment_bone));
    Place(*aura, *parameter);
    SetMeshAndColor(layer, *aura, parameter->color_id);
    aura->SetActive(false);
}

SKILL_SETUP(PlayAngerLoopEffectState) {
    AngerOf(layer).anger_loop_effect_parameter = EffectOf(param);
    LoadEffect(layer, param.addressable_name);
}
SKILL_STEP(PlayAngerLoopEffectState) {
    AngerSkill& anger = AngerOf(layer);
    MakeAura(layer, anger.anger_ed_effect_parameter, anger.anger_ed_effec_obj);
    MakeAura(layer, anger.anger_loop_effect_parameter, anger.anger_loop_effec_obj);
    if (!anger.anger_loop_effec_obj) return;
    anger.anger_loop_effec_obj->SetActive(false);
    anger.anger_loop_effec_obj->SetActive(true);
}
// Sets the effect that is shown when the enemy's anger ends.
SKILL_SETUP(AngerEffectEdSetting) {
    AngerOf(layer).anger_ed_effect_parameter = EffectOf(param);
    LoadEffect(layer, param.addressable_name);
}

}
}
