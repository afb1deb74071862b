#pragma once

#include "game/battle/ui/CompatibilityIcon.h"

namespace solvane {

// Shows how much HP somebody has left.
class HPBar : public Behaviour {
public:
    // Set by the template.
    Ref<Image> back_ground_image, fill_image;
    // May be missing.
    Ref<Image> element_icon;
    Ref<CompatibilityIcon> compatibility_icon;
    // What shows that he is nearly dead: the fill's other colour, and something else; each may be missing.
    std::optional<Color> danger_color;
    Ref<SceneObject> danger;
    // Where it shows that he saw the player; may be missing.
    Ref<SceneObject> exclamation_mark_parent;

    virtual void Initialize(float in_max_value, Sprite in_icon);
    // The value stays.
    virtual void SetMaxValue(float in_max_value);
    virtual void SetValue(float in_value);
    // Leaves the values alone.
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
