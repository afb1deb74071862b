/*
 * Builds the pause menus of the battle modes, the pop-ups that open over a battle, and the screen
 * after a defeat. PauseMenu creates the window with an empty grid, and each menu's template then
 * fills it with Card, keeping the returned buttons in the menu's fields. The order of the Card
 * calls decides the order of the cards and of the cells recorded for the grid. Question and Rules
 * each serve two addresses and leave their texts empty.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/battle/ui/BattleLoseResult.h"
#include "game/battle/ui/BattlePopUps.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/input/PageCursor.h"
#include "game/ui/SubMenuGrid.h"

using namespace solvane;

namespace {

constexpr glm::vec2 cardSize = {280, 230};

constexpr parts::SignLook retireCard = {"Battle", "RETIRE", "退", "#E5566D"},
                          optionCard = {"Menu", "OPTION", "設", "#6B7A9C"},
                          infoCard = {"Battle", "INFO", "則", "#F0B429"},
                          continueCard = {"Battle", "CONTINUE", "続", "#3D6FC7"};

CustomButton* Card(SubMenuGrid& grid, const parts::SignLook& look) {
    auto& button = parts::SignButton(grid, look, cardSize);
    // The index is the number of cells before this one is added, so the cards get 0, 1, 2 and so
    // on. Each card must be recorded once, in the order of creation.
    grid.cells.push_back({Rect::Of(button.object()), 0, int(grid.cells.size())});
    return &button;
}

// `note` is a key in the "Battle" texts. Without it there is no extra line, and the window is 104
// lower.
template <class Menu> Menu& PauseMenu(SceneObject& root, const char* note = nullptr) {
    auto [background, rows, animation] = parts::Window(root, {1360, note ? 544 : 440});
    auto& menu = root.Add<Menu>();
    menu._animationPlayer = &animation;
    menu.background_button = &background;
    auto& title = parts::Title(rows);
    parts::Localised(title, "Battle", "PAUSE");
    if (note) {
        auto& label = ui::Text(rows, "Note", "", {.horizontal = Align::Middle});
        parts::Localised(label, "Battle", note);
        ui::Sized(label, {-1, 48});
    }
    // Widen the gap above the cards, so that it is about as large as the margin below them.
    ui::Spacer(rows);
    Rect& place = ui::Area(rows, "Buttons");
    place.size = {1264, cardSize.y};
    ui::Sized(place, {-1, cardSize.y});
    auto& grid = place.object().template Add<SubMenuGrid>();
    grid.cellSize = cardSize;
    // A row of four cards takes 4 * 280 + 3 * 32 = 1216 of the 1264 available. A fifth wouldn't
    // fit, and the area is only one card high.
    grid.spaceing = {32, 32};
    menu.battle_sub_menu_grid = &grid;
    // The grid is still empty here. Its cards are added after PauseMenu has returned, so the
    // cursor is given the grid's object and not a list of cards.
    root.Add<PageCursor>().WrapAround(&grid.object(), PageCursor::WrapAxis::Both);
    return menu;
}

// Builds a pop-up that asks whether to leave or restart the battle. `kind` is the look of the button that
// confirms: `_button1`, on the right.
void Question(SceneObject& root, ui::ButtonKind kind) {
    auto [background, rows, animation] = parts::Window(root, {1100, 480});
    auto& popup = root.Add<BattleRetirePopUp>();
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 100}, 1);
    auto& buttons = parts::Buttons(rows);
    // Made first so that it stands on the left, although its number is the higher one.
    popup._button2 = &ui::PushButton<CustomButton>(buttons, "Continue", "");
    popup._button1 = &ui::PushButton<CustomButton>(buttons, "Leave", "", kind);
    for (const auto& button : {popup._button1, popup._button2})
        parts::ButtonGlyph(*button);
}

void Rules(SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1200, 600});
    auto& popup = root.Add<BattleInfoPopUp>();
    popup._animationPlayer = &animation;
    popup.background_button = &background;
    popup.title_text = &parts::Title(rows);
    popup.sub_title_text =
        &ui::Text(rows, "SubTitle", "",
                  {.color = theme.accent, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    popup.body_text = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    popup.body_text->autoSize = true;
    // Long rules shrink to fit the space, while short ones aren't enlarged beyond the normal body
    // size.
    popup.body_text->maxSize = theme.body;
    ui::Sized(*popup.body_text, {-1, 100}, 1);
    popup.close_button = &ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "");
    parts::ButtonGlyph(*popup.close_button);
}

}

static const AuthoredTemplate fieldSubMenu("FieldSubMenu", [](SceneObject& root) {
    auto& menu = PauseMenu<FieldBattleSubMenu>(root);
    SubMenuGrid& grid = *menu.battle_sub_menu_grid;
    menu.retire_button = Card(grid, retireCard);
    // In free mode, the menu shows `retry_button` instead of `retire_button`. There, `retry_button` retires
    // from the battle too, so both buttons look the same.
    menu.retry_button = Card(grid, retireCard);
    menu.option_button = Card(grid, optionCard);
    menu.continue_button = Card(grid, continueCard);
});

static const AuthoredTemplate dailySubMenu("DailySubMenu", [](SceneObject& root) {
    auto& menu = PauseMenu<BattleSubMenu>(root);
    SubMenuGrid& grid = *menu.battle_sub_menu_grid;
    menu.retire_button = Card(grid, retireCard);
    menu.info_button = Card(grid, infoCard);
    menu.option_button = Card(grid, optionCard);
    menu.continue_button = Card(grid, continueCard);
});

static const AuthoredTemplate multiPlaySubMenu("MultiPlaySubMenu", [](SceneObject& root) {
    // This menu has no card for retiring, and the one for team conflicts has neither that nor the
    // rules. Code that works with a BattleSubMenu can't count on every button being set.
    auto& menu = PauseMenu<BattleSubMenu>(root, "PAUSE_GOES_ON");
    SubMenuGrid& grid = *menu.battle_sub_menu_grid;
    menu.info_button = Card(grid, infoCard);
    menu.option_button = Card(grid, optionCard);
    menu.continue_button = Card(grid, continueCard);
});

static const AuthoredTemplate teamConflictSubMenu("TeamConflictSubMenu", [](SceneObject& root) {
    auto& menu = PauseMenu<BattleSubMenu>(root);
    menu.continue_button = Card(*menu.battle_sub_menu_grid, continueCard);
});

// Leaving and restarting share one pop-up class. Only the address and the look of the confirming
// button tell them apart here.
static const AuthoredTemplate retirePopUp("BattleRetirePopUp",
                                          [](SceneObject& root) { Question(root, ui::ButtonKind::Danger); });
static const AuthoredTemplate retryPopUp("BattleRetryPopUp",
                                         [](SceneObject& root) { Question(root, ui::ButtonKind::Main); });
static const AuthoredTemplate dailyInfoPopUp("DailyInfoPopUp", Rules);
static const AuthoredTemplate multiPlayInfoPopUp("MultiPlayInfoPopUp", Rules);

static const AuthoredTemplate loseResult("Main/Result/BattleLoseResult", [](SceneObject& root) {
    // The height of 0 isn't final: FitHeight lets the content decide it.
    auto [background, rows, animation] = parts::Window(root, {1120, 0});
    parts::FitHeight(animation);
    // A tap beside the window must not close it.
    background.SetEnabled(false);
    auto& screen = root.Add<BattleLoseResult>();
    screen._animationPlayer = &animation;
    // Made by hand instead of with parts::Title, to give it the danger color.
    screen._failureLabel = &ui::Text(rows, "Title", "",
                                     {.size = theme.title,
                                      .color = theme.danger,
                                      .weight = FontWeight::Bold,
                                      .horizontal = Align::Middle});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    screen._label = &ui::Text(rows, "Advice", "", {.horizontal = Align::Middle});
    // The return type must be written out. Without it, the lambda would return a copy of the group
    // instead of a reference to the one in the scene.
    const auto line = [&](const char* name, float height) -> LayoutGroup& {
        auto& made = ui::Row(rows, name, {.spacing = 32, .along = Align::Middle});
        ui::Sized(made, {-1, height});
        return made;
    };
    const auto button = [](ui::Parent parent, const char* name, ui::ButtonKind kind, glm::vec2 size) {
        auto& made = ui::PushButton<CustomButton>(parent, name, "", kind, size);
        parts::ButtonCursor(made, theme.radius + 8);
        return &made;
    };
    auto& stronger = line("Stronger", 190);
    const auto card = [&](const char* name, const char* sign, const char* color) {
        auto* made = button(stronger, name, ui::ButtonKind::Plain, {440, 190});
        // The card is 190 high. The sign takes 28 to 108 from the top, and the label starts at 120
        // and ends 16 above the lower edge, which leaves it 54. A larger sign needs a larger upper
        // inset here.
        Rect::Of(made->object().GetInChildren<Label>()->object())->Fill(16, 120, 16, 16);
        Rect::Of(parts::Sign(*made, color, sign, 80).object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -28});
        return made;
    };
    screen._styleButton = card("Style", "技", "#8C5BD9");
    screen._equipButton = card("Equip", "装", "#4CC38A");
    ui::Spacer(rows);
    auto& ways = line("Ways", 88);
    // Both buttons are as wide as the cards above and use the same gap of 32, so the two rows line
    // up: 440 + 32 + 440 = 912.
    screen._cancelButton = button(ways, "GiveUp", ui::ButtonKind::Plain, {440, 88});
    screen._retryButton = button(ways, "Retry", ui::ButtonKind::Main, {440, 88});
});
