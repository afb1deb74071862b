#pragma once

#include "engine/assets/Catalogue.h"
#include "engine/async/Async.h"
#include "engine/core/ClassName.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Json.h"
#include "engine/render/Picture.h"
#include "engine/scene/Template.h"

namespace engine {

using AnyAsset = std::shared_ptr<const void>;

// Reads an asset's file and converts it with `make`, on a worker thread. Errors name the asset.
Task<AnyAsset> FromFile(std::string key, AnyAsset (*make)(const std::string& text));

// Loads assets of type T by their key. Records with FIELDS are read from JSON files; other types specialise
// AssetKind, and should do slow work on a worker thread.
template <class T> struct AssetKind {
    static Task<AnyAsset> Load(std::string key) { return FromFile(std::move(key), &FromText); }

private:
    static AnyAsset FromText(const std::string& text) {
        std::shared_ptr<void> value = NewValue<T>();
        ReadJson(text, TypeInfoOf<T>::type, value.get());
        return value;
    }
};

template <> struct AssetKind<Picture> {
    static Task<AnyAsset> Load(std::string key);
};

// Registers a function that draws the pictures for all keys that begin with `beginning` and have no file,
// such as the map of a field:
//     static const PictureDrawer maps("Map2D_", DrawMap);
struct PictureDrawer {
    // Returns null for an unknown key.
    using Draw = std::shared_ptr<const Picture> (*)(const std::string& key);
    PictureDrawer(std::string_view beginning, Draw draw);
};

template <> struct AssetKind<Template> {
    static Task<AnyAsset> Load(std::string key);
};

// Loads an asset. While it is loading or still in use, further calls return the same asset.
Task<AnyAsset> ShareLoad(std::type_index type, Task<AnyAsset> (*load)(std::string key), std::string key);
template <class T> Task<std::shared_ptr<const T>> ShareLoad(std::string key) {
    co_return std::static_pointer_cast<const T>(
        co_await ShareLoad(typeid(T), &AssetKind<T>::Load, std::move(key)));
}

enum class LoadStatus : uint8_t { None, Succeeded, Failed };

// An asset that is loading or loaded. It stays in memory while a handle or another pointer holds it.
template <class T> class AssetHandle {
public:
    AssetHandle() = default;
    explicit AssetHandle(std::string key) : key_(std::move(key)), task_(ShareLoad<T>(key_)) {}

    const std::string& Key() const { return key_; }
    bool IsValid() const { return bool(task_); }
    bool IsDone() const { return task_.IsDone(); }
    LoadStatus Status() const {
        return !IsDone() ? LoadStatus::None : task_.HasFailed() ? LoadStatus::Failed : LoadStatus::Succeeded;
    }
    // Await this task to get the asset. It throws if the asset could not be loaded.
    const Task<std::shared_ptr<const T>>& WhenLoaded() const { return task_; }
    std::shared_ptr<const T> Result() const { return task_.Result(); }
    void Release() { *this = {}; }

private:
    std::string key_;
    Task<std::shared_ptr<const T>> task_;
};

template <class T> AssetHandle<T> LoadAsset(std::string key) { return AssetHandle<T>(std::move(key)); }

// Refers to a scene that is loading, open or closed again. Destroying the handle doesn't close the scene.
class SceneHandle {
public:
    SceneHandle() = default;

    bool IsValid() const { return state_ && !state_->closed; }
    LoadStatus Status() const;
    // Completes once the scene is open. Throws if there is no such scene, or if Unload was called before it
    // opened.
    const Task<>& WhenOpened() const { return opened_; }
    Scene* scene() const { return state_ ? state_->scene.Get() : nullptr; }
    // Closes the scene, or cancels its loading.
    Task<> Unload();

private:
    friend SceneHandle LoadScene(std::string key);
    struct State {
        Ref<Scene> scene;
        bool closed = false;
    };
    static Task<> Open(std::shared_ptr<State> state, std::string key);
    std::shared_ptr<State> state_;
    Task<> opened_;
};

// Opens an authored scene. Other open scenes stay open.
SceneHandle LoadScene(std::string key);

}
