/*
 * Builds a bare scene that shows one line of text and a way back to the home screen. PlainScene
 * lays out the screen and gives PlainRoot its back button. PlainRoot waits until the system has
 * started, connects the button, the Android back key and the controller's cancel input, and then
 * uncovers the screen.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/core/SceneManager.h"
#include "game/core/SceneRootBase.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/BackButton.h"
#include "game/ui/SystemUI.h"

using namespace solvane;

namespace {

// Says where the player is, until the place itself stands, and leads him home.
struct PlainRoot final : SceneRootBase {
    Ref<BackButton> back;

    void OnStart() override { Show().Forget(); }
    void OnRemove() override {
        // Removes the entry by the name that Show gives it, so the two names must stay the same.
        // The input object may already be gone at this point.
        if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData("PlainRoot");
    }
    Task<> Show() {
        // The managers used below come from the system's start, so this wait has to stay first.
        co_await SystemRootInitializeTask();
        const auto go_home = [] { SceneManager::instance()->SetNextScene(SceneManager::Scene::Home); };
        back->Initialize("ホーム", go_home);
        SystemUtility::SetAndroidBackKeyEvent(go_home);
        auto data = ControllerData::New(KeyGuideType::None, "PlainRoot");
        data->SetUICommonButton(ControllerData::UICommonType::Cancel, back->GetButton(), &back->object());
        data->SetFinished();
        // Whoever led here may have covered the screen.
        UIManager::instance()->SystemUI()->DisplayLoadScreen(false);
        UIManager::instance()->SetButtonEnabled(true);
        UIManager::instance()->FadeIn(0);
    }
};

void PlainScene(Scene& scene, const char* text) {
    auto& screen = ui::Screen(scene, "Screen");
    auto& root = screen.object().Add<PlainRoot>();
    ui::Fill(screen, "Background", theme.background).bottomColor = theme.surface;
    ui::Text(screen, "Text", text, {.size = theme.title, .horizontal = Align::Middle});
    root.back = &parts::MenuBackButton(screen);
}

}

static const AuthoredScene plainCoop("Assets/Scenes/MultiCoop",
                                     [](Scene& scene) { PlainScene(scene, "マルチプレイは実装中です"); });
