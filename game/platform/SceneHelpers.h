#pragma once

namespace engine {
class Camera;
class Picture;
class Rect;
class SceneObject;
}

namespace solvane {

// Small services around scenes, cameras and the back key.
namespace SystemUtility {

// None when there is no such template. Without a parent the object goes to the active scene.
Task<Ref<SceneObject>> CreateAssetObject(std::string address, Ref<SceneObject> in_parent);
// Its part of a class; without one the object stays all the same.
template <class T> Task<Ref<T>> InstantiateAssetObject(std::string address, Ref<SceneObject> in_parent) {
    Ref<SceneObject> made = co_await CreateAssetObject(std::move(address), in_parent);
    co_return made ? made->template Get<T>() : nullptr;
}
// Where a point of the world is seen, for the `position` of what stands in the middle of an area.
glm::vec2 WorldToRectTransformLocalPoint(const Rect& inRectTransform, const Camera& inTargetCamera,
                                         glm::vec3 inTargetPos);
// Shows again what it hid.
void SetTagObjectActive(const std::string& tag, bool is_active);
void ToTitle();
// From a menu; back leads to the scene where that stands.
void ToGacha(int gacha_id);
// The only thing that the back key does besides its default.
void SetAndroidBackKeyEvent(Callback<> in_android_back_key_event);
// For cameras to draw into.
std::shared_ptr<Picture> CreateRenderTexture(glm::vec2 in_size, float in_scale);
std::shared_ptr<Picture> CreateRenderTextureFromScreen(float in_scale);
void FunctionRelease();
void SetObjectToMenuLightingLayer(SceneObject& in_game_object);

}

}
