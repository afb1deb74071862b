#include "game/battle/ui/HPBar.h"

#include "game/data/master/CharacterRows.h"

namespace solvane {

void HPBar::Initialize(float in_max_value, Sprite in_icon) {
    max_value = in_max_value;
    SetValue(in_max_value);
    if (element_icon) element_icon->sprite = std::move(in_icon);
}

void HPBar::SetMaxValue(float in_max_value) {
    max_value = in_max_value;
    SetValue(current_value);
}

void HPBar::SetValue(float in_value) {
    current_value = in_value;
    SetRatio(max_value > 0 ? in_value / max_value : 0);
}

void HPBar::SetCompatibility(Compatibility in_compatibility) {
    if (!compatibility_icon) return;
    compatibility_icon->object().SetActive(in_compatibility != Compatibility::None);
    const bool isBetter = in_compatibility == Compatibility::Advantage;
    compatibility_icon->color = isBetter ? Color(1, 0.75f, 0.2f, 1) : Color(0.35f, 0.6f, 1, 1);
    compatibility_icon->transform().SetLocalRotation(
        glm::angleAxis(isBetter ? 0 : glm::pi<float>(), glm::vec3(0, 0, 1)));
}

void HPBar::SetColor(Color in_back_ground, Color in_fill) {
    back_ground_image->color = in_back_ground;
    fill_image->color = in_fill;
}

}
