#pragma once

#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/BattleCameraSettings.h"
#include "game/battle/skill/DamageActionData.h"
#include "game/battle/skill/SkillBase.h"
#include "game/battle/skill/SkillParticleData.h"
#include "game/battle/skill/SkillRecords.h"
#include "game/battle/skill/SkillScriptData.h"
#include "game/data/GameSkillParameter.h"
#include "game/data/master/SkillRows.h"
#include "game/data/SkillAssets.h"

namespace solvane {

class CutInUI;
class SkillCutIn;
class StatusEffect;

namespace skill {

class SkillLayer;

// Something that a character does in battle, told by scripts that run beside each other. A run is `Enter`, an
// `Update` in every frame, and `Exit`, which undoes what the run has changed.
class ActiveSkill : public SkillBase {
public:
    ActiveSkill();
    ~ActiveSkill() override;

    virtual void Init(PawnObject& in_owner, GameSkillParameter in_skill_parameter, SkillScripts in_scripts);
    const GameSkillParameter& skill_parameter() const { return skill_parameter_; }
    const SkillMasterData& master() const { return *skill_parameter_.skill_master_data; }
    void SetTeamAttackValue(float in_value) { skill_parameter_.team_attack_value = in_value; }

    void BattleStart() override;
    void BattleEnd() override {}
    virtual void Enter();
    virtual void Update(float in_delta_time);
    virtual void Exit();
    // The run is broken off: before its blow, and without effects that it gives in any case, it isn't spent.
    void GiveBack();
    // Ends the run before its time.
    void Finish();
    bool IsEnd() const;
    void ResetSkillEndFlag() { is_skill_end = false; }
    bool IsSkillEnd() const { return is_skill_end; }
    // Since `Enter`. A hit stop holds it too.
    float current_time() const { return current_time_; }
    // Lets the scripts go on as if so much time had gone by.
    void SkipTime(float in_seconds) { current_time_ += in_seconds; }

    // Waits

    virtual bool IsAvailable() const { return currnet_cool_time <= 0; }
    virtual bool TriggerCondition() const { return true; }
    // 1 just after its use.
    virtual float GetCoolTimeRatio() const;
    virtual void CoolTimeUpdate(float in_delta_time);
    // These change the present wait by a part of the whole one.
    void CoolTimeGain(float in_param) { currnet_cool_time += max_cool_time * in_param; }
    void CoolTimeFall(float in_param) { currnet_cool_time -= max_cool_time * in_param; }
    // Whether the animation is where the next command may come.
    bool IsReceptionCommand() const;

    // What has to be loaded

    std::vector<std::string> GetLoadSoundList() const;
    std::vector<std::string> GetLoadAnimList() const;
    std::vector<int> GetLoadDamageAnimGroupList() const;
    std::string GetVoiceAddressableName() const;
    // None for a skill that doesn't hit.
    std::optional<AttackCollider::ColliderData> GetFirstColliderData() const;

    // Cut-ins and effects

    // Without a picture of the style, and a camera of its own, it has no cut-in.
    void SetCutInSkipFlag(const std::string& in_cut_in_image);
    // The next of this run; 0 after the last.
    int GetCutInID();
    void StopEffect();
    // An effect under a key, made when it is first needed; none when it could not be loaded.
    SkillParticleData* GetParticle(const std::string& in_key, const std::string& in_addressable_name);
    void HideParticle(const std::string& in_key);
    void AddExitClearStatusEffectList(const std::vector<std::shared_ptr<StatusEffect>>& in_effects);

    // Hits

    // The grab or the attack has caught nobody, or was escaped.
    void AttackeCancel(const Ref<BattleController>& in_hit_controller);
    // Lets go of whom it holds.
    void GrappleDamageCancel();

    // What the script's steps set for the hits to come

