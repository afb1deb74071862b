#pragma once

#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/PlantedFeet.h"
#include "game/battle/skill/ActiveSkill.h"
#include "game/data/master/SkillRows.h"
#include "game/data/StatusEffectData.h"
#include "game/world/FacialDataList.h"
#include "game/world/ObjectManager.h"
#include "game/world/PawnActionStateMachine.h"

namespace solvane {

class AttackCollider;
class AttackSignUI;
class BattleComponent;
class BattleController;
class CollateralBlownAwayCollider;
class GuardGauge;
class StatusEffectText;
class TrampleSearchCollider;
enum class AttackSignStateType;
struct GameAbilityParmeter;
struct GameSkillParameter;
namespace skill {
class AngerSkill;
class AvoidSkill;
class GuardSkill;
class NormalAttackSkill;
class PassiveSkill;
struct SkillScript;
}

// Runs the actions of a character that can fight. It owns the character's skills, one slot for each kind, and
// holds the data that the controller and the action states exchange.
class BattlePawnActionStateMachine final : public PawnActionStateMachine {
public:
    using FacialRef = std::shared_ptr<const Battle::FacialDataList>;

    explicit BattlePawnActionStateMachine(PawnObject& pawn);
    ~BattlePawnActionStateMachine() override;

    Ref<BattleController> battle_controller;
    Ref<BattleComponent> battle_compoment;
    // The volume that detects the character's hits.
    Ref<AttackCollider> attack_collider;
    std::shared_ptr<const BattleActionData> battle_action_data;
    ObjectGroup owner_object_group{};
    // The fighters on the character's side, as of the last check of its passive abilities.
    std::vector<Ref<BattleController>> ally_group_list;

    // Skills
    using ActiveSkills = std::vector<Own<skill::ActiveSkill>>;
    // `normal_attack_skill_list` is the chain of normal attacks. `sa_attack_skill_list` has one entry for
    // each charge level of the skill that can be charged.
    ActiveSkills normal_attack_skill_list, sa_attack_skill_list;
    // The functions below return null if the character doesn't have the skill.
    skill::ActiveSkill* grapple_attack_skill() const { return Slot(SkillType::Grapple).Get(); }
    skill::ActiveSkill* special_attack_skill() const { return Slot(SkillType::Special).Get(); }
    skill::ActiveSkill* trample_attack_skill() const { return Slot(SkillType::Trample).Get(); }
    skill::ActiveSkill* team_attack_skill() const { return Slot(SkillType::TeamAttack).Get(); }
    skill::ActiveSkill* goad_skill() const { return Slot(SkillType::Goad).Get(); }
    skill::ActiveSkill* hp_gauge_change_skill() const { return Slot(SkillType::HPGaugeChange).Get(); }
    skill::ActiveSkill* chara_change_in_skill() const { return Slot(SkillType::CharaChangeIn).Get(); }
    skill::ActiveSkill* chara_change_out_skill() const { return Slot(SkillType::CharaChangeOut).Get(); }
    skill::GuardSkill* guard_skill() const;
    skill::AvoidSkill* avoid_skill() const;
    skill::AngerSkill* anger_skill() const;
    // One object for all passive abilities of the character.
    Own<skill::PassiveSkill> ability;
    // Whether InitSkill has finished.
    bool is_skill_init = false;

