#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "game/ui/CustomButton.h"

namespace solvane::skill {

// A button of the battle display: the skill's icon, how long it has to wait, and a glow once it is ready.
class SkillButton : public Behaviour {
public:
    struct SkillIconData {
        std::string base_icon_name;
        AssetHandle<Picture> enable_icon;
        // Only skills that have to wait have one.
        AssetHandle<Picture> disable_icon;
    };

    // Set by the template; the icon for the wait and the glow may be missing.
    Ref<Image> back_ground_icon, skill_icon;
    // Fills up during the wait, and is hidden afterwards unless it is to stay.
    Ref<Image> charge_icon;
    bool charge_icon_auto_hide = true;
    Ref<SceneObject> effect;
    Ref<CustomButton> button;

    virtual void Initialized(const SkillIconData& in_skill_icon_data);
    // The part of the wait that is left; 0 for a skill that is ready.
    virtual void SetRatio(float in_ratio);
    void SetSkillIcon(Sprite in_icon) { skill_icon->sprite = std::move(in_icon); }
};

// Has its second icon in place of the first until the special gauge is full.
class SpecialSkillButton final : public SkillButton {
public:
    void Initialized(const SkillIconData& in_skill_icon_data) override;
    void SetRatio(float in_ratio) override;

private:
    Sprite enabled_icon, disable_icon;
};

}
