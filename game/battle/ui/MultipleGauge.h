#pragma once

#include "game/battle/ui/HPBar.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The mark for one layer of a boss's HP.
class MultipleMemory final : public Behaviour {
public:
    // Set by the object's template in content/. `main_image` stands for one layer of the boss's HP.
    // `ui_anim_player` shows this image with the animation "In", and hides the image with "Out".
    Ref<Image> main_image;
    Ref<UISimpleAnimationPlayer> ui_anim_player;

    // Changes the colour of `main_image`, or hides the image if there is no colour.
    void Play(std::optional<Color> in_next_memory);

private:
    void ChangeColor();

    std::optional<Color> next_memory;
};

// The HP bar of a boss, with layers that are emptied one after the other.
class MultipleGauge final : public HPBar {
public:
    // Set by the object's template in content/. For each layer of HP, `multiple_gauge_ui_list` has a mark and
    // `multiple_gauge_fill_ui_list` a bar. The front layer, which is emptied first, comes last.
    std::vector<Ref<MultipleMemory>> multiple_gauge_ui_list;
    std::vector<Ref<Image>> multiple_gauge_fill_ui_list;
    // The background behind the marks in `multiple_gauge_ui_list`.
    Ref<Image> multiple_gauge_ui_base;

    // Sets how many layers the gauge has. The marks and fills of unused layers are hidden.
    void SetGaugeCount(int in_gauge_count);
    // Removes the current layer, which is empty. `in_new_max_value` is the HP of the next layer.
    void FallGauge(float in_new_max_value);
    void HideGauge();
    void HideGaugeAnimPlay() { ShowLeft(0); }

private:
    // `depth` is the index of a layer, counted from the front layer, which is 0.
    MultipleMemory& Mark(int depth) const { return *multiple_gauge_ui_list.at(Place(depth)); }
    size_t Place(int depth) const { return multiple_gauge_ui_list.size() - 1 - size_t(depth); }
    void ShowLeft(int gauges);

    int current_gauge = 0, max_guage_num = 0;
    // The original colours of the layers' marks, beginning with the layer that is emptied first.
    std::vector<Color> memory_color_list;
};

}
