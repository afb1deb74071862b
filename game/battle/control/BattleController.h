#pragma once

#include "engine/animation/Clip.h"
#include "engine/core/Curve.h"
#include "game/battle/control/ButtonActionMapping.h"
#include "game/battle/pawn/AttackColliderParameter.h"
#include "game/data/MasterTable.h"
#include "game/data/StatusEffectType.h"
#include "game/world/ObjectController.h"
#include "game/world/PawnActionState.h"

namespace engine {
class CueSheet;
class Picture;
}

namespace solvane {

class AttackSignUI;
class BattleComponent;
class BattleParameter;
class BattlePawnActionStateMachine;
class FieldObject;
class HPBar;
class SearchCollider;
class StatusEffect;
enum class AttackSignStateType;
enum class BattleReactionVoiceType;
enum class SkillType : int;
struct BattleActionData;
struct BattleReactionVoiceData;
struct GameSkillParameter;
struct SkillSetMasterData;
struct StatusEffectDirectData;
namespace skill {
struct DamageActionData;
struct GuardBreakData;
enum class SkillEffectCondition : int;
}

// Base of the controllers of characters that can fight. It decides what its character does, and steps the
// character's battle component and state machine. To start another action, call `SendEvent`.
class BattleController : public ObjectController {
public:
    // The permissions of a character on this client. The player's current character has the most.
    enum AuthorityFlag {
        None = 0,
        // The character's skills may turn the camera towards their target.
        CameraLookatChange = 1,
        // Hits on the character show damage numbers and effects. Only party members that the player doesn't
        // control lack this flag. Without the flag, a character slowly regains some HP after a hit.
        Staging = 2,
        CutinCameraController = 4,
        CutinUI = 8,
        // Skills turn the character towards the nearest enemy.
        SkillTargetLookAt = 16,
        CameraShake = 32,
        // The character's hits deal damage on this client.
        AttackAuthority = 64,
        // Holding the attack button continues the chain of normal attacks.
        NormalAttackHold = 128,
        ChangeAutoPlay = 256,
        // Even outside of battles, the character searches for enemies on the ground that it can trample on.
        Trample = 512,
        Default = Staging | AttackAuthority | NormalAttackHold,
        Leader = CameraLookatChange | CutinCameraController | CutinUI | CameraShake | ChangeAutoPlay | Trample
    };

    BattleController();
    ~BattleController() override;

    // Set by the pawn's BattleComponent when this controller begins to control the pawn.
    Ref<BattleComponent> battle_component;
    // The controller of the character that this character has hit last.
    Ref<BattleController> hit_controller;
    // Set while a grapple holds this character. Deals the grapple's next hit.
    Callback<> Damage;
    Callback<> guard_damage;
    // Run once, when the character dies.
    Callback<> dead_action;
    Callback<> dead_hp_memory_hide;
    bool is_guard_pressed = false;
    bool is_attack_pressed = false;
    bool current_hold = false;
    // Whether this is a co-op battle, in which actions are sent to the other clients.
    bool is_multiplay_send_event = false;

    // Lifecycle

    using ObjectController::Initialize;
    // Prepares the character to fight with these values.
    virtual Task<> Initialize(std::shared_ptr<BattleParameter> in_battle_parameter);
    void Action(float in_delta_time) override;
    void StateMachineInitialize() override;
    bool IsHeld() const override { return IsCurrentState("PawnGrappleDamageActionState"); }
    virtual void BattleStart();
    virtual void BattleEnd(bool is_hp_heal);
    // Resets the character when a battle is retried or broken off.
    virtual void Reset();
    // Replaces the BattleParameter and sets up the skills again, before a battle is retried.
    virtual Task<> UpdateParameter(std::shared_ptr<BattleParameter> in_battle_parameter);
    Task<> RefreshSkilllist(MasterRows<SkillSetMasterData> active_skill_list,
                            MasterRows<SkillSetMasterData> passive_skill_list);

    // Requests another action, which the state machine starts in its next step. False if the current action
    // doesn't allow it, or if another action has been requested since the last step.
    virtual bool SendEvent(ActionStateEventId in_state_id);
    // Makes the character walk to `in_goal_pos` by itself while the player enters or leaves a field.
    void MapChangeMove(glm::vec3 in_goal_pos);

    // State

