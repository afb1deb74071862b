/*
 * Creates objects from loaded templates, places interface elements over points of the world,
 * changes scenes, and sets up the back key and render targets. Creating an object is a coroutine
 * that waits for its template; the other functions do their work before they return. Objects
 * hidden by tag are kept in a static map between the call that hides them and the call that shows
 * them again. The functions that change the scene first prepare the camera or the gacha's
 * parameters, then request the next scene.
 */
#include "game/platform/SceneHelpers.h"

#include "engine/assets/Assets.h"
#include "engine/core/RunLocal.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Rect.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

// The objects that SetTagObjectActive has hidden, by tag. A Ref becomes null when its object is
// destroyed, so an entry may outlive its object.
static RunLocal<std::map<std::string, std::vector<Ref<SceneObject>>>> hiddenByTag;

Task<Ref<SceneObject>> SystemUtility::CreateAssetObject(std::string address, Ref<SceneObject> in_parent) {
    if (address.empty()) co_return nullptr;
    // Remembers whether a parent was given. After the wait, an empty `in_parent` could mean either
    // that there was none or that it has been destroyed, and only the first case may use the
    // active scene.
    bool below = bool(in_parent);
    std::shared_ptr<const Template> made;
    try {
        made = co_await LoadAsset<Template>(std::move(address)).WhenLoaded();
    } catch (const Cancelled&) {
        // Passes cancellation on to the caller. The handler below would turn it into a warning and
        // a null result.
        throw;
    } catch (const std::exception& error) {
        log::Warning("{}", error.what());
        co_return nullptr;
    }
    // The parent may have been destroyed while the template was loading.
    if (below) co_return in_parent ? &made->Instantiate(*in_parent) : nullptr;
    Scene* scene = Scene::Active();
    co_return scene ? &made->Instantiate(*scene) : nullptr;
}

glm::vec2 SystemUtility::WorldToRectTransformLocalPoint(const Rect& inRectTransform,
                                                        const Camera& inTargetCamera, glm::vec3 inTargetPos) {
    glm::vec2 point = inRectTransform.FromScreen(inTargetCamera.WorldToScreen(inTargetPos));
    glm::vec2 area = inRectTransform.ActualSize();
    // `point` is measured from the top left corner with y down, the result from the middle with y
    // up. In an area of 200 x 100, (150, 20) becomes (50, 30).
    return {point.x - area.x / 2, area.y / 2 - point.y};
}

void SystemUtility::SetObjectToMenuLightingLayer(SceneObject& in_game_object) {
    in_game_object.Visit([](const SceneObject& part) {
        if (!part.ActiveSelf()) return false;
        const_cast<SceneObject&>(part).layer = Layers::Number("MenuLighting");
        return true;
    });
}

void SystemUtility::SetTagObjectActive(const std::string& tag, bool is_active) {
    // Showing empties this list before it activates the objects, so a second call in a row to show
    // them finds nothing to do.
    auto& hidden = (*hiddenByTag)[tag];
    if (!is_active)
        for (SceneObject* object : FindObjectsWithTag(tag)) {
            hidden.push_back(object);
            object->SetActive(false);
        }
    else
        for (auto& object : std::exchange(hidden, {}))
            if (object) object->SetActive(true);
}

void SystemUtility::ToTitle() {
    // An overlay camera can't draw without a base camera, and the title scene may have none. So make this a
    // base camera.
    UIManager::instance()->uiCamera()->renderType = Camera::RenderType::Base;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE);
}

void SystemUtility::ToGacha(int gacha_id) {
    const auto scenes = SceneManager::instance();
    const SceneManager::Scene here = scenes->GetCurentSceneHistory().scene_design_.scene_;
    GachaMenuSceneParameter& gacha = GameDataAccessor::instance()->temp->gacha_menu_paramater;
    gacha.gacha_id = gacha_id;
    // If the player goes from one gacha to another, keep the scene to which the back button returns.
    if (here != SceneManager::Scene::Gacha) gacha.next_scene = here;
    scenes->SetNextScene(SceneManager::Scene::Gacha);
}

void SystemUtility::SetAndroidBackKeyEvent(Callback<> in_android_back_key_event) {
    auto keys = AndroidBackKeyManager::instance();
    keys->RemoveAll();
    if (in_android_back_key_event) keys->AddEvent(std::move(in_android_back_key_event));
}

std::shared_ptr<Picture> SystemUtility::CreateRenderTexture(glm::vec2 in_size, float in_scale) {
    // Drops fractions of the size first, then rounds the scaled size up: 1001.7 at scale 0.5 gives
    // 501, not 500. With a positive scale, a side of at least one pixel never shrinks to zero.
    return Picture::Target(glm::ceil(glm::trunc(in_size) * in_scale));
}

std::shared_ptr<Picture> SystemUtility::CreateRenderTextureFromScreen(float in_scale) {
    return CreateRenderTexture(GraphicsDevice::Size(), in_scale);
}

void SystemUtility::FunctionRelease() {
    for (int type = 0; type < int(FunctionReleaseType::Max); ++type)
        GameDataAccessor::instance()->AddFunctionRelease(FunctionReleaseType(type));
}

}
