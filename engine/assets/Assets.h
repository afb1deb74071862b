#pragma once

#include "engine/assets/Catalogue.h"
#include "engine/async/Async.h"
#include "engine/core/ClassName.h"
#include "engine/files/Json.h"
#include "engine/render/Picture.h"
#include "engine/scene/Template.h"

namespace engine {

// How an asset of a kind is made from its key. Records with FIELDS are read from JSON files; other kinds
// specialise this. Work that takes time belongs on a worker.
template <class T> struct AssetKind {
    static Task<std::shared_ptr<const T>> Load(std::string key) {
        std::string text = Catalogue::ReadFile(key);
        co_return co_await OnWorker([text = std::move(text)] {
            return std::shared_ptr<const T>(std::make_shared<T>(FromJson<T>(text)));
        });
    }
};

template <> struct AssetKind<Picture> {
    static Task<std::shared_ptr<const Picture>> Load(std::string key);
};

template <> struct AssetKind<Template> {
    static Task<std::shared_ptr<const Template>> Load(std::string key);
};

enum class LoadStatus : uint8_t { None, Succeeded, Failed };

// An asset that is loading or loaded. It stays as long as a handle or somebody else holds it.
template <class T> class AssetHandle {
public:
    AssetHandle() = default;
    explicit AssetHandle(std::string key) : key_(std::move(key)), task_(AssetKind<T>::Load(key_)) {}

    const std::string& Key() const { return key_; }
    bool IsValid() const { return bool(task_); }
    bool IsDone() const { return task_.IsDone(); }
    LoadStatus Status() const {
        return !IsDone() ? LoadStatus::None : task_.HasFailed() ? LoadStatus::Failed : LoadStatus::Succeeded;
    }
    // Await it for the asset; throws when it could not be loaded.
    const Task<std::shared_ptr<const T>>& Loaded() const { return task_; }
    std::shared_ptr<const T> Result() const { return task_.Result(); }
    void Release() { *this = {}; }

private:
    std::string key_;
    Task<std::shared_ptr<const T>> task_;
};

template <class T> AssetHandle<T> LoadAsset(std::string key) { return AssetHandle<T>(std::move(key)); }

// A scene that is loading, open or closed again. Letting go of the handle leaves the scene open.
class SceneHandle {
public:
    SceneHandle() = default;

    bool IsValid() const { return state_ && !state_->closed; }
    LoadStatus Status() const;
    // Done once the scene is open; throws when there is no such scene or it was closed first.
    const Task<>& Opened() const { return state_->opened; }
    Scene* scene() const { return state_ ? state_->scene.Get() : nullptr; }
    // Also while it still loads, which then ends.
    Task<> Unload();

private:
    friend SceneHandle LoadScene(std::string key);
    struct State {
        Task<> opened;
        Ref<Scene> scene;
        bool closed = false;
    };
    static Task<> Open(std::shared_ptr<State> state, std::string key);
    std::shared_ptr<State> state_;
};

// Opens an authored scene beside those that are open.
SceneHandle LoadScene(std::string key);

// Keeps a slot's newest load: what was asked for earlier and arrives late is dropped, so that an icon never
// shows the last item's face.
//
//     if (auto picture = co_await icon_.Load("Item_3")) image->sprite = {picture};
template <class T> class Latest {
public:
    // Empty when something newer was asked for meanwhile, or the slot was cleared.
    Task<std::shared_ptr<const T>> Load(std::string key) {
        return Wait(state_, ++state_->wanted, std::move(key));
    }
    void Clear() {
        ++state_->wanted;
        state_->held = nullptr;
    }

private:
    struct State {
        int wanted = 0;
        std::shared_ptr<const T> held;
    };
    static Task<std::shared_ptr<const T>> Wait(std::shared_ptr<State> state, int number, std::string key) {
        std::shared_ptr<const T> asset = co_await AssetKind<T>::Load(std::move(key));
        if (state->wanted != number) co_return nullptr;
        state->held = asset;
        co_return asset;
    }
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

}