    const Ref<BattlePawnActionStateMachine>& GetStateMachine() const { return state_machine; }
    // Null until the BattleParameter has been set.
    BattleParameter* GetBattleParameter() const;
    const std::shared_ptr<const BattleActionData>& GetBattleActionData() const;
    // GetPawnTransform and GetBoneTransform return null after the pawn is gone.
    const Transform* GetPawnTransform() const;
    SceneObject* GetBoneTransform(HumanBone in_bone) const;
    float GetPawnHeight() const;
    float GetPawnRadius() const;
    // In co-op battles, enemies attack the character that they hate most. This factor multiplies their hate
    // for this character.
    float hate_factor_value() const;
    virtual bool IsBattle() const;
    bool IsAttack() const;
    bool IsDown() const { return is_down; }
    void SetDown(bool in_down) { is_down = in_down; }
    // Whether the current state's class has this name, or one of these names.
    bool IsCurrentState(std::string_view in_check_state_name) const;
    bool IsCurrentState(std::initializer_list<std::string_view> in_check_state_name_list) const;
    bool IsLocomotionState() const;
    bool IsDownState() const;
    void AddAuthority(int in_authority) { authority |= in_authority; }
    void DelAuthority(int in_authority) { authority &= ~in_authority; }
    bool IsAuthorityFlag(int flag) const { return (authority & flag) == flag; }

    // Targets

    virtual void SetTargetObj(Ref<FieldObject> in_target_obj);
    Ref<FieldObject> GetTargetObj() const;
    // The target's position, or the character's own if there is no target.
    glm::vec3 GetTargetPos() const;
    bool IsTargetAngle() const;
    void SetSearchAngle(float in_angle);
    float GetSearchAngle() const;
    void SetSearchDistance(float in_distance);
    float GetSearchDeistance() const;
    void SetSearchColliderAcctive(bool is_active);
    virtual void Discover(const Ref<FieldObject>& in_target_obj);

    // Buttons, for characters that a player controls

    virtual void PushActionButton(ButtonActionMapping in_button_action_id) {}
    virtual uint32_t GetActionButton() const { return 0; }
    virtual void SetActionButton(uint32_t in_bit_actions) {}
    virtual glm::vec3 GetInputVelocity() const { return {0, 0, 0}; }
    virtual void SetFlickCheck(bool in_Flick_check, bool is_always_flick_check) {}

    // Reactions to hits. No controller uses the parameter `is_send`.

    using DamageAction = const skill::DamageActionData&;
    virtual void Down(DamageAction in_damage_action_data, bool is_send) {}
    virtual void Flinch(DamageAction in_damage_action_data, bool is_send) {}
    virtual bool BlownAway(DamageAction in_damage_action_data, bool is_send) { return false; }
    virtual void BreakDown(DamageAction in_damage_action_data, bool is_send) {}
    virtual void Launcher(DamageAction in_damage_action_data, bool is_send) {}
    virtual void GrappleDamage(DamageAction in_grapple_action_data, bool is_send) {}
    virtual void GrappleDamageCancel() {}
    virtual void GuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data, bool is_send) {}
    virtual void LastHit(int in_character_id, SkillType in_skill_type, bool is_player_root_trans) {}
    virtual void Dead();
    // Starts the death animation.
    virtual void SendDeadStartState() {}
    // Called when the HP are used up, but another HP gauge is left.
    virtual void DisappearedHp() {}
    virtual void AddAngerOverrideOrder() {}
    // Stores how the character reacts to a hit. Does nothing while the character is held in a grapple or
    // frees itself: the reaction to the grapple must be kept.
    void SetDamageData(DamageAction in_damage_data);
    // Lets this character knock down characters of its own side that it hits while it is blown away.
    void AddCollateralBlownAway(const AttackColliderParameter& in_parameter,
                                DamageAction in_damage_action_data);

    // Attack and guard

    virtual void AttackEnd() {}
    virtual void TeamAttackSkillFire(float in_team_attack_value, Callback<> in_attack_end) {}
    virtual bool IsTeamAttackSkillFire() const;
    virtual void TrampleEnable(bool is_down) {}
    virtual void Guard(const GameSkillParameter& in_guard_skill_param) {}
    void GuardCancel();
    void GuardDamageAssistRotation(glm::quat in_rotation);
    void GuardGaugeDamage(float in_ratio);
    void GrappleMoveStart(float in_speed);
    void GrappleMoveEnd();
    void SetHitStopTime(const Curve& in_hit_stop);
    float GetSkillCoolTimeRatio(SkillType in_skill_type) const;
    virtual void SkillCoolTimeGain(float in_param);
    virtual void SkillCoolTimeFall(float in_param);
    void StopSkillEffct();
    void InsertAnimCancel();
    virtual void AddTeamAttackGauge(int in_value) {}
    virtual void AddChainCount() {}
    // Called when this character hits the character with the user id `in_id`. `in_param` is the damage.
    // Enemies in co-op battles override this function, to hate that character less.
    virtual void DecreaseHate(float in_param, const std::string& in_id) {}
    virtual void SetFinishCameraId(int in_id) {}