    // The current action
    ActionStateEventId current_action_state_id = ActionStateEventId::None;
    Ref<skill::ActiveSkill> current_skill;
    Ref<skill::NormalAttackSkill> current_normal_attack_skill;
    // During a chain of normal attacks: the index of the next attack in `normal_attack_skill_list`. Set to -1
    // when the chain ends, and to 2 by a special attack.
    int current_skill_index = -1;
    bool is_normal_attack_loop = true;
    // Whether the next attack of the chain has been requested and not handled yet.
    bool normal_attack = false;
    int now_charge_index = 0;
    // Index in `sa_attack_skill_list` of the charge level that was used last. GetSkillCoolTimeRatio returns
    // the cooldown of this charge level.
    int cool_time_sa_skill_index = 0;
    // Direction of the next dodge, relative to the character.
    glm::vec3 avoid_vector = {0, 0, -1};
    glm::vec3 input = {0, 0, 0};
    std::string attack_anim_state_name;
    skill::DamageActionData damage_action_data;
    std::optional<skill::GuardBreakData> hit_guard_break_data;
    Ref<CollateralBlownAwayCollider> collateral_blown_away;
    Own<TrampleSearchCollider> trample_search_collider;

    // Callbacks for the events in their names. Setting another callback replaces the first.
    Callback<> battle_anim_end, attack_end_action, team_attack_end_action, next_normal_attack_action,
        dead_anim_end_action, chara_change_in_end, chara_change_out_end;
    Callback<ClipPtr> attack_cancel_action;
    Callback<glm::quat> guard_damage_assist_rotation_action;

    // Presentation
    Ref<SceneObject> weapon;
    Ref<GuardGauge> guard_gauge;
    bool check_voice_play = true;
    std::shared_ptr<const StatusEffectData> status_effect_data;
    std::vector<Ref<StatusEffectText>> status_effect_text_list;
    // New status effects that have still to be shown, the next one first.
    std::deque<StatusEffectDirectData> stack_status_effect_list;
    bool is_stack_buff_voice = false;
    float text_next_time = 0;
    bool status_effect_text_timer_pause = false;
    AssetHandle<Picture> cut_in_image_handle, team_attack_cut_in_image_handle;
    FacialRef current_idle_facial;

    bool is_battle() const { return is_battle_; }
    float delta_time() const { return delta_time_; }
    // `delta_time`, slowed down while a hit stop lasts.
    float delta_time_hit_stop() const { return delta_time_hit_stop_; }

    void BattleStart();
    void BattleEnd();
    void PlayableUpdate(float in_delta_time) override;
    void Update() override;
    // Updates only the state machine, not the skills, abilities and effects.
    void SendEventUpdade() { StateMachine::Update(); }
    void OnDestroy() override;

    // Slows the character down for a hit stop. The curve maps the seconds until the end of the hit stop to a
    // factor for the character's speed, so the curve is read backwards.
    void SetHitStop(const Curve& in_hit_stop);
    float GetHitStopTime() const { return context().hit_stop_time; }
    float GetHitStopValue() const { return context().GetHitStopVelue(); }

    bool IsInsertAnimPlay() const { return insert_anim().IsPLay(); }
    float GetCurrentNormalizedTime() const { return insert_anim().GetCurrentNormalizedTime(); }
    // Whether the animator's current state has played to its end. Always false in the first call after
    // RestAnimEndFlag.
    bool IsAnimEnd();
    void RestAnimEndFlag();
    void SetCurrentAttackAnimStateName(int index);
    void NormalAttackFinish();

    // Overrides the pawn's speed; 0 restores it.
    void OverrideMoveSpeed(float in_speed) { context().override_move_speed = in_speed; }
    void OverrideRotationSpeed(float in_speed) { context().override_rotation_speed = in_speed; }
    void GrappleMoveStart(float in_speed) { OverrideMoveSpeed(in_speed); }
    void GrappleMoveEnd() { OverrideMoveSpeed(0); }
    // Turns blinking on or off. While blinking is on, the body blinks whenever `damege_flag` of the
    // BattleComponent is false, which means that the character can't take damage.
    void MeshAlphaChange(bool in_change);
    void GuardDamageAssistRotation(glm::quat in_rotation) {
        guard_damage_assist_rotation_action(in_rotation);
    }
    void AbilityRefreshBaseStatusEffectDic();
    // Shows a facial expression, which the character then keeps while idle.
    void ShowIdleFacial(int in_id);

