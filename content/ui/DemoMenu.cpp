/*
 * Builds the two layers that lie over a cutscene: a see-through one that takes taps and holds the
 * menu button, and the pause menu with its column of choices. The pause menu's sorting order is
 * one higher than the tap layer's, 1002 against 1001, so it covers that layer when both exist.
 */
#include "content/ui/Widgets.h"
#include "game/ui/DemoControls.h"

using namespace solvane;

// Sorting orders above that of the cutscene's own messages.
static constexpr int tap_order = 1001, menu_order = 1002;

static const AuthoredTemplate demoController("DemoController", [](SceneObject& root) {
    ui::Screen(root, tap_order);
    // The image has an alpha of 0 and draws nothing, but it gives the button on the same object an
    // area as large as the screen.
    root.Add<Image>().color = {0, 0, 0, 0};
    auto& button = root.Add<CustomButton>();
    // A press animation here would move the whole layer, including the menu button inside it.
    button._buttonAnimation = false;
    auto& controls = root.Add<DemoController>();
    controls._full_screen = &button;
    // Place the menu button where stories have their menu button.
    controls._menu = &ui::PushButton<CustomButton>(parts::SafeArea(root), "Menu", "メニュー",
                                                   ui::ButtonKind::Plain, {184, 60});
    Rect::Of(controls._menu->object())->AnchorAt({1, 1}, {1, 1}, {-36, -28});
});

static const AuthoredTemplate demoPaused("DemoPaused", [](SceneObject& root) {
    ui::Screen(root, menu_order);
    auto& menu = root.Add<DemoPaused>();
    ui::Fill(root, "Back", theme.dim);
    auto& column = ui::Column(root, "Buttons", {.spacing = 32, .along = Align::Middle});
    ui::Text(column, "Title", "一時停止中",
             {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    auto add = [&](const char* name, const char* text, ui::ButtonKind kind) {
        auto& button = ui::PushButton<CustomButton>(column, name, text, kind);
        return &button;
    };
    menu._resume = add("Resume", "続きを見る", ui::ButtonKind::Main);
    menu._log = add("Log", "ログ", ui::ButtonKind::Plain);
    menu._option = add("Option", "設定", ui::ButtonKind::Plain);
    menu._fullscreen = add("FullScreen", "UI非表示", ui::ButtonKind::Plain);
    menu._skip = add("Skip", "スキップ", ui::ButtonKind::Plain);
});