    // Events that the conditions of skills and abilities refer to

    int GetOccurConditionData(skill::SkillEffectCondition in_occur) const;
    int GetOccurConditionDataForAbility(skill::SkillEffectCondition in_occur) const;
    void SetOccurConditionData(skill::SkillEffectCondition in_occur, int in_value);
    void ResetOccurConditionData();
    void ResetOccurConditionDataForAbility();
    void SetHitEnemyHpRatio(float in_hp_ratio);
    bool IsHitEnemyHPRatioOrMore(float in_value) const;
    bool IsHitEnemyHPRatioOrLess(float in_value) const;
    void SkillEffectConditionNotice(const Ref<BattleController>& in_notice_controller,
                                    skill::SkillEffectCondition in_skill_effect_condition);
    void SetAbilityUniqueID(std::string in_unique_id);
    void AbilityRefreshBaseStatusEffectDic();
    // Updates the skill conditions that depend on the HP.
    virtual void HpCheck();

    // Status effects

    // Adds a status effect with a probability of `in_probability` percent, or renews it if the character has
    // it already. Returns false if neither happened.
    virtual bool AddStatusEffect(float in_probability, std::shared_ptr<StatusEffect> in_status_effect_data,
                                 bool in_send);
    virtual void DeleteStatusEffect(const std::string& in_guid, bool in_send);
    virtual void DeleteStatusEffect(int in_type, bool in_send);
    // These functions only update the display: the effect's icon, the presentation of a new effect (see
    // StatusEffectDirection), and the HP bar if the effect changes the maximum HP.
    virtual void AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                 int is_direct_type) {}
    virtual void DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                    bool is_icon_visible) {}
    virtual void AddStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) {}
    virtual void DeleteStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) {}
    virtual void CashBuffDirectionLevel() {}
    // Shows the damage or the healing of a party member that the player doesn't control.
    virtual void RearGuardStatusEffectDamage(StatusEffectType in_status_effect_type, int in_param) {}

    // Presentation

    // How this type of effect is displayed; empty if the effect isn't displayed. Some icons depend on the
    // quest or on `in_effct_value`.
    std::optional<StatusEffectDirectData> GetStatusEffectDirectData(StatusEffectType in_status_effect_type,
                                                                    int in_effct_value) const;
    // Shows the effect's name at a bone of the character.
    Task<> ShowStatusEffectText(StatusEffectDirectData in_data, HumanBone in_bone);
    // Queues a new status effect for PlayStatusEffectDirect, if the effect has a text, particles or a rim
    // light.
    void StatusEffectDirection(std::optional<StatusEffectDirectData> in_data,
                               StatusEffectType in_status_effect_type, int in_direct_type);
    // Called in every frame. Shows the texts, particles and rim lights of the queued status effects in turn.
    virtual void PlayStatusEffectDirect(float in_delta_time);
    virtual void CreateStatusEffectText(const StatusEffectDirectData& in_data) {}
    void PlayStatusEffectVoice(StatusEffectType in_status_effect_type);

    void ChangeLimLight(int in_lim_light_id);
    bool IsLimLightData(int in_lim_light_id) const;
    virtual void RemoveLimLightData(StatusEffectType in_status_effect_type);
    virtual void RemoveLimLightData(int in_rim_light_id);

    using Sheet = std::shared_ptr<const CueSheet>;
    void PlaySE(glm::vec3 in_pos, const Sheet& in_acb, const std::string& in_cue_name, float in_pitch = 0,
                float in_volume = 1);
    // Sets the cue sheet with the character's voice, unless the character has one already.
    void SetBattleVoiceAcb(const Sheet& in_acb);
    void PlayVoice(BattleReactionVoiceType in_voice_type);
    void PlayVoice(const std::string& in_cue_name, float in_volume);
    void StopVoice(bool is_fade_out);
    bool IsPlayVoice() const;
    bool IsPlayVoice(BattleReactionVoiceType in_type) const;
    const BattleReactionVoiceData* GetBattleReactionVoiceData(BattleReactionVoiceType in_type) const;
    void PlayFacial(int in_id, bool is_loop, bool is_blend, float in_blend_time);
    void MeshAlphaChange(float in_alpha);
    // Show or hide the colliders of the body and of the attacks, as the debug settings say.
    void DebugCharaCollider();
    void DebugAttackCollider();

    // Attaches a weapon to a bone of the model. Does nothing if one of the names is empty or "none".
    Task<> AttachWeapon(std::string in_addressable_name, std::string in_attach_bone_name);
    void SetWeaponVisibility(bool in_visibility);
    Task<> LoadCutInImage(std::string in_addressable_name);
    Task<> LoadTeamAttackCutInImage(std::string in_addressable_name);
    std::shared_ptr<const Picture> GetTeamAttackImage() const;

    Ref<HPBar> hp_bar;
    virtual Task<> CreateHpBar() { co_return; }
    virtual Task<> CreateStatusEffectIconList() { co_return; }
    void SetHpGaugeVisible(bool in_visible);
    // Shows on the HP bar whether `in_target_style_type` has an advantage over this character's style.
    virtual void SetCompatibility(int in_target_style_type);
    void SetAttackSignUI(const Ref<AttackSignUI>& in_attack_sign_ui);
    void PlayAttackSign(AttackSignStateType in_state_type, float in_time);
    void StopAttackSign();

    // Co-op battles. A hit counts if the attacker's `deal` and the target's `take` are both true.

    struct Permission {
        bool deal = false;
        bool take = false;
    };
    struct HitPresentation {
        int damage = 0;
        int effect_id = 0;
        int hit_voice_id = 0;
        int hit_se_id = 0;
        DamageNumberType type{};
        // The attacker's network id.
        int attacker = 0;
    };
    struct Reaction {
        int attack_network_id = 0;
        int damage_anim_group_id = 0;
        AttackColliderParameter::Category reaction{};
        int damage_facial_id = -1;
    };
    // Whether this client controls the character, and sends its status effects to the other clients.
    virtual bool HasAuthority() const { return true; }
    virtual Permission IsSendDamage() const { return {IsAuthorityFlag(AttackAuthority), true}; }
    virtual Permission IsSendReaction() const { return {false, true}; }
    virtual bool IsSendCurrentHPCalculation() const { return false; }
    virtual int GetNetworkID() const { return 0; }
    virtual bool SendDamage(const HitPresentation& in_hit) { return true; }
    bool SendDamage(const AttackColliderParameter& in_attack_parameter, int in_id);
    virtual void SendCurrentHPCalculation(int in_damage) {}
    virtual void SendHateActionFormHeal(int in_heal_value) {}
    virtual void SendReaction(const Reaction& in_reaction) {}
    virtual void SendGuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data) {}
    virtual void SendStatusEffect(const StatusEffect& in_status_effect) {}
    virtual void SendDeleteStatusEffect(const std::string& in_skill_guid, int in_base_type) {}
    // These functions apply events that another client has sent.
    virtual void ReceiveDamage(const HitPresentation& in_hit);
    virtual void ReceiveCurrentHPCalculation(int in_damage, int in_min_hp);
    void ReceiveReaction(const Reaction& in_reaction);
    void ReciveDamageGuardBreak(const skill::GuardBreakData& in_guard_break_data);
    void ReciveGuardBreak();
    void ReceiveAction(ActionStateEventId in_action);
    virtual void ReceiveRevivalTimerStart(float in_start_time) {}
    virtual float GetCurrentRevivalTime() const { return 0; }

protected:
    // Starts guarding, or ends it if the character is guarding. First sets up the skill in
    // `in_guard_skill_param`, if there is one.
    Task<> SwitchGuard(GameSkillParameter in_guard_skill_param);
    // Registers the action states of this kind of character, and the transitions between them.
    virtual void StateMachineTransitionInitialize();
    virtual void StartStateSetting();

    Ref<BattlePawnActionStateMachine> state_machine;
    Ref<SearchCollider> search_collider;
    // The controller's current routine, called once per frame.
    Callback<> action_event;
    float delta_time = 0;
    bool is_down = false;
    int authority = Default;

private:
    void TakeGuardBreak(std::optional<skill::GuardBreakData> in_guard_break_data);

    // Seconds since the last status effect was shown.
    float status_effect_text_timer = 0;
};

}
