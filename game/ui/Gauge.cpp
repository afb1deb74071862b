/*
 * Maps a value within a range to a slider position between empty and full.
 */
#include "game/ui/Gauge.h"

namespace solvane {

void Gauge::Initialize(int64_t minimum, int64_t maximum, int64_t value) {
    _minValue = minimum;
    _maxValue = maximum;
    SetValue(value);
}

void Gauge::SetValue(int64_t value) {
    float fill = 1;
    // An empty range would divide by zero, so it counts as full.
    if (_minValue != _maxValue)
        fill = std::clamp(float(value - _minValue) / float(_maxValue - _minValue), 0.0f, 1.0f);
    _slider->SetValue(fill * _slider->highest);
    _image->SetEnabled(fill > 0);
}

}
