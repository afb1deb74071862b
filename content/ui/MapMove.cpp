/*
 * Builds the banner that shows the old and the new map name during a map change. The builder makes
 * two labels and a line, stores the labels in the component and gives it one animation that moves
 * them all.
 */
#include "game/field/scene/MapMove.h"
#include "content/ui/Widgets.h"

using namespace solvane;

namespace {

CustomRichText& Name(SceneObject& root, const char* name, float size, Color color) {
    auto& label = ui::Text<CustomRichText>(
        root, name, "",
        {.size = size, .color = color, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(label.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = {1500, size * 1.6f};
    label.object().Add<CanvasGroup>();
    return label;
}

// A line below the name, which grows from its middle to both sides.
void Line(SceneObject& root) {
    auto& line = ui::Picture(root, "Line", {720, 4});
    Rect::Of(line.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, -84});
    line.color = theme.accent;
}

// The paths must match the names of the children. The old name leaves to the left from 0.7 s to
// 0.95 s, and the new one comes in from the right between 0.85 s and 1.15 s, so they overlap for
// 0.1 s. The last fade ends at 2.1 s, the length of the sheet.
SheetPtr MoveSheet() {
    return std::make_shared<AnimationSheet>(
        AnimationSheet{2.1f,
                       Wrap::Once,
                       {{"Line", Animated::Scale, {{0, 0}, {0.25f, 1}}},
                        {"Current", Animated::Alpha, {{0, 0}, {0.2f, 1}, {0.7f, 1}, {0.95f, 0}}},
                        {"Current", Animated::MoveX, {{0.7f, 0}, {0.95f, -160}}},
                        {"Next", Animated::Alpha, {{0, 0}, {0.85f, 0}, {1.15f, 1}}},
                        {"Next", Animated::MoveX, {{0.85f, 160}, {1.15f, 0}}},
                        {"", Animated::Alpha, {{0, 1}, {1.9f, 1}, {2.1f, 0}}}}});
}

}

static const AuthoredTemplate mapMove("MapMove", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    // Draw the names of the maps above the fade that covers the screen while the player changes the map.
    constexpr int overFade = 5005;
    ui::Screen(root, overFade);
    // The banner must not block input to the screens below it. GetOrAdd reuses a group that the
    // root already has.
    root.GetOrAdd<CanvasGroup>().blocksPointers = false;
    auto& banner = root.Add<MapMove>();
    banner.currentMapName = &Name(root, "Current", 72, theme.faint);
    banner.nextMapName = &Name(root, "Next", 96, theme.text);
    Line(root);
    banner.animation = &parts::AnimationPlayer(root, "Move", MoveSheet());
});
