#include "engine/assets/Assets.h"

namespace engine {

Task<std::shared_ptr<const Picture>> AssetKind<Picture>::Load(std::string key) {
    Pixels pixels = co_await FromFile(std::move(key), &Pixels::FromPng);
    co_return std::make_shared<const Picture>(pixels);
}

Task<std::shared_ptr<const Template>> AssetKind<Template>::Load(std::string key) {
    auto found = AuthoredTemplate::Find(key);
    if (!found) throw Error("there is no template {}", key);
    co_await NextFrame();
    co_return found;
}

LoadStatus SceneHandle::Status() const {
    if (!state_ || !state_->opened.IsDone()) return LoadStatus::None;
    return state_->opened.HasFailed() ? LoadStatus::Failed : LoadStatus::Succeeded;
}

Task<> SceneHandle::Open(std::shared_ptr<State> state, std::string key) {
    auto build = AuthoredScene::Find(key);
    if (!build) throw Error("there is no scene {}", key);
    co_await NextFrame();
    if (state->closed) throw Cancelled();
    state->scene = &Scene::Open(key, build);
}

Task<> SceneHandle::Unload() {
    std::shared_ptr<State> state = state_;
    if (!state) co_return;
    if (!std::exchange(state->closed, true) && state->scene) Scene::Close(*state->scene);
    co_await Until([state] { return !state->scene; });
}

SceneHandle LoadScene(std::string key) {
    SceneHandle handle;
    handle.state_ = std::make_shared<SceneHandle::State>();
    handle.state_->opened = SceneHandle::Open(handle.state_, std::move(key));
    return handle;
}

}
