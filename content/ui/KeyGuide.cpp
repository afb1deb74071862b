/*
 * Makes the key pictures that sit on buttons, and a bar along the lower edge for key hints. Both
 * start inactive and appear only once other code activates them. The bar's controller gets a row
 * to fill and two templates, one for a cell with pictures and a label, the other for a single
 * picture.
 */
#include "game/ui/KeyGuide.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"

using namespace solvane;

namespace solvane::parts {

KeyGuideImage& ButtonGlyph(ui::Parent button) {
    auto& glyph = ui::Picture(button, "KeyGuide", {44, 44});
    glyph.fit = PictureFit::Whole;
    glyph.color = Color(1);
    // The picture lies on the button, so it must let pointer input through to it.
    glyph.hittable = false;
    Rect::Of(glyph.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {20, 0});
    glyph.object().SetActive(false);
    return glyph.object().Add<KeyGuideImage>();
}

KeyGuideImage& TightGlyph(ui::Parent button, float end) {
    auto& glyph = ButtonGlyph(button);
    // Moves the pivot to the glyph's right side, so `end` is where the glyph ends, measured from
    // the button's left edge. With 50, a glyph 44 wide spans 6 to 50.
    Rect::Of(glyph.object())->AnchorAt({0, 0.5f}, {1, 0.5f}, {end, 0});
    return glyph;
}

}

static const AuthoredTemplate keyGuide("UI/KeyGuide", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& guide = root.Add<KeyGuideController>();
    auto& bar = ui::Fill(root, "Bar", {theme.background.r, theme.background.g, theme.background.b, 0.86f});
    bar.hittable = false;
    auto& place = *Rect::Of(bar.object());
    place.anchorMin = {0, 0};
    place.anchorMax = {1, 0};
    place.pivot = {0.5f, 0};
    place.size = {0, 64};
    bar.object().Add<CanvasGroup>().blocksPointers = false;
    // The offset equals the bar's height of 64, so the bar slides fully below the edge. Change
    // both together.
    bar.object().Add<StateAnimation>().AddInOut(SlideSheet({0, -64}));
    guide._animationPlayer = &bar.object().Add<UISimpleAnimationPlayer>();
    auto& row = ui::Row(parts::SafeArea(bar), "Cells", {.padding = {40, 0}, .fit = true});
    Rect::Of(row.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {0, 0});
    guide._keyGuideCellParent = &row;
    guide.keyGuideCell = TemplateOf<KeyGuideCell>("KeyGuideCell", [](SceneObject& cell) {
        cell.Add<Rect>();
        auto& parts = cell.Add<LayoutGroup>();
        parts.flow = Flow::Row;
        parts.spacing = 12;
        parts.across = Align::Middle;
        parts.stretch = false;
        parts.fitWidth = parts.fitHeight = true;
        auto& made = cell.Add<KeyGuideCell>();
        made._keyGuideImageRoot = &ui::Row(cell, "Images", {.spacing = 6, .fit = true}).object();
        made._label = &ui::Text(cell, "Label", "", {.size = theme.small});
        made._label->wrap = false;
    });
    guide.keyGuideImage = TemplateOf<Image>("KeyGuideImage", [](SceneObject& image) {
        image.Add<Rect>().size = {44, 44};
        image.Add<Image>().fit = PictureFit::Whole;
    });
    // The controller is on the root, which stays active, so hiding the bar doesn't switch the
    // controller off.
    bar.object().SetActive(false);
});
