#pragma once

#include "engine/core/Curve.h"
#include "game/battle/pawn/states/AttackStates.h"

namespace solvane {

// While the button is held, the character charges the skill level by level. When the button is released, the
// skill of the level that was reached is performed.
class PawnSASkillActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    void Charge();
    void ShowLevel(int in_level);
    void ShowComplete(int in_level);
    void Fire();
    Ref<SceneObject> ApplyColor(Ref<SceneObject> in_effect, int in_level) const;
    void PlayLoop(int in_level);
    void StopLoop();
    // Lets the current level's effect fade, or removes the effect if it can't fade.
    void StopCharge();
    void StopComplete();
    void EndCharge();

    bool skill_enter = false;
    bool is_trigger = false;
    float hold_time = 0;
    int max_charge = 0;
    // The charge level whose effects are shown; -1 before the first.
    int low_charge_index = -1;
    // The last object is the effect of the current level; the others are fading.
    std::vector<Ref<SceneObject>> charge_particle_list;
    Ref<SceneObject> charge_complete_particle_obj;
    std::vector<int> remove_lim_light_id_list;
    std::shared_ptr<const CueSheet> loop_se_acb;
    std::string loop_se_cue_name;
};

}
