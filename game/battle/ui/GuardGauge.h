#pragma once

#include "engine/core/Curve.h"
#include "engine/ui/Graphic.h"
#include "game/battle/ui/GuardSequences.h"

namespace solvane {

namespace skill {
class GuardButton;
}

// Shows how much guard a character has left, beside the guard button or below an enemy's HP.
class GuardGauge final : public Behaviour {
public:
    // Set by the object's template in content/. `back_fill_image` shows what a hit has removed, and drains
    // gradually.
    Ref<Image> back_ground_image, back_fill_image, fill_image, icon, frame_image;
    // Shown while the guard is broken or recovers.
    Ref<Image> break_fill_image;
    Sprite break_icon_sprite, default_icon_sprite;
    // Particles at the edge of the draining part. May be null.
    Ref<Rect> back_fill_particle_rect;
    GuardSequences sequences;
    // How `back_fill_image` drains after a hit: from 0 (full) to 1 (drained), as a function of the seconds
    // since the hit.
    Curve curve = Curve::EaseInOut(0, 1, 0.6f);
    // The button that shows the same state as this gauge. Null except for the player's gauge.
    Ref<skill::GuardButton> guard_button;

    void PlayableUpdate(float in_delta_time);
    void SetEnabled(bool in_enabled, bool in_break_enabled = false);
    void SetRatio(float in_ratio);
    // Shows a hit on the guard. `in_ratio` is the part of the guard that is left.
    void Damage(float in_ratio);

    void PlayGuardAnim();
    void PlayGuardHitAnim();
    void PlayGuardResetAnim();
    void PlayGuardBreakAnim();
    void PlayChargeEndAnim();
    // Called after a change of characters, to show the new character's guard: GuardResetHeel if the guard
    // recovers after a block or a dodge, BreakCharge if the guard is broken, and otherwise ChangePlayerChara.
    void GuardResetHeel() { BreakCharge(); }
    void BreakCharge();
    void ChangePlayerChara();
    void PauseCurrentGaugeAnim() { sequences.Stop(); }

protected:
    void OnCreate() override;

private:
    void ShowFill(float ratio);
    void ShowBackFill(float ratio);
    void Drain();
    void ShowBroken();

    float current_ratio = 1, back_ratio = 1;
    bool is_damage_anim = false, is_charge = false;
    float current_time = 0;
};

}
