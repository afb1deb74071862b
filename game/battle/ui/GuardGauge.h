#pragma once

#include "engine/ui/Graphic.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// How much guard a character has left. It stands beside the guard button, or below an enemy's HP.
class GuardGauge final : public Behaviour {
public:
    // Set by the template. The back shows for a moment what a hit took.
    Ref<Image> back_ground_image, back_fill_image, fill_image;
    // In place of the fill, while the guard is broken or recovers. May be missing.
    Ref<Image> break_fill_image;
    // Plays "Guard", "Hit", "Break", "Charge" and "ChargeEnd"; may be missing.
    Ref<UISimpleAnimationPlayer> animation;

    void PlayableUpdate(float in_delta_time);
    void SetEnabled(bool in_enabled, bool in_break_enabled = false);
    void SetRatio(float in_ratio);
    void Damage(float in_ratio);
    void PlayGuardAnim() { Play("Guard"); }
    void PlayGuardResetAnim() { Charge("Charge"); }
    void PlayGuardBreakAnim() { Charge("Break"); }
    // After another character was taken, whose guard recovers, is broken, or is whole.
    void GuardResetHeel() { Charge("Charge"); }
    void BreakCharge() { Charge("Charge"); }
    void ChangePlayerChara();

private:
    void Play(std::string_view state);
    void Charge(std::string_view state);

    float current_ratio = 1, back_ratio = 1;
    bool is_charge = false;
};

}
