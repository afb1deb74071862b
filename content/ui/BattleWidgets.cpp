#include "content/ui/Widgets.h"
#include "game/battle/ui/HPBar.h"

using namespace solvane;

static const AuthoredTemplate enemyHp("Main/Battle/EnemyHP", [](SceneObject& root) {
    // It hangs over the point that it follows, clear of the hair.
    root.Add<Rect>().size = {150, 110};
    auto& bar = root.Add<HPBar>();
    Rect& row = ui::Area(root, "Bar");
    row.At({0.5f, 1}, {0.5f, 1}, {0, 0});
    row.size = {150, 26};
    bar.back_ground_image = &parts::Shape(row, "Back", {0, 0, 0, 0.55f}, 6);
    Rect::Of(bar.back_ground_image->object())->Fill(28, 7, 0, 7);
    bar.fill_image = &parts::Shape(bar.back_ground_image->object(), "Fill", theme.danger, 4);
    Rect::Of(bar.fill_image->object())->Fill(2, 2, 2, 2);
    bar.fill_image->fill = FillKind::FromLeft;
    bar.element_icon = &ui::Picture(row, "Style", {26, 26});
    Rect::Of(bar.element_icon->object())->At({0, 0.5f}, {0, 0.5f}, {0, 0});
});
