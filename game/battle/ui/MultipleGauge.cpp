/*
 * Shows a boss's HP as layers. SetGaugeCount must run first: it records the dots' colours and
 * points the inherited fill_image at the front bar, so that HPBar's methods draw the current
 * layer. FallGauge then moves fill_image one layer back.
 */
#include "game/battle/ui/MultipleGauge.h"

namespace solvane {

void MultipleMemory::Play(std::optional<Color> in_next_memory) {
    // A hidden dot stays hidden. Otherwise "Out" plays first, and ChangeColor runs at its end.
    if (!main_image->object().ActiveSelf()) return;
    next_memory = in_next_memory;
    ui_anim_player->Play("Out", {this, &MultipleMemory::ChangeColor});
}

void MultipleMemory::ChangeColor() {
    main_image->object().SetActive(next_memory.has_value());
    if (!next_memory) return;
    main_image->color = *next_memory;
    ui_anim_player->Play("In");
}

void MultipleGauge::SetGaugeCount(int in_gauge_count) {
    const int all = int(multiple_gauge_ui_list.size());
    current_gauge = max_guage_num = std::clamp(in_gauge_count, 1, all);
    memory_color_list.clear();
    for (int depth = 0; depth < all; ++depth) {
        const bool isUsed = depth < max_guage_num;
        Dot(depth).main_image->object().SetActive(isUsed);
        multiple_gauge_fill_ui_list.at(IndexOf(depth))->object().SetActive(isUsed);
        if (isUsed) memory_color_list.push_back(Dot(depth).main_image->color);
    }
    multiple_gauge_ui_base->object().SetActive(max_guage_num > 1);
    fill_image = multiple_gauge_fill_ui_list.back();
}

void MultipleGauge::FallGauge(float in_new_max_value) {
    SetMaxValue(in_new_max_value);
    // Must follow SetMaxValue, which redraws the old bar from the stored value, and must come
    // before fill_image changes.
    SetRatio(0);
    current_gauge = std::max(0, current_gauge - 1);
    ShowRemaining(current_gauge);
    // With three layers and two left, the depth is 1, the bar just behind the front one.
    if (current_gauge > 0)
        fill_image = multiple_gauge_fill_ui_list.at(IndexOf(max_guage_num - current_gauge));
}

void MultipleGauge::HideGauge() {
    for (int depth = 0; depth < max_guage_num; ++depth)
        Dot(depth).main_image->object().SetActive(false);
}

// Shows a dot for each of the `gauges` remaining layers. With three layers left, the dots have the last three
// colours of `memory_color_list`.
void MultipleGauge::ShowRemaining(int gauges) {
    for (int depth = 0; depth < max_guage_num; ++depth) {
        const int behind = max_guage_num - gauges + depth;
        const bool isLeft = behind < max_guage_num;
        Dot(depth).Play(isLeft ? std::optional(memory_color_list.at(size_t(behind))) : std::nullopt);
    }
}

}
