/*
 * Builds the gallery menu: a tab with characters, one with memory souls and one with a
 * relationship chart, plus a view that shows a single soul over all of them. Three templates
 * describe the cells, and the lists and the chart refer to them by name. People, Souls and Chart
 * each append a panel to the menu's _panels and store their parts in the menu, so the order of
 * these calls fixes the index of each panel. The scene at the end makes those calls first and then
 * adds the tabs, the soul view and the popups on top.
 */
#include "content/ui/GrowthParts.h"
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/render/Camera.h"
#include "game/menus/growth/CharacterPanels.h"
#include "game/menus/social/GalleryMenuScene.h"
#include "game/menus/social/GalleryRelationshipChart.h"
#include "game/menus/styles/StylePreview.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/SmallIcons.h"

using namespace solvane;

static const AuthoredTemplate galleryCharacter("GalleryMenu/Character", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    // The cell has no visuals of its own. It borrows the button and the selection mark of the
    // shared character icon, so a change to that template also reaches this list.
    auto& cell = root.Add<GalleryCharacterCell>();
    auto& icon =
        AuthoredTemplate::Find("UI/Common/CharacterIcon")->Instantiate(root).GetRequired<CharacterIcon>();
    cell._icon = &icon;
    cell._button = icon._button;
    cell._chosenMark = icon._select;
});

static const AuthoredTemplate gallerySoul("GalleryMenu/MemorySoul", [](SceneObject& root) {
    constexpr float scale = 1.15f;
    // The cell's size includes the scale because scaling the icon below changes how it is drawn
    // but not the room that the list reserves. The height, for example, is 180 * 1.15 = 207.
    constexpr glm::vec2 size = glm::vec2(180 * MemorySoulIcon::GOLDEN_RATIO, 180) * scale;
    parts::SizedRoot(root, size);
    auto& cell = root.Add<GalleryMemorySoulCell>();
    auto& icon =
        AuthoredTemplate::Find("UI/Common/MemorySoulIcon")->Instantiate(root).GetRequired<MemorySoulIcon>();
    icon.transform().SetLocalScale({scale, scale, 1});
    cell._icon = &icon;
    cell._button = icon._button;
    // Added after the icon, so it lies over it. At 94% opacity the mask leaves just a hint of the
    // picture behind the question marks.
    auto& mask = parts::Shape(root, "Mask", Faded(theme.background, 0.94f), 16);
    ui::Text(mask, "Unknown", "？？？",
             {.size = theme.heading, .color = theme.faint, .horizontal = Align::Middle});
    cell._mask = &mask.object();
});

static const AuthoredTemplate chartCell("GalleryMenu/ChartCell", [](SceneObject& root) {
    parts::SizedRoot(root, {400, 330});
    auto& cell = root.Add<GalleryRelationshipChartScrollViewCell>();
    cell._frame = &parts::Shape(root, "Frame", Color(1), 40, 6);
    Rect::Of(cell._frame->object())->Fill(16, 8, 16, 8);
    cell._title = &ui::Panel(*cell._frame, "Title", {300, 52});
    // The pivot is at half the title's height and the anchor on the frame's top edge, so 26 of its
    // 52 units stick out above the frame. The frame is inset by 8, so the title reaches 18 units
    // above the cell, which the layout of the cells must leave free.
    Rect::Of(cell._title->object())->AnchorAt({0, 1}, {0, 0.5f}, {48, 0});
    cell._title->radius = 26;
    cell._title_label =
        &ui::Text(*cell._title, "Text", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    auto& portrait = ui::Panel(root, "Portrait", {204, 204});
    Rect::Of(portrait.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 24});
    portrait.color = theme.raised;
    // Half of 204, which makes the panel a circle. The picture of 180 has the same centre, so a
    // ring 12 units wide stays visible around it.
    portrait.radius = 102;
    cell._portraitBackground = &portrait.object();
    cell._picture = &ui::Picture(root, "Picture", {180, 180});
    cell._picture->color = Color(1);
    cell._picture->fit = PictureFit::Whole;
    Rect::Of(cell._picture->object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 24});
    // The name is added last because it overlaps the picture: it spans 24 to 68 units below the
    // cell's centre, and the picture reaches down to 66.
    cell._label = &ui::Text(root, "Name", "", {.weight = FontWeight::Bold});
    cell._label->wrap = false;
    Rect::Of(cell._label->object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, -46}).size = {400, 44};
});

