#pragma once

#include "game/battle/ui/HPBar.h"

namespace solvane {

// The HP of a boss, in gauges that empty one after the other.
class MultipleGauge final : public HPBar {
public:
    // Set by the template: a mark for each gauge that there may be, and what stands behind them.
    std::vector<Ref<Image>> multiple_gauge_ui_list;
    Ref<Image> multiple_gauge_ui_base;

    void SetGaugeCount(int in_gauge_count);
    // The next gauge, with so many HP.
    void FallGauge(float in_new_max_value);
    void HideGauge() { Show(0); }
    void HideGaugeAnimPlay() { Show(0); }

private:
    void Show(int gauges);

    int current_gauge = 0;
};

}
