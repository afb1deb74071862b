/*
 * Registers the templates, under names that begin with "System/", from which the game's managers
 * are made. Each builder receives an empty root object and adds the components of one group to it.
 * Most builders only add components, while those for the menu light, sound, multiplayer and
 * brightness also connect parts to each other or set starting values. Other code finds a template
 * by its name, so the strings must stay the same.
 */
#include "engine/physics/Physics.h"
#include "engine/render/Light.h"
#include "engine/ui/Build.h"
#include "engine/ui/Canvas.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/DownloadManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/ResidentResourcesManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/MasterDataManager.h"
#include "game/data/SaveDataManager.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/PlatformManager.h"
#include "game/platform/PlayLogger.h"
#include "game/platform/PushNotificationManager.h"
#include "game/platform/SVAttribution.h"
#include "game/platform/SystemAchievements.h"
#include "game/ui/Toast.h"

using namespace solvane;

// The managers that live for the whole run, in the order in which the system root creates them.

static const AuthoredTemplate sceneManager("System/SceneManager", [](SceneObject& root) {
    // The light is a child, so it can be turned without turning the managers' root. Its mask
    // limits it to the MenuLighting layer, which keeps it off the rest of a scene.
    auto& menuLight = root.AddChild("MenuLight").Add<Light>();
    menuLight.layers = Layers::Mask({"MenuLighting"});
    menuLight.transform().SetLocalRotation(LookRotation({-0.3f, -0.5f, 1}));
    menuLight.intensity = 0.62f;
    // Starts off. MenuLightController holds the light together with the list of scenes it is meant
    // for, so a new scene that needs it has to be added to that list.
    menuLight.SetEnabled(false);
    auto& lights = root.Add<MenuLightController>();
    lights._light = &menuLight;
    lights._lightOnScenes = {SceneManager::Scene::Home, SceneManager::Scene::Gacha,
                             SceneManager::Scene::MULTI_COOP};
    root.Add<MenuManager>();
    root.Add<SceneManager>();
});

// These components share one root object, so they are created and destroyed together.
static const AuthoredTemplate gameData("System/GameData", [](SceneObject& root) {
    root.Add<SaveDataManager>();
    root.Add<MasterDataAccessor>();
    root.Add<GameDataAccessor>();
    root.Add<MasterDataManager>();
    root.Add<DownloadManager>();
});

static const AuthoredTemplate localizeManager("System/LocalizeManager",
                                              [](SceneObject& root) { root.Add<LocalizeManager>(); });

static const AuthoredTemplate uiManager("System/UIManager", [](SceneObject& root) {
    root.Add<SolvaneActionsAssessor>().initial_id = SolvaneActionsAssessor::ActionMapID::UI;
    root.Add<UIManager>();
    root.Add<ToastManager>();
});

static const AuthoredTemplate backKeyManager("System/AndroidBackKeyManager",
                                             [](SceneObject& root) { root.Add<AndroidBackKeyManager>(); });

static const AuthoredTemplate soundManager("System/SoundManager", [](SceneObject& root) {
    // SoundManager reaches the source through the middleware, so both pointers have to be set: the
    // source in the middleware, and the middleware in SoundManager.
    auto& middleware = root.Add<AudioMiddlewareManager>();
    middleware.soundSource = &root.Add<SoundSource>();
    root.Add<SoundManager>().audio_middleware = &middleware;
});

static const AuthoredTemplate apiManager("System/APIManager", [](SceneObject& root) {
    root.Add<ClientAPI::ClientAPIManager>();
    // Only the template is stored here. No runner exists until something instantiates it.
    root.Add<MultiManager>().network_runner_prefub = AuthoredTemplate::Find("Multiplay/Runner");
});

static const AuthoredTemplate pushManager("System/PushNotificationManager",
                                          [](SceneObject& root) { root.Add<PushNotificationManager>(); });

// The cover that darkens or brightens the screen for the brightness setting. It covers everything else, even
// the fade between scenes.
static Image& ScreenCover(SceneObject& root) {
    // The cover starts fully transparent. Its order of 10000 is far above the 5300 of the tap
    // effects, the highest layer of the system scene.
    auto& cover = ui::Fill(ui::Screen(root.AddChild("Brightness"), 10000), "Cover", {0, 0, 0, 0});
    // The cover fills the screen even when it cannot be seen, so it would swallow every touch if
    // it were hittable.
    cover.hittable = false;
    return cover;
}

static const AuthoredTemplate platformManager("System/Platform/PlatformManager", [](SceneObject& root) {
    root.Add<PlatformManager>();
    root.Add<SVAttribution>();
    root.Add<PlayLogger>();
    root.Add<SystemAchievements>();
    auto& brightness = root.Add<BrightnessManager>();
    // The first value of each row equals its position, 0 to 2, so keep the two in step when a row
    // is added.
    brightness._data_table = {{0, -0.3f, 0.8f}, {1, 0, 1}, {2, 0.3f, 1.06f}};
    brightness._cover = &ScreenCover(root);
    brightness._profile = &root.Add<EffectsVolume>();
    // The profile is made here and belongs to this volume alone, so changing the brightness does
    // not alter a profile used elsewhere.
    brightness._profile->profile = std::make_shared<EffectsProfile>();
    // Creates the colour adjustments with their default values. Without this the profile would
    // have none for BrightnessManager to change.
    brightness._profile->profile->colorAdjustments.emplace();
    root.Add<ResidentResourcesManager>().auto_blink_data_ref = "character/AutoBlinkData";
});
