#pragma once

#include "game/battle/control/BattleAIController.h"

namespace solvane {

class PlayerUI;

// Base of the controllers of party members. When the player switches characters, both pawns get new
// controllers, and keep everything else: state machine, skills and battle values.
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

    // Looks for an opponent; false if there is none.
    virtual bool TargetSearch(bool in_down_check) = 0;

protected:
    // Assigns the character to the side with the tag `in_tag`, and lets it search for opponents.
    void TakeSide(const std::string& in_tag, Callback<Ref<PawnObject>> in_discover);
    // The HUD that shows this character; may be null.
    virtual Ref<PlayerUI> GetHud() const;
    // Creates the pawn's state machine, and adds to `in_battle_parameter` the skills that switch characters.
    // Call this before `InitSkill`, which creates the skills.
    void CreateMachine(BattleParameter& in_battle_parameter);
    // Takes over the pawn's state machine and battle values, and clears the previous controller's callbacks.
    void TakeOver();
    // Shows the icons of the current status effects.
    void ShowStatusEffects();
    // Starts to load the character's cut-in images. The character can fight before they are loaded.
    void LoadCutIns();
    void PlayBattleSE(const std::string& in_cue_name, float in_pitch, float in_volume);
    // Null if there is no target, or if the target can't fight.
    Ref<BattleController> TargetController() const;
    // Tells the debug display which target this character has.
    void TellTarget() const;
    // The distance at which the character attacks: `in_distance`, or more if the character would otherwise
    // overlap its target.
    float StoppingDistance(float in_distance) const;
    virtual void SetHpBarMax(int in_max_hp) = 0;

    bool React(ActionStateEventId in_event, DamageAction in_damage_action_data);
    // Faces the target and moves around it until it is time to attack.
    void Circle(float in_step);
    void SelectVigilanceDirection() override;
    bool IsAttackDistance() override;

    Ref<PlayerUI> player_ui;
    Ref<SceneObject> target_trans;
    float start_auto_action_delay = 1;
    float current_auto_action_delay_time = 0;
    float attack_wait_time = 1;
    std::vector<SkillType> skill_lottery_order;
    // The character's current behaviour in an auto battle, such as circling its target. Called in every
    // frame.
    Callback<> auto_battle_action;
};

}