    // Setting up skills

    // Creates the skills and abilities that the character's BattleParameter lists, and loads their animations
    // and sounds.
    Task<> InitSkill();
    // Creates a skill, but doesn't add it to the character's skills. A skill that can be charged becomes
    // several skills, one for each charge level.
    Task<std::shared_ptr<ActiveSkills>> CreateActiveSkillList(GameSkillParameter in_parameter);
    Task<Own<skill::PassiveSkill>> CreateAbility(std::vector<GameAbilityParmeter> in_parameters);
    Task<> AddPassiveSkill(std::vector<GameAbilityParmeter> in_parameters);
    Task<> SetAvoidSkill(GameSkillParameter in_parameter);
    // Replaces the passive abilities, for example when a boss continues with its next HP gauge.
    void SetAbility(Own<skill::PassiveSkill> in_ability);
    // Calls SkillDelete, and then adds the skills in `in_skill_list`.
    void SetActiveSkill(ActiveSkills in_skill_list);
    // Deletes the passive abilities, and all skills except the taunt.
    void SkillDelete();
    // Loads the clips and sounds that the skills use.
    static Task<> LoadSkillAssets(std::vector<Ref<skill::ActiveSkill>> in_skills);

    // Availability and cooldowns

    // Whether the character has the skill, and the skill's cooldown is over. The guard has a gauge in place
    // of a cooldown (see GuardSkill::IsAvailable).
    bool IsGrappleSkillAvailable() const;
    bool IsGuardSkillAvailable() const;
    bool IsAvoidSkillAvailable() const;
    // Whether the character can use the chargeable skill (SkillType::SA). All charge levels of this skill
    // must be available.
    bool IsSASkillAvailable() const;
    // Whether a normal attack may begin, or follow the current normal attack.
    bool IsNormalPossible() const;
    bool IsCurrentSkillReceptionCommand() const;
    // Whether a skill is being charged, or has strikes left that a normal attack would cut off.
    bool IsSkillUnfinished() const;
    // Returns the part of the skill's cooldown that is left, or 1 if the character doesn't have the skill.
    // For the guard, returns how full the guard gauge is: 1 when the gauge is full. Always returns 1 for
    // types other than SA, Grapple, Trample, Special and Guard.
    float GetSkillCoolTimeRatio(SkillType in_skill_type) const;
    void SkillCoolTimeGain(float in_param);
    void SkillCoolTimeFall(float in_param);
    void StopSkillEffct();
    // All skills of the character. Each normal attack and each charge level is a skill of its own.
    std::vector<Ref<skill::ActiveSkill>> Skills() const;

    // For developers. DebugSkillAction performs the character's skill of the type `in_skill_type`, or gives
    // `in_skill` to the character and performs this skill.
    void DebugSkillAction(Own<skill::ActiveSkill> in_skill);
    void DebugSkillAction(SkillType in_skill_type);
    void DebugSetSkillAction(ActiveSkills in_skill_list);

    // Voices, facial expressions, cut-in pictures, attack signs and charge effects

    // Null for `None`, for a voice that isn't set, and until `battle_action_data` has loaded.
    const BattleReactionVoiceData* GetBattleReactionVoiceData(BattleReactionVoiceType in_type) const;
    using PawnActionStateMachine::PlayVoice;
    void PlayVoice(BattleReactionVoiceType in_type) { PlayVoice(battle_voice_acb, in_type); }
    void PlayVoice(const std::shared_ptr<const CueSheet>& in_acb, BattleReactionVoiceType in_type);
    void PlayVoice(const std::string& in_cue_name, float in_pitch, float in_volume);
    // Plays the cue from the character's own voice sheet, or from the given sheet if the character has none.
    void PlayVoice(const std::string& in_acb_addressable_name, const std::string& in_cue_name, float in_pitch,
                   float in_volume);
    using PawnActionStateMachine::StopVoice;
    void StopVoice(bool is_fade_out);
    using PawnActionStateMachine::IsPlayVoice;
    bool IsPlayVoice(BattleReactionVoiceType in_type) const;
    // Stops the first sound source that plays this cue.
    void StopSE(const std::shared_ptr<const CueSheet>& in_acb, const std::string& in_cue_name);
    std::shared_ptr<const CueSheet> battle_voice_acb;

