#pragma once

#include "game/battle/control/BattleAIController.h"

namespace solvane {

class PlayerUI;

// What the members of a party have in common, whoever steers them. When control passes between
// two, both pawns get new controllers and keep all else: machine, skills and battle state.
class PartyController : public BattleAIController {
public:
    void StateMachineTransitionInitialize() override;

    void Down(DamageAction in_damage_action_data, bool is_send) override;
    void Flinch(DamageAction in_damage_action_data, bool is_send) override;
    bool BlownAway(DamageAction in_damage_action_data, bool is_send) override;
    void BreakDown(DamageAction in_damage_action_data, bool is_send) override;
    void Launcher(DamageAction in_damage_action_data, bool is_send) override;
    void GrappleDamage(DamageAction in_grapple_action_data, bool is_send) override;
    void GrappleDamageCancel() override;
    void GuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data, bool is_send) override;
    void SendDeadStartState() override { SendEvent(ActionStateEventId::DeadStart); }
    void TeamAttackSkillFire(float in_team_attack_value, Callback<> in_attack_end) override;

    // Finds somebody to fight; false when there is nobody.
    virtual bool TargetSearch(bool in_down_check) = 0;

protected:
    // Puts it on the side of that tag, and lets it look for the other's.
    void TakeSide(const std::string& in_tag, Callback<Ref<PawnObject>> in_discover);
    // What it shows itself on.
    virtual Ref<PlayerUI> Display() const;
    // Makes the machine, and what it needs before its skills.
    void CreateMachine(BattleParameter& in_battle_parameter);
    // The machine and the battle state come from another controller, whose callbacks end with it.
    void TakeOver();
    // Shows the effects that last on.
    void ShowStatusEffects();
    Task<> LoadCutIns();
    void PlayBattleSE(const std::string& in_cue_name, float in_pitch, float in_volume);
    // None when the target can't fight.
    Ref<BattleController> TargetController() const;
    // For developers who look at somebody's target.
    void TellTarget() const;
    // From where it can hit the target at that distance.
    float Reachable(float in_distance) const;
    virtual void HpBarMax(int in_max_hp) = 0;

    bool React(ActionStateEventId in_event, DamageAction in_damage_action_data);
    // Turns to the target and steps beside it until it is time to attack.
    void Circle(float in_step);
    void SelectVigilanceDirection() override;
    bool IsAttackDistance() override;

    Ref<PlayerUI> player_ui;
    Ref<SceneObject> target_trans;
    float start_auto_action_delay = 1;
    float current_auto_action_delay_time = 0;
    float attack_wait_time = 1;
    std::vector<SkillType> skill_lottery_order;
    // What it does now when it fights by itself.
    Callback<> auto_battle_action;
};

}