namespace {

// Makes the panel of one tab and registers it. The top margin of 212 clears the tabs, which end
// 120 + 72 = 192 units below the top of the screen.
SceneObject& GalleryPanel(GalleryMenuScene& menu, const char* name) {
    SceneObject& panel = ui::Area(menu, name).Fill(64, 212, 64, 84).object();
    menu._panels.push_back(&panel);
    return panel;
}

void People(GalleryMenuScene& menu, Scene& scene) {
    SceneObject& panel = GalleryPanel(menu, "Characters");
    // The panel ends 84 units above the bottom of the screen. The offset of -84 cancels this, so
    // the figure stands on the screen's edge instead of floating above it.
    auto& figure = ui::Area(panel, "Figure").AnchorAt({0, 0}, {0, 0}, {590, -84});
    figure.size = {580, 868};
    menu._preview = &parts::StyleFigure(scene, 7, figure, 17, -0.34f);
    menu._characters =
        &parts::Items<MasterRow<CharacterGalleryMasterData>>(panel, "List", "GalleryMenu/Character", 3);
    // Leave room for the cursor's frame and the marks of new entries.
    Rect& list = Rect::Of(menu._characters->object())->Fill(0, -10, 0, 0);
    // Turns the stretched width into a fixed one at the left while the height still follows the
    // panel. With the pivot in the middle, the left edge is 304 - 314 = -10, and the padding of 10
    // brings the cells back to 0. Three cells of 192 and both paddings leave 32 for the two gaps.
    // Change these numbers together.
    list.anchorMax.x = 0;
    list.size.x = 628;
    list.position.x = 304;
    menu._characters->_scroller->padding = 10;
    menu._characters->_choosesOnFocus = true;
    auto& side = ui::Area(panel, "Side").AnchorAt({1, 1}, {1, 1}, {0, 0});
    side.size = {640, 780};
    menu._name_label = &ui::Text(side, "Name", "", {.size = theme.title, .weight = FontWeight::Bold});
    Rect::Of(menu._name_label->object())->AnchorAt({0, 1}, {0, 1}, {0, 0}).size = {640, 72};
    // The profile starts 88 units down, which leaves 16 below the name's 72.
    auto& card = ui::Area(side, "Profile").Fill(0, 88, 0, 0);
    menu._profile = &parts::CharacterProfile(card);
}

void Souls(GalleryMenuScene& menu) {
    SceneObject& panel = GalleryPanel(menu, "MemorySouls");
    auto& head = ui::Row(panel, "Head", {.spacing = 20});
    Rect::Of(head.object())->AnchorAt({0, 1}, {0, 1}, {0, 0}).size = {800, 56};
    parts::Localised(ui::Text(head, "Caption", "", {.size = theme.small, .color = theme.faint}), "Menu",
                     "GALLERY_SOUL_NUM");
    menu._soul_num_label = &ui::Text(head, "Number", "", {.weight = FontWeight::Bold});
    menu._souls = &parts::Items<GalleryMemorySoulData>(panel, "List", "GalleryMenu/MemorySoul", 5, 20);
    // Leave room for the cursor's frame.
    Rect::Of(menu._souls->object())->Fill(-10, 58, -10, 0);
    // Cancels the -10 margins of the list, so the cells line up with the heading. At the top, 58 +
    // 10 leaves 12 units below the heading's 56.
    menu._souls->_scroller->padding = 10;
    menu._souls->_fromLeft = true;
}

void Chart(GalleryMenuScene& menu) {
    SceneObject& panel = GalleryPanel(menu, "Chart");
    auto& chart = panel.Add<GalleryRelationshipChart>();
    // The chart gets the template and not an instance, so it can make as many cells as it needs
    // under _content, whose origin is the middle of the panel.
    chart._cell_template = AuthoredTemplate::Find("GalleryMenu/ChartCell");
    chart._content = &ui::Area(panel, "People").AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0});
    auto& none = ui::Text(panel, "Empty", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(none, "Menu", "GALLERY_CHART_EMPTY");
    chart._empty = &none.object();
    menu._chart = &chart;
}

GalleryMemorySoulView& SoulView(SceneObject& screen) {
    SceneObject& root = ui::Area(screen, "MemorySoul").object();
    parts::Backdrop(root);
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet(0.2f));
    auto& view = root.Add<GalleryMemorySoulView>();
    view._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    view._hasCursor = false;
    // 1184 by 666 has the ratio 16:9.
    view._picture = &ui::Picture(root, "Picture", {1184, 666});
    Rect::Of(view._picture->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -120});
    view._picture->color = Color(1);
    view._picture->radius = theme.radius;
    // Makes a centred text at a given height above the bottom edge. look is passed by value, so
    // setting its alignment doesn't touch the caller's. The story spans 96 to 192 and the name 200
    // to 264, which leaves 8 units between them.
    const auto line = [&](const char* name, float height, float y, ui::TextLook look) {
        look.horizontal = Align::Middle;
        auto& text = ui::Text(root, name, "", look);
        Rect::Of(text.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, y}).size = {1600, height};
        return &text;
    };
    view._name_label = line("Name", 64, 200, {.size = theme.heading, .weight = FontWeight::Bold});
    view._text_label = line("Story", 96, 96, {});
    view._backButton = &parts::MenuBackButton(root);
    // The view stays hidden until a soul is opened, so it doesn't cover the tabs when the menu
    // starts.
    root.SetActive(false);
    return view;
}

}

static const AuthoredScene galleryMenu("Assets/Scenes/Menu/GalleryMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<GalleryMenuScene>(scene, "GalleryMenu");
    SceneObject& screen = menu.object();
    parts::StyleBackdrop(parts::Behind(menu));
    menu._backButton = &parts::MenuBackButton(screen);
    People(menu, scene);
    Souls(menu);
    Chart(menu);
    auto& tabs = ui::Area(screen, "Tabs").AnchorAt({0, 1}, {0, 1}, {64, -120});
    // Three tabs of 280 with gaps of 12 between them: each takes 292, and the last one has no gap,
    // so the total is 864. The 3 must match the count given to TabBar and the number of panels.
    tabs.size = {3 * 292 - 12, 72};
    menu._tab_bar = &parts::TabBar(tabs, "TabBar", 3);
    // Added after the tabs so that it covers them. The popups come last and so lie above this view
    // as well.
    menu._soul_view = &SoulView(screen);
    menu._popups = &ui::Area(screen, "Popups").object();
});
