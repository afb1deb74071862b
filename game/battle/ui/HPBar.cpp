#include "game/battle/ui/HPBar.h"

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

void HPBar::SetColor(Color in_back_ground, Color in_fill) {
    back_ground_image->color = in_back_ground;
    fill_image->color = in_fill;
}

}
