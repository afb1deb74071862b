#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/ui/BackButton.h"
#include "game/ui/StyleIcon.h"

using namespace solvane;

static PartyMenuScene::Place PartyPlace(LayoutGroup& row, const char* name) {
    auto& look = ui::Panel(row, name, {232, 232});
    ui::Sized(look, {232, 232});
    parts::Shape(look, "Edge", theme.line, theme.radius, 3);
    ui::Text(look, "Empty", "＋", {.size = 72, .color = theme.faint, .horizontal = Align::Middle});
    auto& icon = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(look.object());
    Rect::Of(icon)->At({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0});
    auto& style = icon.Need<StyleIcon>();
    // Taps are for the place.
    icon.Add<CanvasGroup>().blocksPointers = false;
    auto& button = look.object().Add<CustomButton>();
    parts::ButtonCursor(button, theme.radius + 8);
    return {&button, &style, &parts::Shape(look, "Select", theme.warning, theme.radius, 8).object()};
}

static const AuthoredScene partyMenu("Assets/Scenes/Menu/PartyMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<PartyMenuScene>(scene, "PartyMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);

    auto& rows = ui::Column(screen, "Rows", {.spacing = 40, .padding = {64, 140}});
    auto& party = ui::Row(rows, "Party", {.spacing = 40});
    ui::Sized(party, {776, 232});
    for (const char* name : {"First", "Second", "Third"})
        menu._places.push_back(PartyPlace(party, name));
    auto& styles = ui::Grid(rows, "Styles", {192, 192}, {.spacing = 20, .along = Align::Middle});
    ui::Sized(styles, {828, 404});
    menu._styleList = &styles.object();

    auto& start = ui::PushButton<CustomButton>(screen, "Start", "出撃", ui::ButtonKind::Main, {420, 104});
    Rect::Of(start.object())->At({1, 0}, {1, 0}, {-64, 104});
    parts::ButtonCursor(start, theme.radius + 8);
    menu._dailyQuestStartButton = &start;

    menu._tutorialRoot = &ui::Area(screen, "Tutorial").object();
});
