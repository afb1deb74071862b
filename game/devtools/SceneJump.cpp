/*
 * Keeps scene jumps in one list sorted by name, to which each SceneJump adds its own address when
 * constructed, and runs a jump by its function or by its scene key.
 */
#include "game/devtools/SceneJump.h"

#include "engine/core/RunLocal.h"
#include "engine/scene/Scene.h"
#include "game/core/SceneManager.h"
#include "game/devtools/SignIn.h"

namespace solvane {
namespace {

RunLocal<Own<AdditiveSceneLoader>> opened([] { return Make<AdditiveSceneLoader>(); });

// A local static is built on first use, so jumps defined in other files can register in whatever
// order static initialization runs.
std::vector<const SceneJump*>& Jumps() {
    static std::vector<const SceneJump*> jumps;
    return jumps;
}

void Register(const SceneJump& jump) {
    auto& jumps = Jumps();
    jumps.insert(std::ranges::upper_bound(jumps, std::string_view(jump.name), {}, &SceneJump::name), &jump);
}

// Signs in before unloading, so a failed login leaves the current scene open. The key is a copy,
// as the coroutine can outlast the caller's string.
Task<> Open(std::string key) {
    if (!co_await SignIn()) co_return;
    co_await SceneManager::instance()->UnloadCurrentScene();
    co_await (*opened)->LoadScene(key);
    engine::Scene::SetActive(*engine::Scene::FindOpen(key));
}

}

SceneJump::SceneJump(const char* name, const char* key) : name(name), key_(key) { Register(*this); }

SceneJump::SceneJump(const char* name, void (*go)()) : name(name), go_(go) { Register(*this); }

void SceneJump::Go() const {
    if (key_)
        Open(key_).Forget();
    else
        go_();
}

bool SceneJump::IsJumpedSceneOpen() { return (*opened)->GetStatus() == LoadStatus::Succeeded; }

const std::vector<const SceneJump*>& SceneJump::All() { return Jumps(); }

const SceneJump& SceneJump::Find(std::string_view name) {
    const auto found = std::ranges::find(Jumps(), name, &SceneJump::name);
    if (found == Jumps().end()) throw Error("there is no jump to {}", name);
    return **found;
}

}
