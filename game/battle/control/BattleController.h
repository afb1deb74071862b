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

// Controls a character that can fight: it decides what the character does and steps all that fights in it.
// Only `SendEvent` changes what it does. Those who control one kind of character override what theirs do
// otherwise.
class BattleController : public ObjectController {
public:
    // What a character may show and decide here; the player's leader may most.
    enum AuthorityFlag {
        None = 0,
        // Turning towards a target turns the camera too.
        CameraLookatChange = 1,
        // Hits on it are shown. Those who wait in the rear guard show none, and recover.
        Staging = 2,
        CutinCameraController = 4,
        CutinUI = 8,
        // Skills turn it towards the nearest enemy.
        SkillTargetLookAt = 16,
        CameraShake = 32,
        // Its hits count on this device.
        AttackAuthority = 64,
        // Holding the button goes on with the chain of attacks.
        NormalAttackHold = 128,
        ChangeAutoPlay = 256,
        // Looks for somebody to trample on outside of battles too.
        Trample = 512,
        Default = Staging | AttackAuthority | NormalAttackHold,
        Leader = CameraLookatChange | CutinCameraController | CutinUI | CameraShake | ChangeAutoPlay | Trample
    };

    BattleController();
    ~BattleController() override;

    // Set by the pawn's battle component when it takes up this controller.
    Ref<BattleComponent> battle_component;
    // Whom it has hit last.
    Ref<BattleController> hit_controller;
    // A hit that the one who holds this character has still to deal.
    Callback<> Damage;
    Callback<> guard_damage;
    // Run once, when the character dies.
    Callback<> dead_action;
    Callback<> dead_hp_memory_hide;
    bool is_guard_pressed = false;
    bool is_attack_pressed = false;
    bool current_hold = false;
    // Whether what it does is told to the other players.
    bool is_multiplay_send_event = false;

    // Steps

    using ObjectController::Initialize;
    // Makes it ready to fight with these values.
    virtual Task<> Initialize(std::shared_ptr<BattleParameter> in_battle_parameter);
    void Action(float in_delta_time) override;
    void StateMachineInitialize() override;
    bool IsHeld() const override { return IsCurrentState("PawnGrappleDamageActionState"); }
    virtual void BattleStart();
    virtual void BattleEnd(bool is_hp_heal);
    // As new, between battles or for another try.
    virtual void Reset();
    // Takes new values into the next battle.
    virtual Task<> UpdateParameter(std::shared_ptr<BattleParameter> in_battle_parameter);
    Task<> RefreshSkilllist(MasterRows<SkillSetMasterData> active_skill_list,
                            MasterRows<SkillSetMasterData> passive_skill_list);

    // The way to make the character do something else. It counts from the machine's next step. False when it
    // can't do that now, or does something else already since the last step.
    virtual bool SendEvent(ActionStateEventId in_state_id);
    // Walks out of the map.
    void MapChangeMove(glm::vec3 in_goal_pos);

    // What it is and does

    const Ref<BattlePawnActionStateMachine>& GetStateMachine() const { return state_machine; }
    // None before the battle state was created.
    BattleParameter* GetBattleParameter() const;
    const std::shared_ptr<const BattleActionData>& GetBattleActionData() const;
    // These are none once the pawn is gone.
    const Transform* GetPawnTransform() const;
    SceneObject* GetBoneTransform(HumanBone in_bone) const;
    float GetPawnHeight() const;
    float GetPawnRadius() const;
    // 1 without a battle state.
    float hate_factor_value() const;
    virtual bool IsBattle() const;
    bool IsAttack() const;
    bool IsDown() const { return is_down; }
    void SetDown(bool in_down) { is_down = in_down; }
    // By the name of the state's class.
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
    // Its own place without a target.
    glm::vec3 GetTargetPos() const;
    bool IsTargetAngle() const;
    void SetSearchAngle(float in_angle);
    float GetSearchAngle() const;
    void SetSearchDistance(float in_distance);
    float GetSearchDeistance() const;
    void SetSearchColliderAcctive(bool is_active);
    virtual void Discover(const Ref<FieldObject>& in_target_obj);

    // Buttons, for those whom a player steers

    virtual void PushActionButton(ButtonActionMapping in_button_action_id) {}
    virtual uint32_t GetActionButton() const { return 0; }
    virtual void SetActionButton(uint32_t in_bit_actions) {}
    virtual glm::vec3 GetInputVelocity() const { return {0, 0, 0}; }
    virtual void SetFlickCheck(bool in_Flick_check, bool is_always_flick_check) {}

    // Reactions. `is_send` tells the other players.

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
    // Begins to die, once what it did has ended.
    virtual void SendDeadStartState() {}
    // HP are gone, but there is another gauge.
    virtual void DisappearedHp() {}
    virtual void AddAngerOverrideOrder() {}
    // Of any blow. Whoever is held frees himself and is thrown as the grab says.
    void SetDamageData(DamageAction in_damage_data);
    // Strikes down whoever stands in the way when it flies off.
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
    // Whoever was hit, by his user id, is hated less for it.
    virtual void DecreaseHate(float in_param, const std::string& in_id) {}
    virtual void SetFinishCameraId(int in_id) {}