    void SetCharacterFacialData(int in_id);
    void SetCharacterFacialData(std::shared_ptr<const Battle::CharacterFacialData> in_data) {
        character_facial_data = std::move(in_data);
    }
    // Null if the character has no such expression.
    FacialRef GetFacialDataList(int in_id) const;
    float GetFacialAnimEndTime(int in_id) const;
    void SetFacialDataList(int in_id) { current_idle_facial = GetFacialDataList(in_id); }

    Task<> LoadCutInImage(std::string in_addressable_name);
    Task<> LoadTeamAttackCutInImage(std::string in_addressable_name);

    void SetAttackSignUI(Ref<AttackSignUI> in_attack_sign_ui);
    void PlayAttackSign(AttackSignStateType in_state_type, float in_time);
    void StopAttackSign();

    // Create the particles for the charge level `in_index` of a charged skill: CreateChargeParticle for the
    // time in which this level charges, and CreateChargeCompleteParticle for the moment when the level is
    // fully charged. Return null if the level has no such particles.
    Ref<SceneObject> CreateChargeParticle(int in_index) const;
    Ref<SceneObject> CreateChargeCompleteParticle(int in_index) const;

private:
    Task<> SetBattleActionData();
    void TakeBattleActionData(std::shared_ptr<const BattleActionData> in_data);
    void CoolTimeUpdate();
    void AbilityUpdate();
    const Own<skill::ActiveSkill>& Slot(SkillType in_type) const { return single_skills.at(size_t(in_type)); }
    void LocomotionUpdate();
    void AlphaUpdate();
    void BattleComponentUpdate();
    void SetVoiceData();

    // Creates a skill for this character. The SkillType in `in_parameter` decides the skill's class.
    Task<Own<skill::ActiveSkill>> CreateActiveSkill(GameSkillParameter in_parameter);
    Task<skill::SkillScripts> GetSkillScript(int in_script_id);
    Task<> AddSkills(GameSkillParameter in_parameter);
    // Add a skill to the character. In the lists of normal attacks and charge levels, Place uses the index
    // that is stored in the skill, and Append adds the skill at the end. For all other types, both functions
    // replace the character's previous skill of this type.
    void Place(Own<skill::ActiveSkill> in_skill);
    void Append(Own<skill::ActiveSkill> in_skill);
    static std::vector<GameSkillParameter> ChargeLevels(const GameSkillParameter& in_parameter);
    Task<> LoadChargeEffects();
    void CreateTrampleSearch();

    // One skill for each SkillType. Normal attacks and charge levels have lists of their own.
    std::array<Own<skill::ActiveSkill>, 14> single_skills;
    PlantedFeet feet;
    bool is_battle_ = false;
    float delta_time_ = 0;
    float delta_time_hit_stop_ = 0;
    bool first_check = true;
    // 0 in the field, 1 in battle.
    float battle_locomotion_param = 0;
    bool mesh_alpha_change = false;
    float mesh_alpha = 1;
    float alpha_time = 0;
    // Toggled in every frame. When this becomes true, the passive ability checks its conditions; when it
    // becomes false, the ability applies its effects.
    bool passive_skill_state_assignment = false;
    std::shared_ptr<const Battle::CharacterFacialData> character_facial_data;
    Ref<AttackSignUI> attack_sign_ui;
    // Particle effects, indexed by the charge level.
    std::vector<std::shared_ptr<const Template>> charge_particle_handle_list,
        charge_complete_particle_handle_list;
};

}
