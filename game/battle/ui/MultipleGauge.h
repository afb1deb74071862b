#pragma once

#include "game/battle/ui/HPBar.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// A coloured dot at a boss's HP bar. Each dot stands for one layer of the boss's HP.
class MultipleMemory final : public Behaviour {
public:
    // Set by the object's template in content/. `main_image` is the image of the dot. `ui_anim_player` plays
    // the animation "In" when the dot appears, and "Out" when the dot disappears.
    Ref<Image> main_image;
    Ref<UISimpleAnimationPlayer> ui_anim_player;

    // Changes the dot's colour to `in_next_memory`, or hides the dot if `in_next_memory` is empty.
    void Play(std::optional<Color> in_next_memory);

private:
    void ChangeColor();

    std::optional<Color> next_memory;
};

// The HP bar of a boss, with layers that are emptied one after the other.
class MultipleGauge final : public HPBar {
public:
    // Set by the object's template in content/. For each layer of HP, `multiple_gauge_ui_list` has a dot and
    // `multiple_gauge_fill_ui_list` a bar. The front layer, which is emptied first, comes last.
    std::vector<Ref<MultipleMemory>> multiple_gauge_ui_list;
    std::vector<Ref<Image>> multiple_gauge_fill_ui_list;
    // The background behind the dots in `multiple_gauge_ui_list`.
    Ref<Image> multiple_gauge_ui_base;

    // Sets how many layers the gauge has. The dots and bars of unused layers are hidden.
    void SetGaugeCount(int in_gauge_count);
    // Removes the current layer, which is empty. `in_new_max_value` is the HP of the next layer.
    void FallGauge(float in_new_max_value);
    void HideGauge();
    void HideGaugeAnimPlay() { ShowRemaining(0); }

private:
    // Dot returns a layer's dot, and IndexOf the layer's index in the lists above. `depth` is 0 for the front
    // layer, 1 for the next layer, and so on.
    MultipleMemory& Dot(int depth) const { return *multiple_gauge_ui_list.at(IndexOf(depth)); }
    size_t IndexOf(int depth) const { return multiple_gauge_ui_list.size() - 1 - size_t(depth); }
    void ShowRemaining(int gauges);

    int current_gauge = 0, max_guage_num = 0;
    // The colour of each layer, beginning with the layer that is emptied first.
    std::vector<Color> memory_color_list;
};

}
