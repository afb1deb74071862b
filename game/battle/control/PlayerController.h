#pragma once

#include <bitset>

#include "game/battle/control/PartyController.h"
#include "game/battle/pawn/BattleCameraSettings.h"
#include "game/battle/pawn/GoadCollider.h"

namespace solvane {

// Controls the party member that the player steers. In auto battles the character fights by itself as long as
// the player gives no input.
class PlayerController : public PartyController {
public:
    // Buttons that were pushed since the last frame.
    using Buttons = std::bitset<size_t(ButtonActionMapping::Max)>;
    Buttons check_button_action_mapping;

    void Initialize() override {}
    Task<> Initialize(std::shared_ptr<BattleParameter> in_battle_parameter) override;
    // Called when the player switches to this party member. With `is_active` = false, the party member is
    // hidden at first.
    void ChangePlayerController(bool is_active);

    void Action(float in_delta_time) override;
    void PushActionButton(ButtonActionMapping in_button_action_id) override;
    bool SendEvent(ActionStateEventId in_state_id) override;
    // Forgets all buttons that are held or were just pushed.
    void ReleaseAll();
    // Whether the player controls the character in this frame. False if the character fights by itself.
    bool IsOperationBattle() const;
    glm::vec3 GetInputVelocity() const override;
    bool SearchEnable() override;
    bool IsNormalAttackPossible() const { return IsNormalPossible(); }
    void ExternalAddAuthority(int in_authority) { AddAuthority(in_authority); }
    void ExternalDelAuthority(int in_authority) { DelAuthority(in_authority); }

    void GrappleDamage(DamageAction in_grapple_action_data, bool is_send) override;
    void Guard(const GameSkillParameter& in_guard_skill_param) override;
    void TrampleEnable(bool in_is_down) override;
    bool IsTeamAttackSkillFire() const override;
    void TeamAttackSkillFire(float in_team_attack_value, Callback<> in_attack_end) override;
    void HpCheck() override;
    void BattleStart() override;
    void BattleEnd(bool is_hp_heal) override;
    void Reset() override;
    Task<> UpdateParameter(std::shared_ptr<BattleParameter> in_battle_parameter) override;
    void AttackEnd() override;
    void SetFlickCheck(bool in_Flick_check, bool is_always_flick_check) override;
    void AddTeamAttackGauge(int in_value) override;
    void SetFinishCameraId(int in_id) override;

    using PartyController::AddStatusEffect;
    using PartyController::DeleteStatusEffect;
    void AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                         int is_direct_type) override;
    void AddStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) override;
    void DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                            bool is_icon_visible) override;
    void CreateStatusEffectText(const StatusEffectDirectData& in_data) override;

    bool TargetSearch(bool in_down_check) override;

protected:
    virtual void OperationAction();
    virtual void Move();
    void AutoBattleAction() override;
    // Whether the player is giving any input.
    bool IsSteered() const;
    void AttacklLottery() override;
    void VigilanceAction() override;
    void AttackAction() override;
    void SetHpBarMax(int in_max_hp) override;

private:
    using Button = ButtonActionMapping;
    bool IsPushed(Button button) const { return check_button_action_mapping[size_t(button)]; }
    // Whether the player's input reaches the character. False while the pause menu is open in a co-op battle:
    // the battle continues, and input for the menu must not move the character.
    bool IsAcceptOperationAction() const;
    // Clears the flags, such as `is_guard_pressed`, of buttons that the player has released.
    void TakeReleases();
    void Repeat(Button button);
    void KeepSkills();
    // Each of these functions returns true if it has handled the input of this frame.
    bool OperateField();
    bool OperateGuard();
    bool OperateCharaChange();
    bool OperateAvoid();
    bool OperateAttack();
    bool OperateSkills();
    bool OperateTeamAttack();
    // Starts an action. If that succeeds, ends the camera's lock-on and stops the character's movement.
    bool Launch(ActionStateEventId event);
    // Converts a stick's direction into a direction on the ground, as seen by a camera with the rotation
    // `in_view`.
    static glm::vec3 ToGroundDirection(glm::quat in_view, float in_horizontal, float in_vertical);
    void CameraEndLockOn();
    void IntervalLockOnCamera();

    // Sets up what only the player's current character has: AuthorityFlags, HUD elements and callbacks.
    void TakeLead();
    // Copies settings from the BattleActionData. Call this when the data has loaded.
    void TakeBattleActionData();
    void ResetStatusIcons();
    void SetTarget(Ref<PawnObject> in_target);
    void CreateGoadCollider();
    void DeadCallback();
    bool CanTarget(const PawnObject& pawn) const;
    Ref<PawnObject> FindOpponent(float in_distance, bool in_down_check) const;
    Ref<PawnObject> FindOpponentAnywhere() const;
    void Aim(const Ref<PawnObject>& opponent);
    bool HasLivingTarget() const;
    bool IsTargetDown() const;
    bool IsSkillAvailable(SkillType in_skill_type) const;
    SkillType ChooseSkill() const;

    Buttons button_action_mapping;
    Own<GoadCollider> goad_Collider;
    std::optional<IntervalLockOnCameraParameter> interval_lock_on_camera_parameter;
    float current_lock_on_camera_time = 0;
};

}
