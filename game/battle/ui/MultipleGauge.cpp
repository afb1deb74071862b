#include "game/battle/ui/MultipleGauge.h"

namespace solvane {

void MultipleGauge::SetGaugeCount(int in_gauge_count) {
    multiple_gauge_ui_base->object().SetActive(in_gauge_count > 1);
    Show(in_gauge_count);
}

void MultipleGauge::FallGauge(float in_new_max_value) {
    SetMaxValue(in_new_max_value);
    Show(std::max(0, current_gauge - 1));
}

void MultipleGauge::Show(int gauges) {
    current_gauge = gauges;
    for (size_t mark = 0; mark < multiple_gauge_ui_list.size(); ++mark)
        multiple_gauge_ui_list[mark]->object().SetActive(int(mark) < gauges);
}

}
