#pragma once

namespace solvane {

// An area of the picture. Coordinates go from 0 to 1, with y downwards.
struct ScreenArea {
    float xMin = 0, yMin = 0, xMax = 0, yMax = 0;
    bool operator==(const ScreenArea&) const = default;

    static ScreenArea Around(glm::vec2 middle, glm::vec2 size) {
        const glm::vec2 low = middle - size / 2.0f, high = middle + size / 2.0f;
        return {low.x, low.y, high.x, high.y};
    }
    glm::vec2 Size() const { return {xMax - xMin, yMax - yMin}; }
    glm::vec2 Center() const { return {(xMin + xMax) / 2, (yMin + yMax) / 2}; }
    ScreenArea Middle() const { return Around(Center(), {0, 0}); }
};

// Where on the screen a camera keeps its target. The target moves freely in the dead zone, and never leaves
// the soft zone. SoftGuideRect is the dead zone, and HardGuideRect is the soft zone.
struct ScreenGuides {
    float m_ScreenX = 0.5f, m_ScreenY = 0.5f;
    float m_DeadZoneWidth = 0, m_DeadZoneHeight = 0;
    float m_SoftZoneWidth = 0.8f, m_SoftZoneHeight = 0.8f;
    // Shift of the soft zone, in units of the soft zone's size minus the dead zone's size.
    float m_BiasX = 0, m_BiasY = 0;

    ScreenArea SoftGuideRect() const;
    // SetSoftGuideRect sets the dead zone, and SetHardGuideRect the soft zone. Each also changes the other
    // zone if needed, as the dead zone is never larger than the soft zone.
    void SetSoftGuideRect(ScreenArea area);
    ScreenArea HardGuideRect() const;
    void SetHardGuideRect(ScreenArea area);
};

}
