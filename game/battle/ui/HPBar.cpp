/*
 * Turns the maximum and current HP into a fill ratio. Both setters end in ShowValue, which draws
 * through the virtual SetRatio and then updates the signs for low HP.
 */
#include "game/battle/ui/HPBar.h"

#include "game/data/master/CharacterRows.h"

namespace solvane {

void HPBar::Initialize(float in_max_value, Sprite in_icon) {
    SetMaxValue(in_max_value);
    SetValue(in_max_value);
    if (element_icon) {
        element_icon->object().SetActive(bool(in_icon));
        element_icon->sprite = std::move(in_icon);
    }
    SetCompatibility(Compatibility::None);
}

void HPBar::SetMaxValue(float in_max_value) {
    max_value = in_max_value;
    ShowValue();
}

void HPBar::SetValue(float in_value) {
    current_value = in_value;
    ShowValue();
}

void HPBar::ShowValue() {
    constexpr float little = 0.25f;
    // A maximum of 0 gives an empty bar instead of a division by zero.
    const float ratio = max_value > 0 ? current_value / max_value : 0;
    SetRatio(ratio);
    // With a maximum of 100, 25 is low, but 26 and 0 aren't.
    const bool is_low = ratio > 0 && ratio <= little;
    if (danger) danger->SetActive(is_low);
    // Swaps only when the state changes; danger_color meanwhile keeps the normal colour.
    if (std::exchange(is_in_danger, is_low) != is_low && danger_color)
        std::swap(fill_image->color, *danger_color);
}

void HPBar::SetCompatibility(Compatibility in_compatibility) {
    if (compatibility_icon) compatibility_icon->SetCompatibility(in_compatibility);
}

void HPBar::SetColor(Color in_back_ground, Color in_fill) {
    back_ground_image->color = in_back_ground;
    fill_image->color = in_fill;
}

}
