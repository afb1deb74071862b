/*
 * Keeps build functions by asset key, in one table for templates and one for scenes. Registration
 * objects fill the tables from their constructors, lookups read them, and a test can swap a
 * scene's entry for a while. A template runs its build function on a new root for each instance.
 */
#include "engine/scene/Template.h"

#include "engine/scene/SceneOverride.h"

namespace engine {
namespace {

// A local static is created at first use, so registrations in other source files can run during
// static initialisation in any order.
template <class T> std::map<std::string, T, std::less<>>& Registry() {
    static std::map<std::string, T, std::less<>> entries;
    return entries;
}

using SceneBuild = void (*)(Scene&);
using TemplateBuild = void (*)(SceneObject&);

template <class T> void Register(std::string_view key, T build) {
    if (!Registry<T>().emplace(key, build).second) {
        fmt::print(stderr, "error: two templates or two scenes have the same key {}\n", key);
        std::abort();
    }
}

}

Own<SceneObject> Template::Make() const {
    // Without a slash, rfind gives npos and npos + 1 wraps to 0, so the whole name stays;
    // "UI/Button" becomes "Button".
    auto root = engine::Make<SceneObject>(name.substr(name.rfind('/') + 1));
    build_(*root);
    return root;
}

SceneObject& Template::Instantiate(SceneObject& parent) const { return parent.AddChild(Make()); }
SceneObject& Template::Instantiate(Scene& scene) const { return scene.Add(Make()); }

const SceneObject& Template::Prototype() const {
    if (!prototype_) prototype_ = Make();
    return *prototype_;
}

AuthoredTemplate::AuthoredTemplate(std::string_view key, void (*build)(SceneObject&)) {
    Register(key, build);
}

std::shared_ptr<const Template> AuthoredTemplate::Find(std::string_view key) {
    auto at = Registry<TemplateBuild>().find(key);
    return at == Registry<TemplateBuild>().end() ? nullptr
                                                 : std::make_shared<Template>(std::string(key), at->second);
}

AuthoredScene::AuthoredScene(std::string_view key, void (*build)(Scene&)) { Register(key, build); }

void (*AuthoredScene::Find(std::string_view key))(Scene&) {
    auto at = Registry<SceneBuild>().find(key);
    return at == Registry<SceneBuild>().end() ? nullptr : at->second;
}

// key_ is declared first, so it is ready here. at() throws for a key that was not registered.
// Nested overrides of one scene must end in reverse order, since each puts back what it found.
SceneOverride::SceneOverride(std::string_view key, void (*build)(Scene&))
    : key_(key), previousBuild_(std::exchange(Registry<SceneBuild>().at(key_), build)) {}

SceneOverride::~SceneOverride() { Registry<SceneBuild>().at(key_) = previousBuild_; }

}
