/*
 * Two small widgets are built here for other templates to instantiate: a row of dots and a
 * horizontal gauge. Both builders only create the parts and connect them to the component, which
 * controls them afterwards.
 */
#include "engine/ui/Build.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/DotIndicator.h"
#include "game/ui/Gauge.h"

using namespace solvane;

static const AuthoredTemplate dotIndicator("UI/Common/DotIndicator", [](SceneObject& root) {
    ui::Sized(root.Add<Rect>(), {360, 24});
    auto& dots = root.Add<DotIndicator>();
    // The row below uses the same spacing, so keep both at 12. Ten dots need 10 × 24 + 9 × 12 =
    // 348 of the 360 units.
    dots._elementSpace = 12;
    dots._activeParent = Rect::Of(ui::Row(root, "Dots", {.spacing = 12, .along = Align::Middle}).object());
    dots._poolParent = &ui::Area(root, "Pool");
    dots._elementTemplate = {"Dot", [](SceneObject& dot) {
                                 auto& element = dot.Add<DotIndicatorElement>();
                                 element._onSprite =
                                     Paint({.color = "#FFB07A", .width = 24, .height = 24, .radius = 12});
                                 element._offSprite =
                                     Paint({.color = "#3A4663", .width = 24, .height = 24, .radius = 12});
                                 // The image has no sprite yet. The element holds one sprite for
                                 // each of its two states.
                                 element._image = &dot.Add<Image>();
                                 ui::Sized(dot.Add<Rect>(), {24, 24});
                             }};
});

static const AuthoredTemplate gauge("UI/Common/Gauge", [](SceneObject& root) {
    root.Add<Rect>().size = {480, 18};
    auto& bar = root.Add<Gauge>();
    auto& track = root.Add<Image>();
    track.color = theme.line;
    track.radius = 9;
    bar._image = &ui::Fill(root, "Fill", theme.accent);
    bar._image->radius = 9;
    bar._slider = &root.Add<Slider>();
    // The slider only displays a value here: it sizes the fill, and players can't drag it.
    bar._slider->interactable = false;
    bar._slider->fill = Rect::Of(bar._image->object());
});
