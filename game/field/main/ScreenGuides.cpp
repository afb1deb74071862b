/*
 * Converts a camera's screen zones between their stored form (middle, sizes and bias) and
 * rectangles, and lets the setters keep the soft zone at least as large as the dead zone.
 */
#include "game/field/main/ScreenGuides.h"

namespace solvane {

static glm::vec2 ZoneSize(ScreenArea area) { return glm::clamp(area.Size(), 0.0f, 2.0f); }

ScreenArea ScreenGuides::SoftGuideRect() const {
    return ScreenArea::Around({m_ScreenX, m_ScreenY}, {m_DeadZoneWidth, m_DeadZoneHeight});
}

void ScreenGuides::SetSoftGuideRect(ScreenArea area) {
    const glm::vec2 size = ZoneSize(area);
    m_DeadZoneWidth = size.x;
    m_DeadZoneHeight = size.y;
    m_SoftZoneWidth = std::max(m_SoftZoneWidth, size.x);
    m_SoftZoneHeight = std::max(m_SoftZoneHeight, size.y);
    m_ScreenX = std::clamp(area.xMin + size.x / 2, -0.5f, 1.5f);
    m_ScreenY = std::clamp(area.yMin + size.y / 2, -0.5f, 1.5f);
}

ScreenArea ScreenGuides::HardGuideRect() const {
    // With a soft width of 0.8, a dead width of 0.2 and a bias of 0.5, the middle moves right by
    // 0.3, from 0.5 to 0.8. Both left edges are then at 0.4.
    const glm::vec2 moved = {m_BiasX * (m_SoftZoneWidth - m_DeadZoneWidth),
                             m_BiasY * (m_SoftZoneHeight - m_DeadZoneHeight)};
    return ScreenArea::Around(glm::vec2(m_ScreenX, m_ScreenY) + moved, {m_SoftZoneWidth, m_SoftZoneHeight});
}

void ScreenGuides::SetHardGuideRect(ScreenArea area) {
    const glm::vec2 size = ZoneSize(area);
    m_SoftZoneWidth = size.x;
    m_SoftZoneHeight = size.y;
    m_DeadZoneWidth = std::min(m_DeadZoneWidth, size.x);
    m_DeadZoneHeight = std::min(m_DeadZoneHeight, size.y);
}

}
