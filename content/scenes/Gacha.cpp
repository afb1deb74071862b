#include "content/ui/Widgets.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/platform/CameraComponents.h"
#include "game/ui/BackButton.h"
#include "game/ui/StyleIcon.h"

using namespace solvane;

static const AuthoredScene gachaMenu("Assets/Scenes/Gacha", [](Scene& scene) {
    auto& canvas = ui::Screen(scene, "Gacha");
    SceneObject& screen = canvas.object();
    auto& menu = screen.Add<GachaMenuScene>();
    menu._canvasList = {&canvas};
    screen.Add<CameraOverlaySetting>();
    ui::Fill(screen, "Background", ParseColor("#3A2A5E")).bottomColor = ParseColor("#E08BA6");
    menu._back_button = &parts::MenuBackButton(screen);

    auto& rows = ui::Column(screen, "Gacha", {.spacing = 24, .padding = {0, 96}});
    const auto line = [&](const char* name, ui::TextLook look, float height) {
        look.horizontal = Align::Middle;
        auto& text = ui::Text(rows, name, "", look);
        ui::Sized(text, {1100, height});
        return &text;
    };
    menu._name_label = line("Name", {.size = theme.title, .weight = FontWeight::Bold}, 80);
    menu._text_label = line("Text", {}, 100);
    ui::Spring(rows);
    menu._draw_button =
        &ui::PushButton<CustomButton>(rows, "Draw", "1回まわす", ui::ButtonKind::Main, {480, 110});

    auto& result = ui::Panel(screen, "Result", {620, 380});
    Rect::Of(result.object())->At({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 34});
    menu._result_ui = &result.object();
    auto& drawn = ui::Column(result, "Drawn", {.spacing = 24, .padding = 40, .along = Align::Middle});
    auto& icon = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(drawn.object());
    menu._result_icon = &icon.Need<StyleIcon>();
    ui::Sized(*menu._result_icon, {192, 192});
    menu._result_label =
        &ui::Text(drawn, "Name", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*menu._result_label, {540, 48});
    menu._result_ui->SetActive(false);

    menu._tutorial_root = &ui::Area(screen, "Tutorial").object();
    screen.Add<CanvasGroup>();
    screen.Add<StateAnimation>().AddInOut(FadeSheet());
    menu._animationPlayer = &screen.Add<UISimpleAnimationPlayer>();
});
