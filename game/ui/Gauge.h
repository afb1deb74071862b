/*
 * A bar that shows where a value lies between two limits, which SetValue reuses from the last
 * Initialize.
 */
#pragma once

#include "engine/ui/Controls.h"

namespace solvane {

class Gauge final : public Behaviour {
public:
    Ref<Slider> _slider;
    // The bar's filled part.
    Ref<Image> _image;

    void Initialize(int64_t minimum, int64_t maximum, int64_t value);
    void SetValue(int64_t value);
    bool IsMaxGauge() const { return _slider->Value() >= _slider->highest; }

private:
    // While both limits are equal, as before Initialize, SetValue shows a full bar.
    int64_t _minValue = 0, _maxValue = 0;
};

}
