#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/battle/skill/SkillStep.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"

// Effects, trails and rim lights.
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

// What an effect rides on: the character itself where its model has no such bone.
SceneObject& BoneOf(const SkillLayer& layer, HumanBone bone) {
    SceneObject* found = layer.owner().GetBoneTransform(bone);
    return found ? *found : layer.owner().object();
}

std::string BoneKey(HumanBone bone, const std::string& effect) { return EnumName(bone) + effect; }

// Out of the character's body, and in its colours.
void Dress(const SkillLayer& layer, const SceneObject& effect, int color_id) {
    const auto particles = effect.Get<ParticleComponent>();
    if (!particles) return;
    particles->AttachParticleMesh(&layer.owner());
    particles->ChangeColorOverLifeTime(color_id, StyleTypeOf(layer));
}

// From its beginning. None when it could not be loaded.
SceneObject* PlayParticle(SkillLayer& layer, const std::string& key, const std::string& name, int color_id) {
    const SkillParticleData* particle = layer.skill->GetParticle(key, name);
    if (!particle) return nullptr;
    particle->Restart();
    Dress(layer, *particle->obj, color_id);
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

// Stays where it was made, so far forward, up and right of the owner.
class PlayEffect final : public SkillLayer::State {
public:
    explicit PlayEffect(const SkillScriptParam& param)
        : param(param), rotation(FromDegrees(param.rotation)) {}

private:
    void Enter() override {
        // Every step has an object of its own.
        if (SceneObject* effect = PlayParticle(layer(), DebugName(), param.addressable_name, param.id)) {
            const PawnObject& owner = layer().owner();
            const glm::vec3 offset = {param.position.x, param.position.z, param.position.y};
            effect->transform.SetPosition(owner.transform().Position() + InAxesOf(owner, offset));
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

// Rides on its bone too, but keeps to the world's directions and looks where the skill goes.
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

// Begins where the owner is.
SKILL_SETUP(PlayTlailEffectState) {
    if (param.addressable_name.empty()) throw Error("トレイルの指定が空です");
    LoadEffect(layer, param.addressable_name);
}
SKILL_STEP(PlayTlailEffectState) {
    SceneObject* effect = PlayParticle(layer, param.addressable_name, param.addressable_name, -1);
    if (!effect) return;
    effect->transform.SetPosition(layer.owner().transform().Position());
    effect->transform.SetRotation(layer.owner().transform().Rotation());
}

// On hits.
SKILL_STEP(OnomatopeSettingState) { layer.skill->onomatope_id = param.onomatope_group_id; }

// The light along the owner's outline

SKILL_STEP(ChangeLimLightState) {
    PawnObject& owner = layer.owner();
    if (!owner.ChangeLimLight(param.id, StyleTypeOf(layer))) return;
    layer.Changed(SkillStateType::ChangeLimLightState,
                  {&owner, [&owner, id = param.id] { owner.RemoveLimLightData(id); }});
}
SKILL_STEP(ResetLimLightState) { layer.TakeBack(SkillStateType::ChangeLimLightState); }

// Rage, which outlasts its skill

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

// The skill keeps it, and shows it again at the next rage.
void MakeAura(SkillLayer& layer, const std::optional<AttachmentEffectParameter>& parameter,
              Ref<SceneObject>& aura) {
    if (aura || !parameter) return;
    const auto& loaded = layer.skill->particle_handle_list[parameter->addressable_name];
    if (loaded.Status() != LoadStatus::Succeeded) return;
    aura = &loaded.Result()->Instantiate(BoneOf(layer, parameter->attachment_bone));
    Place(*aura, *parameter);
    Dress(layer, *aura, parameter->color_id);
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
// Shown when the rage has ended.
SKILL_SETUP(AngerEffectEdSetting) {
    AngerOf(layer).anger_ed_effect_parameter = EffectOf(param);
    LoadEffect(layer, param.addressable_name);
}

}
}
