#include "engine/assets/Assets.h"

#include "engine/ui/SpriteAtlas.h"

namespace engine {
namespace {

using PictureLooks = std::map<std::string, SpriteLook>;
Global<AssetHandle<PictureLooks>> pictureLooks;

// A name that ends in * stands for all that begin so, the longest of them first; what they add replaces {0}
// in the text.
std::optional<SpriteLook> FindLook(const PictureLooks& looks, std::string_view key) {
    key = key.substr(0, key.rfind('.'));
    if (auto exact = looks.find(std::string(key)); exact != looks.end()) return exact->second;
    std::string_view best;
    std::optional<SpriteLook> look;
    for (auto& [name, its] : looks) {
        std::string_view beginning(name.data(), name.size() - 1);
        if (name.back() != '*' || !key.starts_with(beginning) || beginning.size() < best.size()) continue;
        best = beginning;
        look = its;
    }
    if (size_t place = look ? look->text.find("{0}") : std::string::npos; place != std::string::npos)
        look->text.replace(place, 3, key.substr(best.size()));
    return look;
}

}

Task<std::shared_ptr<const Picture>> AssetKind<Picture>::Load(std::string key) {
    // Pictures that nobody has drawn yet are painted as "pictures" says.
    if (!Catalogue::HasFile(key) && Catalogue::HasFile("pictures")) {
        if (!pictureLooks->IsValid()) *pictureLooks = LoadAsset<PictureLooks>("pictures");
        auto looks = co_await pictureLooks->Loaded();
        if (auto look = FindLook(*looks, key)) co_return Paint(*look).picture;
    }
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
