#include "engine/ui/Build.h"

// Says where the player is, until the place itself stands.
static void PlainScene(Scene& scene, const char* text) {
    auto& screen = ui::Screen(scene, "Screen");
    ui::Fill(screen, "Background", theme.background).bottomColor = theme.surface;
    ui::Text(screen, "Text", text, {.size = theme.title, .horizontal = Align::Middle});
}

static const AuthoredScene plainHome("Assets/Scenes/Home", [](Scene& scene) { PlainScene(scene, "ホーム"); });
static const AuthoredScene plainMain("Assets/Scenes/Main", [](Scene& scene) { PlainScene(scene, "桜町"); });
static const AuthoredScene plainCoop("Assets/Scenes/MultiCoop",
                                     [](Scene& scene) { PlainScene(scene, "マルチプレイ"); });
