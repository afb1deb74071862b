#include "game/title/Title2Scene.h"
#include "engine/ui/Build.h"

using namespace solvane;

static const AuthoredScene titleScene("Assets/Scenes/Title2", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "Title2Scene");
    auto& back = ui::Fill(screen, "Background", ParseColor("#1A2340"));
    back.bottomColor = ParseColor("#E5566D");
    auto& title = screen.object().Add<Title2Scene>();
    title.tap = &back.object().Add<CustomButton>();
    title.tap->tints.fill(Color(1));
    title.tap->_buttonAnimation = false;
    auto& name = ui::Text(screen, "Name", "桜町クロニクル",
                          {.size = 128, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    name.outline = 6;
    name.outlineColor = ParseColor("#1A2340");
    Rect::Of(name.object())->Fill(0, 0, 0, 240);
    title.message = &ui::Text(screen, "Message", "", {.size = theme.heading, .horizontal = Align::Middle});
    Rect::Of(title.message->object())->At({0.5f, 0}, {0.5f, 0}, {0, 140}).size = {1600, 160};
});
