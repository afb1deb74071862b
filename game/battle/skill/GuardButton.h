#pragma once

#include "game/battle/skill/SkillButton.h"
#include "game/battle/ui/GuardSequences.h"

namespace solvane::skill {

// Shows how the player's guard fares, as the guard gauge tells it. Its icon lies over the shield while there
// is something to tell.
class GuardButton final : public SkillButton {
public:
    // Set by the template.
    Sprite default_sprite, play_guard_sprite, break_hit_sprite, break_sprite;
    // What a hit took drains from the first; the second shows a broken guard that recovers.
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
    // Another character was taken, whose guard is broken or recovers, or is whole.
    void BreakCharge();
    void ChangePlayerChara();

protected:
    void OnCreate() override;

private:
    void SetButtonSprite(const Sprite& in_sprite);
    void ShowGauges(bool back, bool broken);
};

}
