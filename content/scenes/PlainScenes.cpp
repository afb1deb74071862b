#include "engine/ui/Build.h"
#include "game/core/SceneRootBase.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

using namespace solvane;

namespace {

// Whoever led here may have covered the screen.
struct PlainRoot final : SceneRootBase {
    void OnStart() override { Show().Forget(); }
    Task<> Show() {
        co_await SystemRootInitializeTask();
        UIManager::instance()->SystemUI()->DisplayLoadScreen(false);
        UIManager::instance()->FadeIn(0);
    }
};

// Says where the player is, until the place itself stands.
void PlainScene(Scene& scene, const char* text) {
    auto& screen = ui::Screen(scene, "Screen");
    screen.object().Add<PlainRoot>();
    ui::Fill(screen, "Background", theme.background).bottomColor = theme.surface;
    ui::Text(screen, "Text", text, {.size = theme.title, .horizontal = Align::Middle});
}

}

static const AuthoredScene plainCoop("Assets/Scenes/MultiCoop",
                                     [](Scene& scene) { PlainScene(scene, "マルチプレイ"); });
