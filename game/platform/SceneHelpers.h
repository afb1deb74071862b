#pragma once

namespace engine {
class Camera;
class Picture;
class Rect;
class SceneObject;
}

namespace solvane {

// Helpers for scenes, cameras and the back key.
namespace SystemUtility {

// Instantiates the template at an address. Returns null if it can't be loaded, or if the parent is destroyed
// meanwhile. Without a parent, the object is added to the active scene.
Task<Ref<SceneObject>> CreateAssetObject(std::string address, Ref<SceneObject> in_parent);
// Does the same as CreateAssetObject, but returns the object's component of type T. If the object has no such
// component, returns null, and the object stays in the scene.
template <class T> Task<Ref<T>> InstantiateAssetObject(std::string address, Ref<SceneObject> in_parent) {
    Ref<SceneObject> made = co_await CreateAssetObject(std::move(address), in_parent);
    co_return made ? made->template Get<T>() : nullptr;
}
// Converts a point of the world to the `position` of an object that is anchored in the middle of a Rect.
glm::vec2 WorldToRectTransformLocalPoint(const Rect& inRectTransform, const Camera& inTargetCamera,
                                         glm::vec3 inTargetPos);
// Hides all objects with a tag, or shows again those that this function has hidden.
void SetTagObjectActive(const std::string& tag, bool is_active);
void ToTitle();
// Opens a gacha. Its back button returns to the current scene.
void ToGacha(int gacha_id);
// Removes the back key's callbacks with AndroidBackKeyManager::RemoveAll. Then adds
// `in_android_back_key_event`, unless that callback is empty.
void SetAndroidBackKeyEvent(Callback<> in_android_back_key_event);
// Creates a render target for a camera.
std::shared_ptr<Picture> CreateRenderTexture(glm::vec2 in_size, float in_scale);
std::shared_ptr<Picture> CreateRenderTextureFromScreen(float in_scale);
void FunctionRelease();
void SetObjectToMenuLightingLayer(SceneObject& in_game_object);

}

}
