#pragma once

namespace solvane {

// An area of the screen. Coordinates go from 0 to 1, with y downwards.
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

// Where on the screen a camera keeps its target. While the target is in the dead zone, the camera doesn't
// follow. In the larger soft zone around the dead zone, the camera follows gradually.
struct ScreenGuides {
    float m_ScreenX = 0.5f, m_ScreenY = 0.5f;
    float m_DeadZoneWidth = 0, m_DeadZoneHeight = 0;
    // The camera keeps the target inside the soft zone, unless SVCameraFramingTransposer::m_UnlimitedSoftZone
    // is set, or the camera's `followAttachment` or `lookAtAttachment` is below 1.
    float m_SoftZoneWidth = 0.8f, m_SoftZoneHeight = 0.8f;
    // Shifts the soft zone right and down, relative to the dead zone. At 0.5 the left or upper edges of both
    // zones coincide, at -0.5 the right or lower edges.
    float m_BiasX = 0, m_BiasY = 0;

    // The dead zone. If the new dead zone is larger than the soft zone, SetSoftGuideRect also enlarges the
    // soft zone.
    ScreenArea SoftGuideRect() const;
    void SetSoftGuideRect(ScreenArea area);
    // The soft zone. If the new soft zone is smaller than the dead zone, SetHardGuideRect also shrinks the
    // dead zone.
    ScreenArea HardGuideRect() const;
    void SetHardGuideRect(ScreenArea area);
};

}
