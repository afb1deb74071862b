#pragma once

#include "game/battle/ui/CompatibilityIcon.h"

namespace solvane {

class HPBar : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Image> back_ground_image, fill_image;
    // Each may be null.
    Ref<Image> element_icon;
    Ref<CompatibilityIcon> compatibility_icon;
    // Signs for low HP: another colour for the fill, and an additional object. Each may be missing.
    std::optional<Color> danger_color;
    Ref<SceneObject> danger;
    // The parent of the exclamation mark that appears when an enemy notices the player. May be null.
    Ref<SceneObject> exclamation_mark_parent;

    virtual void Initialize(float in_max_value, Sprite in_icon);
    // Sets only the maximum, and keeps the current value.
    virtual void SetMaxValue(float in_max_value);
    virtual void SetValue(float in_value);
    // Changes only the fill, not the stored values.
    virtual void SetRatio(float in_ratio) { fill_image->fillAmount = in_ratio; }
    void SetCompatibility(Compatibility in_compatibility);
    void SetColor(Color in_back_ground, Color in_fill);
    float GetCurrentValue() const { return current_value; }

protected:
    float max_value = 0, current_value = 0;

private:
    void ShowValue();
    bool is_in_danger = false;
};

}
