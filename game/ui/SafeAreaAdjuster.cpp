/*
 * Turns the device's insets into anchors, as fractions of the screen, and repeats this only when
 * the insets or the resolution change or a caller forces it.
 */
#include "game/ui/SafeAreaAdjuster.h"

#include "engine/device/LocalDevice.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Canvas.h"

namespace solvane {

void SafeAreaAdjuster::UpdateSafeArea(bool force) {
    // In the order left, top, right, bottom.
    glm::vec4 insets = LocalDevice::SafeInsets();
    glm::ivec2 screen = GraphicsDevice::Size();
    if (screen.x == 0 || screen.y == 0) return;
    if (!force && insets == _preSafeArea && screen == _preResolution) return;
    _preSafeArea = insets;
    _preResolution = screen;
    const SceneObject* parent = object().Parent();
    if (parent && parent->GetInParents<SafeAreaAdjuster>()) insets = {0, 0, 0, 0};
    Rect& rect = object().GetRequired<Rect>();
    // `_foot` is scaled to the unit of the insets first: a bottom inset of 100 with a foot of 30
    // and a scale of 2 leaves 40.
    if (const Canvas* canvas = rect.canvas()) insets.w = std::max(insets.w - _foot * canvas->Scale(), 0.0f);
    rect.position = rect.size = {0, 0};
    rect.anchorMin = glm::vec2(insets.x, insets.w) / glm::vec2(screen);
    rect.anchorMax = glm::vec2(1) - glm::vec2(insets.z, insets.y) / glm::vec2(screen);
}

}
