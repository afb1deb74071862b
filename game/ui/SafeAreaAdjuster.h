#pragma once

#include "engine/ui/Rect.h"

namespace solvane {

// Keeps its area within the part of the screen that no notch, corner or system bar covers. In another one it
// covers its parent.
class SafeAreaAdjuster final : public Behaviour {
public:
    // What its contents leave free at the lower end anyway, in units of the canvas.
    float _foot = 0;

    void ForceUpdateSafeArea() { UpdateSafeArea(true); }

protected:
    void OnEnable() override { UpdateSafeArea(true); }
    void OnFrame() override { UpdateSafeArea(false); }

private:
    void UpdateSafeArea(bool force);

    // As insets from the screen's edges.
    glm::vec4 _preSafeArea = {0, 0, 0, 0};
    glm::ivec2 _preResolution = {0, 0};
};

}
