#include "content/ui/Widgets.h"
#include "game/ui/FilterCells.h"

using namespace solvane;

// The whole cell takes taps, not only its box.
static void ToggleItemLook(SceneObject& root) {
    root.Add<Rect>().size = {285, 48};
    auto& item = root.Add<ToggleItem>();
    auto& area = ui::Fill(root, "Container", {0, 0, 0, 0});
    item._container = &area.object();
    auto& box = ui::Picture(area, "Box", {40, 40});
    Rect::Of(box.object())->At({0, 0.5f}, {0, 0.5f}, {0, 0});
    box.color = theme.line;
    box.radius = 10;
    auto& mark = ui::Picture(box, "Mark", {26, 26});
    mark.color = theme.accent;
    mark.radius = 6;
    item._toggle = &area.object().Add<CustomToggle>();
    item._toggle->mark = &mark.object();
    item._toggle->target = &box;
    auto& row = ui::Row(area, "Row", {.spacing = 12});
    Rect::Of(row.object())->Fill(56, 0, 0, 0);
    item._image = &ui::Picture(row, "Image", {58, 58});
    item._image->color = Color(1);
    item._label = &ui::Text(row, "Text", "");
    item._label->autoSize = true;
    item._label->maxSize = theme.body;
    ui::Sized(*item._label, {-1, 48}, 1);
    for (Image* part : {&box, &mark, &*item._image})
        part->hittable = false;
    auto& cursor = ui::Fill(root, "Cursor", theme.text);
    Rect::Of(cursor.object())->Fill(-10, -8, -10, -8);
    cursor.radius = 14;
    cursor.border = 4;
    cursor.hittable = false;
    cursor.object().SetActive(false);
    item.cursorParent = &cursor.object();
}

static const AuthoredTemplate toggleItem("UI/Common/ToggleItem", &ToggleItemLook);

static const AuthoredTemplate filterCell("UI/Common/FilterCell", [](SceneObject& root) {
    root.Add<Rect>().size = {1240, 100};
    auto& cell = root.Add<FilterCellView>();
    cell._rowCellTemplate = AuthoredTemplate::Find("UI/Common/ToggleItem");
    cell._toggleParent = &ui::Area(root, "Toggles").At({0.5f, 1}, {0.5f, 1}, {0, 0});
    cell._toggleParent->size = {1240, 100};
});

static const AuthoredTemplate filterTitle("UI/Common/FilterTitleCell", [](SceneObject& root) {
    root.Add<Rect>().size = {1240, 64};
    auto& back = ui::Fill(root, "Back", theme.raised);
    back.radius = 12;
    auto& title = ui::Text(root, "Title", "", {.weight = FontWeight::Bold});
    Rect::Of(title.object())->Fill(24, 0, 24, 0);
    root.Add<FilterTitleCellView>()._titleLabel = &title;
});

static const AuthoredTemplate filterSpace("UI/Common/FilterSpaceCell", [](SceneObject& root) {
    root.Add<Rect>().size = {1240, 40};
    root.Add<FilterSpaceCellView>();
});
