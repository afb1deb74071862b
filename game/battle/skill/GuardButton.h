#pragma once

#include "game/battle/skill/SkillButton.h"
#include "game/battle/ui/GuardSequences.h"

namespace solvane::skill {

// The guard button of the HUD, which shows a shield. While the player guards or the guard is broken, an icon
// covers the shield. GuardGauge updates the button.
class GuardButton final : public SkillButton {
public:
    // Set by the object's template in content/.
    Sprite default_sprite, play_guard_sprite, break_hit_sprite, break_sprite;
    // `back_guard_image` shows how much of the guard a hit has taken, `break_fill_image` the recovery of a
    // broken guard.
    Ref<Image> back_guard_image, break_fill_image;
    GuardSequences sequences;

    // A guard has no icon of its own.
    void Initialized(const SkillIconData&) override {}
    void SetRatio(float in_ratio) override;
    void SetBackGaugeRarito(float in_ratio) { back_guard_image->fillAmount = in_ratio; }
    void PlayableUpdate(float in_delta_time) { sequences.Update(in_delta_time); }

    void PlayGuardAnim();
    void PlayGuardHitAnim();
    void PlayGuardResetAnim();
    void PlayGuardBreakAnim();
    void PlayChargeEndAnim();
    // After a change of characters, BreakCharge is called if the new character's guard is broken or
    // recovering, and otherwise ChangePlayerChara.
    void BreakCharge();
    void ChangePlayerChara();

protected:
    void OnCreate() override;

private:
    void SetButtonSprite(const Sprite& in_sprite);
    void ShowGauges(bool back, bool broken);
};

}
