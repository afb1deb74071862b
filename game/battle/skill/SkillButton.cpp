/*
 * Draws a skill button: Initialized() sets its icons, and each SetRatio() call then switches
 * between the ready and the waiting look according to the remaining cooldown.
 */
#include "game/battle/skill/SkillButton.h"

namespace solvane::skill {

static Sprite SpriteOf(const AssetHandle<Picture>& icon) {
    // An icon that hasn't finished loading, or failed to load, becomes an empty sprite.
    return icon.Status() == LoadStatus::Succeeded ? Sprite{icon.Result()} : Sprite();
}

void SkillButton::Initialized(const SkillIconData& in_skill_icon_data) {
    SetSkillIcon(SpriteOf(in_skill_icon_data.enable_icon));
    if (back_ground_icon && in_skill_icon_data.disable_icon.IsValid())
        back_ground_icon->sprite = SpriteOf(in_skill_icon_data.disable_icon);
}

void SkillButton::SetRatio(float in_ratio) {
    const bool isReady = in_ratio <= 0;
    charge_icon->object().SetActive(!isReady || !charge_icon_auto_hide);
    // With a quarter of the cooldown left, `in_ratio` is 0.25 and the image is filled to 0.75.
    charge_icon->fillAmount = 1 - in_ratio;
    if (back_ground_icon) {
        skill_icon->object().SetActive(isReady);
        back_ground_icon->object().SetActive(!isReady);
    }
    if (effect) effect->SetActive(isReady);
}

void SpecialSkillButton::Initialized(const SkillIconData& in_skill_icon_data) {
    enabled_icon = SpriteOf(in_skill_icon_data.enable_icon);
    disable_icon = SpriteOf(in_skill_icon_data.disable_icon);
    SetSkillIcon(disable_icon);
}

void SpecialSkillButton::SetRatio(float in_ratio) {
    SkillButton::SetRatio(in_ratio);
    SetSkillIcon(in_ratio > 0 ? disable_icon : enabled_icon);
}

}
