#pragma once

#include "engine/ui/Rect.h"

namespace solvane {

// Keeps its area within the part of the screen that no notch, corner or system bar covers. Inside another
// SafeAreaAdjuster, it fills its parent.
class SafeAreaAdjuster final : public Behaviour {
public:
    // The space that the contents leave free at the bottom anyway, in units of the canvas. A system bar may
    // cover it.
    float _foot = 0;

    void ForceUpdateSafeArea() { UpdateSafeArea(true); }

protected:
    void OnEnable() override { UpdateSafeArea(true); }
    void OnFrame() override { UpdateSafeArea(false); }

private:
    void UpdateSafeArea(bool force);

    // The insets from the screen's edges that the area was last set to: left, top, right, bottom.
    glm::vec4 _preSafeArea = {0, 0, 0, 0};
    glm::ivec2 _preResolution = {0, 0};
};

}
