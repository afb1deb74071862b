/*
 * Builds the parts that every field has in common: the main and field components, the camera, the
 * event and crowd managers, the world, the player's interface, the notices and the tutorial guide.
 * MainScene receives pointers to the parts it works with as they are made.
 */
#include "content/ui/Widgets.h"
#include "content/world/World.h"
#include "game/field/events/EventManager.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainScene.h"
#include "game/field/scene/FieldScene.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/ui/TutorialMaskOrganizer.h"

using namespace solvane;

// The scene for playing in any field. The field's own scene is loaded beside it.
static const AuthoredScene mainScene("Assets/Scenes/Main", [](Scene& scene) {
    SceneObject& root = scene.Add("Main");
    auto& main = root.Add<MainScene>();
    main.field_scene = &root.Add<FieldScene>();
    main.camera_controller = &parts::PlayersEye(scene);
    scene.Add("Events").Add<EventManager>();
    auto& crowd = scene.Add("Crowd").Add<BackgroundNpcManager>();
    // The crowd gets the template itself, not an instance of it, unlike the interface below.
    crowd.base_prefabs = AuthoredTemplate::Find("Npc/Crowd");
    crowd.length_alpha_radius = 1;
    main.background_npc_manager = &crowd;
    parts::AddWorld(scene);
    SceneObject& hud = AuthoredTemplate::Find("Main/PlayerUI")->Instantiate(scene);
    main.story_progress_ui = hud.GetInChildren<StoryProgressUI>(true);
    auto& notices = ui::Screen(scene, "Notices", 10);
    AuthoredTemplate::Find("UI/QuestNotice")->Instantiate(parts::SafeArea(notices).object());
    auto& guide = root.Add<TutorialMaskOrganizer>();
    guide.SetParent(&ui::Screen(scene, "Guide", 20).object());
    // The guide has a single step, which names no target button here, only the table and key of
    // its text.
    guide._tutorialMaskDataList = {
        {"FreeModeUI", {{._isButton = true, ._textTable = "FieldSystem", ._textKey = "FREE_MODE_GUIDE"}}}};
    main.tutorial_mask_organizer = &guide;
});
