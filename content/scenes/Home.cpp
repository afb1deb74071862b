#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/home/HomeScene.h"
#include "game/platform/CameraComponents.h"

using namespace solvane;

static const AuthoredScene homeScene("Assets/Scenes/Home", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "Home");
    ui::Fill(screen, "Background", ParseColor("#2B4C7E")).bottomColor = ParseColor("#F3B7C6");
    auto& root = screen.object().Add<HomeScene>();
    screen.object().Add<CameraOverlaySetting>();
    auto& title = ui::Text(screen, "Place", "ホーム", {.size = theme.title, .weight = FontWeight::Bold});
    Rect::Of(title.object())->At({0, 1}, {0, 1}, {72, -48}).size = {600, 80};
    auto& menu = ui::Column(parts::SafeArea(screen), "Menu", {.spacing = 28, .stretch = true, .fit = true});
    Rect::Of(menu.object())->At({1, 0.5f}, {1, 0.5f}, {-96, 0});
    const auto button = [&](const char* name, const char* text, ui::ButtonKind kind, float height) {
        auto& made = ui::PushButton<CustomButton>(menu, name, text, kind, {560, height});
        parts::ButtonCursor(made, theme.radius + 8);
        return &made;
    };
    root._mainStoryButton = button("Story", "ストーリー", ui::ButtonKind::Main, 150);
    Rect::Of(root._mainStoryButton->object().GetInChildren<Label>(true)->object())->Fill(24, 24, 24, 56);
    auto& next = ui::Text(*root._mainStoryButton, "Next", "",
                          {.size = theme.small, .color = theme.onAccent, .horizontal = Align::Middle});
    Rect::Of(next.object())->Fill(24, 88, 24, 20);
    root._mainStoryLabel = &next;
    root._partyButton = button("Party", "編成", ui::ButtonKind::Plain, 96);
});