    AttackColliderParameter::Category attack_category = AttackColliderParameter::Category::Flinch;
    HitEffectParameter hit_effect_parameter;
    int hit_voice_id = 0;
    int damage_facial_id = -1;
    Curve hit_stop_time;
    std::optional<BattleCameraShakeSettingData> current_camera_shake_setting;
    std::optional<int> onomatope_id;
    // By the size of who is hit.
    std::vector<DamageAnim> damage_anim_data_list;
    std::optional<GuardBreakData> guard_break_data;
    // Of a dodge, over its time.
    std::optional<Curve> avoid_speed_curve;
    glm::vec3 vector = {0, 0, 0};
    std::vector<Ref<BattleController>> hitbattle_controller_list;
    // Whether this run has come to its blow.
    bool has_struck = false;
    // Whether anybody was hit in this run.
    bool is_attack_hit = false;
    // A grab that waits for its moment.
    Callback<> grapple_action;
    bool invincible_active = false;
    bool skip_not_play_cut = false;
    Ref<SkillCutIn> skill_camera;
    Ref<CutInUI> cut_in_ui;

    // What the whole script says, found when the skill is made

    float input_possible_normalized_time = 0.2f;
    float input_max_possible_normalized_time = 1;
    float minimum_guarantee_time = 0.1f;
    std::string attack_miss_anim_name;
    std::vector<GrappleDamageData> grapple_damage_action_list;
    std::vector<DeadDamageAnimData> dead_damage_anim_data_list;
    std::vector<int> skill_cutIn_id_list;
    std::optional<SkillSEData> grapple_success_voice_data, throw_tech_se;
    std::optional<ThrowTech> throw_tech_setting;
    // Effects by their keys.
    std::map<std::string, AssetHandle<Template>> particle_handle_list;

    // Layers that run beside each other, the main one first.
    const std::vector<Own<SkillLayer>>& skill_layer_list() const { return layers_; }

protected:
    void OnDestroyed() override;
    // The effects that the skill gives at a moment, or under a condition. Answers with those that are new.
    std::vector<std::shared_ptr<StatusEffect>> GiveEffects(const MasterRows<SkillEffectMasterData>& in_rows,
                                                           const Ref<BattleController>& in_target,
                                                           bool is_hidden = false);

private:
    void Attack(Ref<BattleController> in_hit_controller);
    bool IsTarget(const BattleController& target) const;
    Ref<BattleController> MeantOf(Ref<BattleController> touched) const;
    AttackColliderParameter CreateAttackParameter(const BattleController& target) const;
    void NoticeHit(const BattleController& target);
    void NormalAttack(const Ref<BattleController>& target, AttackColliderParameter hit);
    void GrappleAttack(const Ref<BattleController>& target, const AttackColliderParameter& hit);
    void PlaceGrapple(PawnObject& victim, int victim_size);
    std::shared_ptr<const ThrowTech> CreateThrowTech(const Ref<BattleController>& target);
    void EscapeThrow(const Ref<BattleController>& target);
    void GrappleDamage(const Ref<BattleController>& target, AttackColliderParameter hit);
    bool Damage(const Ref<BattleController>& target, AttackColliderParameter& hit);
    void AfterDamage(const Ref<BattleController>& target, const AttackColliderParameter& hit, bool was_dead);
    void NoticeDamage(const BattleController& target, const AttackColliderParameter& hit, bool was_dead);
    void React(BattleController& target, DamageActionData& action, const AttackColliderParameter& hit,
               float move_speed, bool is_knock_back, bool was_guard_break);
    // The clips of a group for somebody of this size.
    const DamageAnim* GetDamageAnimData(int size) const;
    std::optional<std::pair<DamageActionData, float>> GetDeadeActionData(int victim_size) const;
    void GainGauges(int skill_type);
    void RemoveCollider();

    GameSkillParameter skill_parameter_;
    std::vector<Own<SkillLayer>> layers_;
    float current_time_ = 0;
    bool is_skill_end = false;
    float max_cool_time = 0;
    float currnet_cool_time = 0;
    std::vector<std::shared_ptr<StatusEffect>> exit_clear_skill_effect_list;
    // Of the present run.
    size_t next_cut_in = 0;
    size_t next_grapple_damage = 0;
    std::map<std::string, SkillParticleData> particle_list;
    Ref<BattleController> held;
};

}
}
