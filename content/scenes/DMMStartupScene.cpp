/*
 * Sets up one screen with a plain background and puts the scene's component on the screen's own
 * object.
 */
#include "game/title/DMMStartupScene.h"
#include "engine/ui/Build.h"

using namespace solvane;

static const AuthoredScene dmmStartupScene("Assets/Scenes/DMMStartup", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "DMMStartupScene");
    ui::Fill(screen, "Background", theme.background);
    screen.object().Add<DMMStartupScene>();
});
