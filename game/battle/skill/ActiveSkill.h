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

// Something that a character does in battle, such as an attack or a guard. All scripts of the skill run in
// parallel. Each use of the skill calls `Enter`, then `Update` in every frame, and finally `Exit`, which
// undoes the changes that the scripts have made.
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
    // Called when a hit interrupts the skill. If the skill is an attack that hasn't created its attack
    // collider yet, ends the cooldown at once. An attack that also gives status effects without a hit keeps
    // its cooldown, unless these effects end with the skill.
    void RefundCooldown();
    // Ends the skill early.
    void Finish();
    bool IsEnd() const;
    void ResetSkillEndFlag() { is_skill_end = false; }
    bool IsSkillEnd() const { return is_skill_end; }
    // Whether the skill is striking, or still has to strike.
    bool HasStrikesLeft() const;
    // Seconds since `Enter`. The time slows down or stops during hit stops.
    float current_time() const { return current_time_; }
    // Moves the skill's clock (`current_time`) forward, for example when a cut-in is skipped.
    void SkipTime(float in_seconds) { current_time_ += in_seconds; }

    // Cooldown

    virtual bool IsAvailable() const { return currnet_cool_time <= 0; }
    virtual bool TriggerCondition() const { return true; }
    // The part of the cooldown that is left: 1 just after the skill's use.
    virtual float GetCoolTimeRatio() const;
    virtual void CoolTimeUpdate(float in_delta_time);
    // Change the remaining cooldown by `in_param` times the whole cooldown.
    void CoolTimeGain(float in_param) { currnet_cool_time += max_cool_time * in_param; }
    void CoolTimeFall(float in_param) { currnet_cool_time -= max_cool_time * in_param; }
    // Whether the animation is in the part in which the next command is accepted.
    bool IsReceptionCommand() const;

    // Assets that must be loaded before the battle

    std::vector<std::string> GetLoadSoundList() const;
    std::vector<std::string> GetLoadAnimList() const;
    std::vector<int> GetLoadDamageAnimGroupList() const;
    std::string GetVoiceAddressableName() const;
    // Empty if the skill has no attack.
    std::optional<AttackCollider::ColliderData> GetFirstColliderData() const;

    // Cut-ins and effects

    // Turns the cut-in off if the character has no cut-in image and there is no camera for this skill.
    void SetCutInSkipFlag(const std::string& in_cut_in_image);
    // Each call returns the id of the skill's next cut-in, or 0 after the last cut-in. `Enter` starts again
    // with the first cut-in.
    int GetCutInID();
    void StopEffect();
    // Returns the effect object with this key, which is created on first use. Returns null if the effect
    // hasn't loaded.
    SkillParticleData* GetParticle(const std::string& in_key, const std::string& in_addressable_name);
    void HideParticle(const std::string& in_key);
    void AddExitClearStatusEffectList(const std::vector<std::shared_ptr<StatusEffect>>& in_effects);

    // Hits

    // Ends the skill. Called when the skill has missed, when a grapple can't hold the opponent, or when the
    // victim of a grapple (`in_hit_controller`) has freed itself.
    void AttackeCancel(const Ref<BattleController>& in_hit_controller);
    // Releases the character that the grapple holds.
    void GrappleDamageCancel();

    // Changed while the skill runs, mostly by the steps of the skill's scripts

    AttackColliderParameter::Category attack_category = AttackColliderParameter::Category::Flinch;
    HitEffectParameter hit_effect_parameter;
    int hit_voice_id = 0;
    int damage_facial_id = -1;
    Curve hit_stop_time;
    std::optional<BattleCameraShakeSettingData> current_camera_shake_setting;
    std::optional<int> onomatope_id;
    // The reactions of victims, one for each body size.
    std::vector<DamageAnim> damage_anim_data_list;
    std::optional<GuardBreakData> guard_break_data;
    // The speed of a dodge over time.
    std::optional<Curve> avoid_speed_curve;
    glm::vec3 vector = {0, 0, 0};
    std::vector<Ref<BattleController>> hitbattle_controller_list;
    // Whether the skill has created an attack collider since `Enter`.
    bool has_struck = false;
    // Whether the skill has hit an opponent since `Enter`.
    bool is_attack_hit = false;
    // Starts the grapple. Set when the skill hits an opponent, and called by a later step of the skill's
    // script.
    Callback<> grapple_action;
    bool invincible_active = false;
    bool skip_not_play_cut = false;
    Ref<SkillCutIn> skill_camera;
    Ref<CutInUI> cut_in_ui;

    // Read from the scripts when the skill is created

    float input_possible_normalized_time = 0.2f;
    float input_max_possible_normalized_time = 1;
    float minimum_guarantee_time = 0.1f;
    std::string attack_miss_anim_name;
    std::vector<GrappleDamageData> grapple_damage_action_list;
    std::vector<DeadDamageAnimData> dead_damage_anim_data_list;
    std::vector<int> skill_cutIn_id_list;
    std::optional<SkillSEData> grapple_success_voice_data, throw_tech_se;
    std::optional<ThrowTech> throw_tech_setting;
    // The effect assets by address.
    std::map<std::string, AssetHandle<Template>> particle_handle_list;

    // The skill's layers. Each layer runs one of the skill's scripts, the first layer the main script. All
    // layers run at the same time.
    const std::vector<Own<SkillLayer>>& skill_layer_list() const { return layers_; }

protected:
    void OnDestroyed() override;
    // Applies the status effects of these rows. Each row says who receives its effect; `in_target` is the
    // receiver for rows that affect a single opponent. Returns the effects that a receiver didn't have yet.
    // With `is_hidden`, effects that last only while the skill runs aren't shown.
    std::vector<std::shared_ptr<StatusEffect>> GiveEffects(const MasterRows<SkillEffectMasterData>& in_rows,
                                                           const Ref<BattleController>& in_target,
                                                           bool is_hidden = false);

private:
    void Attack(Ref<BattleController> in_hit_controller);
    bool IsTarget(const BattleController& target) const;
    Ref<BattleController> FindIntendedTarget(Ref<BattleController> touched) const;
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
    // The reaction of a victim of this size; null if there is none.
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
    // Indexes of the next cut-in and of the next grapple hit. `Enter` resets both to 0.
    size_t next_cut_in = 0;
    size_t next_grapple_damage = 0;
    std::map<std::string, SkillParticleData> particle_list;
    Ref<BattleController> grapple_victim;
};

}
}
