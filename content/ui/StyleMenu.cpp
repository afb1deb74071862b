#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/menus/styles/StylePreview.h"
#include "game/ui/SortFilterButtons.h"

using namespace solvane;

static const AuthoredScene styleMenu("Assets/Scenes/Menu/StyleMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<StyleMenuScene>(scene, "StyleMenu");
    SceneObject& screen = menu.object();
    parts::StyleBackdrop(parts::Behind(menu));
    auto& figure = ui::Area(screen, "Chosen").At({1, 0}, {1, 0}, {0, 0});
    figure.anchorMin = {1, 0};
    figure.anchorMax = {1, 1};
    figure.size = {760, 0};
    menu._preview = &parts::StyleFigure(scene, 0, figure, 17, -0.34f);

    menu._backButton = &parts::MenuBackButton(screen);
    auto& order = AuthoredTemplate::Find("UI/Common/SortFilterButtons")->Instantiate(screen);
    Rect::Of(order)->At({0, 1}, {1, 1}, {1296, -32});
    menu._sort_filter_buttons = &order.Need<SortFilterButtons>();
    menu._scroll_view = &parts::Items<OwnedStyle>(screen, "Styles", "UI/Common/OwnedStyle", 6);
    auto& list = *Rect::Of(menu._scroll_view->object());
    list.anchorMin = {0, 0};
    list.anchorMax = {0, 1};
    list.pivot = {0, 0.5f};
    list.position = {64, -30};
    list.size = {1232, -220};
    menu._scroll_view->_choosesByMoving = true;
    menu._scroll_view->_empty->Get<Label>()->text = "表示できるスタイルがありません";

    auto& decide = ui::PushButton<CustomButton>(screen, "Decide", "", ui::ButtonKind::Main, {420, 88});
    Rect::Of(decide.object())->At({1, 0}, {1, 0}, {-64, 78});
    parts::Localised(*decide.object().GetInChildren<Label>(), "Menu", "DECISION");
    menu._determination_button = menu._scroll_view->_decideButton = &decide;
    menu._popups = &ui::Area(screen, "Popups").object();
});
