#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "game/ui/CustomButton.h"

namespace solvane::skill {

// A skill button of the battle HUD, with the skill's icon, its cooldown, and a glow when it is ready.
class SkillButton : public Behaviour {
public:
    struct SkillIconData {
        std::string base_icon_name;
        AssetHandle<Picture> enable_icon;
        // Shown while the skill isn't ready. Only skills with a cooldown or a gauge have this icon.
        AssetHandle<Picture> disable_icon;
    };

    // The following members are set by the object's template in content/.

    // During the cooldown, `back_ground_icon` replaces `skill_icon`. `back_ground_icon` may be null.
    Ref<Image> back_ground_icon, skill_icon;
    // Fills up during the cooldown. Hidden afterwards if `charge_icon_auto_hide` is set.
    Ref<Image> charge_icon;
    bool charge_icon_auto_hide = true;
    // Shown while the skill is ready. May be null.
    Ref<SceneObject> effect;
    Ref<CustomButton> button;

    virtual void Initialized(const SkillIconData& in_skill_icon_data);
    // Shows the remaining part of the cooldown; 0 if the skill is ready.
    virtual void SetRatio(float in_ratio);
    void SetSkillIcon(Sprite in_icon) { skill_icon->sprite = std::move(in_icon); }
};

// Shows `disable_icon` until the special gauge is full.
class SpecialSkillButton final : public SkillButton {
public:
    void Initialized(const SkillIconData& in_skill_icon_data) override;
    void SetRatio(float in_ratio) override;

private:
    Sprite enabled_icon, disable_icon;
};

}