    // What has happened to it, for the conditions of skills and abilities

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
    // Notes whether it lives.
    virtual void HpCheck();

    // Status effects

    // False when it was refused.
    virtual bool AddStatusEffect(float in_probability, std::shared_ptr<StatusEffect> in_status_effect_data,
                                 bool in_send);
    virtual void DeleteStatusEffect(const std::string& in_guid, bool in_send);
    virtual void DeleteStatusEffect(int in_type, bool in_send);
    // How they show on this kind of character.
    virtual void AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                 int is_direct_type) {}
    virtual void DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                    bool is_icon_visible) {}
    virtual void AddStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) {}
    virtual void DeleteStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) {}
    virtual void CashBuffDirectionLevel() {}
    // Of somebody in the rear guard.
    virtual void RearGuardStatusEffectDamage(StatusEffectType in_status_effect_type, int in_param) {}

    // Presentation

    // None when this kind of effect shows nothing. Icons of some depend on the quest or on the value.
    std::optional<StatusEffectDirectData> GetStatusEffectDirectData(StatusEffectType in_status_effect_type,
                                                                    int in_effct_value) const;
    // Names an effect over a bone.
    Task<> ShowStatusEffectText(StatusEffectDirectData in_data, HumanBone in_bone);
    // Queues what shows a new effect; with none of text, effect or light there is nothing to show.
    void StatusEffectDirection(std::optional<StatusEffectDirectData> in_data,
                               StatusEffectType in_status_effect_type, int in_direct_type);
    // Shows the queue, one after the other.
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
    // The first one stays.
    void SetBattleVoiceAcb(const Sheet& in_acb);
    void PlayVoice(BattleReactionVoiceType in_voice_type);
    void PlayVoice(const std::string& in_cue_name, float in_volume);
    void StopVoice(bool is_fade_out);
    bool IsPlayVoice() const;
    bool IsPlayVoice(BattleReactionVoiceType in_type) const;
    const BattleReactionVoiceData* GetBattleReactionVoiceData(BattleReactionVoiceType in_type) const;
    void PlayFacial(int in_id, bool is_loop, bool is_blend, float in_blend_time);
    void MeshAlphaChange(float in_alpha);
    // Show its body and the volume of its attacks, or not, as the developer's settings say.
    void DebugCharaCollider();
    void DebugAttackCollider();

    // Puts a weapon on one of the model's bones; without a name for either there is none.
    Task<> AttachWeapon(std::string in_addressable_name, std::string in_attach_bone_name);
    void SetWeaponVisibility(bool in_visibility);
    Task<> LoadCutInImage(std::string in_addressable_name);
    Task<> LoadTeamAttackCutInImage(std::string in_addressable_name);
    std::shared_ptr<const Picture> GetTeamAttackImage() const;

    Ref<HPBar> hp_bar;
    virtual Task<> CreateHpBar() { co_return; }
    virtual Task<> CreateStatusEffectIconList() { co_return; }
    void SetHpGaugeVisible(bool in_visible);
    // Shows on the bar whom this style beats.
    virtual void SetCompatibility(int in_target_style_type);
    void SetAttackSignUI(const Ref<AttackSignUI>& in_attack_sign_ui);
    void PlayAttackSign(AttackSignStateType in_state_type, float in_time);
    void StopAttackSign();

    // Battles with other players. A hit counts when the attacker may deal it and the target take it.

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
        // Who dealt it, in the session.
        int attacker = 0;
    };
    struct Reaction {
        int attack_network_id = 0;
        int damage_anim_group_id = 0;
        AttackColliderParameter::Category reaction{};
        int damage_facial_id = -1;
    };
    // Whether this game decides for it. In others its effects come from there.
    virtual bool IsLed() const { return true; }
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
    // What others decided.
    virtual void ReceiveDamage(const HitPresentation& in_hit);
    virtual void ReceiveCurrentHPCalculation(int in_damage, int in_min_hp);
    void ReceiveReaction(const Reaction& in_reaction);
    void ReciveDamageGuardBreak(const skill::GuardBreakData& in_guard_break_data);
    void ReciveGuardBreak();
    void ReceiveAction(ActionStateEventId in_action);
    virtual void ReceiveRevivalTimerStart(float in_start_time) {}
    virtual float GetCurrentRevivalTime() const { return 0; }

protected:
    // Between guarding and not, with this skill when there is one.
    Task<> SwitchGuard(GameSkillParameter in_guard_skill_param);
    // The actions that this kind of character has, and which may follow which.
    virtual void StateMachineTransitionInitialize();
    virtual void StartStateSetting();

    Ref<BattlePawnActionStateMachine> state_machine;
    Ref<SearchCollider> search_collider;
    // What it does now, once a frame.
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
