#pragma once

#include "game/battle/ui/HPBar.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Stands for one layer of a boss's HP.
class MultipleMemory final : public Behaviour {
public:
    // Set by the template; the animation turns the image away with "Out" and back with "In".
    Ref<Image> main_image;
    Ref<UISimpleAnimationPlayer> ui_anim_player;

    // Takes another colour, or vanishes when there is none.
    void Play(std::optional<Color> in_next_memory);

private:
    void ChangeColor();

    std::optional<Color> next_memory;
};

// The HP of a boss, in layers that empty one after the other.
class MultipleGauge final : public HPBar {
public:
    // Set by the template, as many of each as there may be layers, the one in front last.
    std::vector<Ref<MultipleMemory>> multiple_gauge_ui_list;
    std::vector<Ref<Image>> multiple_gauge_fill_ui_list;
    // Behind the marks.
    Ref<Image> multiple_gauge_ui_base;

    // Uses so many layers, from the front.
    void SetGaugeCount(int in_gauge_count);
    // The present layer is used up; the next has so many HP.
    void FallGauge(float in_new_max_value);
    void HideGauge();
    void HideGaugeAnimPlay() { ShowLeft(0); }

private:
    // Of the layers in use; 0 is in front.
    MultipleMemory& Mark(int depth) const { return *multiple_gauge_ui_list.at(Place(depth)); }
    size_t Place(int depth) const { return multiple_gauge_ui_list.size() - 1 - size_t(depth); }
    void ShowLeft(int gauges);

    int current_gauge = 0, max_guage_num = 0;
    // Of the marks before the first layer falls, from the front.
    std::vector<Color> memory_color_list;
};

}
