#include "engine/assets/Assets.h"

#include "engine/assets/HeldAssets.h"
#include "engine/files/JsonCheck.h"
#include "engine/ui/SpriteAtlas.h"

namespace engine {
namespace {

using PictureLooks = std::map<std::string, SpriteLook>;
RunLocal<AssetHandle<PictureLooks>> pictureLooks;

std::map<std::string, PictureDrawer::Draw, std::less<>>& PictureDrawers() {
    static std::map<std::string, PictureDrawer::Draw, std::less<>> all;
    return all;
}

struct SharedLoad {
    Task<AnyAsset> running;
    std::weak_ptr<const void> loaded;
};
RunLocal<std::map<std::pair<std::type_index, std::string>, SharedLoad>> sharedLoads;

// Finds the look for a key. If no name equals the key, takes the longest matching name that ends in "*". The
// part of the key that "*" stands for replaces {0} in the look's text.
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

Task<AnyAsset> FromFile(std::string key, AnyAsset (*make)(const std::string& text)) {
    return RunInBackground([key, make, read = Catalogue::FindReader(key)] {
        try {
            const JsonCheck check(key);
            return make(read());
        } catch (const std::exception& error) {
            throw Error("{}: {}", key, error.what());
        }
    });
}

Task<AnyAsset> ShareLoad(std::type_index type, Task<AnyAsset> (*load)(std::string key), std::string key) {
    // The catalogue's version is part of the map's key, as an update may replace the asset.
    SharedLoad& shared = (*sharedLoads)[{type, Catalogue::Version() + key}];
    if (AnyAsset held = shared.loaded.lock()) co_return held;
    if (!shared.running || shared.running.HasFailed()) shared.running = load(std::move(key));
    AnyAsset asset = co_await shared.running;
    // Drop the finished task, which would keep the asset in memory for ever.
    shared.running = {};
    shared.loaded = asset;
    co_return asset;
}

std::vector<std::string> HeldAssets() {
    std::vector<std::string> keys;
    for (auto& [id, shared] : *sharedLoads)
        if ((shared.running && !shared.running.IsDone()) || !shared.loaded.expired())
            keys.push_back(id.second);
    return keys;
}

PictureDrawer::PictureDrawer(std::string_view beginning, Draw draw) {
    PictureDrawers().emplace(beginning, draw);
}

// Returns the key without its extension if there is a file of that name, or else the whole key.
static std::string PictureFile(const std::string& key) {
    std::string plain = key.substr(0, key.rfind('.'));
    return Catalogue::HasFile(plain) ? plain : key;
}

Task<AnyAsset> AssetKind<Picture>::Load(std::string key) {
    key = PictureFile(key);
    if (!Catalogue::HasFile(key))
        for (const auto& [beginning, draw] : PictureDrawers())
            if (key.starts_with(beginning))
                if (auto picture = draw(key)) co_return picture;
    // For a picture without a file, paint the placeholder that the asset "pictures" describes.
    if (!Catalogue::HasFile(key) && Catalogue::HasFile("pictures")) {
        if (!pictureLooks->IsValid()) *pictureLooks = LoadAsset<PictureLooks>("pictures");
        auto looks = co_await pictureLooks->WhenLoaded();
        if (auto look = FindLook(*looks, key)) co_return Paint(*look).picture;
    }
    AnyAsset pixels = co_await FromFile(std::move(key), [](const std::string& text) -> AnyAsset {
        return std::make_shared<Pixels>(Pixels::FromPng(text));
    });
    co_return std::make_shared<Picture>(*std::static_pointer_cast<const Pixels>(pixels));
}

Task<AnyAsset> AssetKind<Template>::Load(std::string key) {
    auto found = AuthoredTemplate::Find(key);
    if (!found) throw Error("there is no template {}", key);
    co_await NextFrame();
    co_return found;
}

LoadStatus SceneHandle::Status() const {
    if (!opened_.IsDone()) return LoadStatus::None;
    return opened_.HasFailed() ? LoadStatus::Failed : LoadStatus::Succeeded;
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
    handle.opened_ = SceneHandle::Open(handle.state_, std::move(key));
    return handle;
}

}
