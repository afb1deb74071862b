#include "content/ui/Widgets.h"
#include "game/ui/DemoControls.h"

using namespace solvane;

// Over the scene's own messages.
static constexpr int tap_order = 1001, menu_order = 1002;

static const AuthoredTemplate demoController("DemoController", [](SceneObject& root) {
    ui::Screen(root, tap_order);
    root.Add<Image>().color = {0, 0, 0, 0};
    auto& button = root.Add<CustomButton>();
    button._buttonAnimation = false;
    root.Add<DemoController>()._full_screen = &button;
});

static const AuthoredTemplate demoPaused("DemoPaused", [](SceneObject& root) {
    ui::Screen(root, menu_order);
    auto& menu = root.Add<DemoPaused>();
    auto& back = ui::Fill(root, "Back", theme.dim);
    menu._fullscreen = &back.object().Add<CustomButton>();
    menu._fullscreen->_buttonAnimation = false;
    menu._fullscreen->tints.fill(Color(1));
    auto& column = ui::Column(root, "Buttons", {.spacing = 32, .along = Align::Middle});
    ui::Text(column, "Title", "一時停止中",
             {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    std::vector<Ref<ControllerBase>> buttons;
    auto add = [&](const char* name, const char* text, ui::ButtonKind kind) {
        auto& button = ui::PushButton<CustomButton>(column, name, text, kind);
        parts::ButtonCursor(button, theme.radius, 0);
        buttons.emplace_back(&button, &button);
        return &button;
    };
    menu._skip = add("Skip", "スキップ", ui::ButtonKind::Main);
    menu._log = add("Log", "ログ", ui::ButtonKind::Plain);
    menu._option = add("Option", "設定", ui::ButtonKind::Plain);
    for (size_t i = 0; i < buttons.size(); ++i)
        menu.list_buttons.emplace_back(buttons[i], i > 0 ? buttons[i - 1] : nullptr,
                                       i + 1 < buttons.size() ? buttons[i + 1] : nullptr, nullptr, nullptr);
});
