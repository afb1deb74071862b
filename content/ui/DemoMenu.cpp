#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/adventure/player/DemoLogController.h"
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

static const AuthoredTemplate demoLogItem("Adventure/DemoLogItem", [](SceneObject& root) {
    parts::SizedRoot(root, {1380, 148});
    auto& line = root.Add<DemoLogItem>();
    auto& row = ui::Row(root, "Row", {.spacing = 32, .padding = {32, 16}});
    auto& texts = ui::Column(row, "Texts", {.spacing = 6, .stretch = true, .grow = 1});
    line.NameTextGui = &ui::Text(texts, "Name", "",
                                 {.size = theme.small, .color = theme.accent, .weight = FontWeight::Bold});
    line.TextGui = &ui::Text(texts, "Text", "");
    line.TextGui->vertical = Align::Start;
    auto& voice = ui::Picture(row, "Voice", {88, 88});
    line.speakerImage = &voice;
    line.offText = Paint({.color = "#3A4663", .text = "♪", .width = 88, .height = 88, .radius = 44});
    line.onText = Paint({.text = "♪", .width = 88, .height = 88, .radius = 44});
    line.voiceButton = &voice.object().Add<CustomButton>();
    line.cursorParent = &parts::CursorFrame(root, theme.radius, 0);
});

static const AuthoredTemplate demoLog("Adventure/DemoLogPopup", [](SceneObject& root) {
    auto& log = root.Add<DemoLogController>();
    auto [background, rows, animation] = parts::Window(root, {1500, 940});
    log._animationPlayer = &animation;
    log.backgroundButton = &background;
    parts::Title(rows).text = "ログ";
    log.scroll = &ui::Scroll(rows, "Lines");
    ui::Sized(*log.scroll, {-1, 100}, 1);
    log.logItem = {AuthoredTemplate::Find("Adventure/DemoLogItem")};
    log.CloseButton = &ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "閉じる");
    parts::ButtonGlyph(*log.CloseButton);
});
