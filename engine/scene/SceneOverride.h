#pragma once

namespace engine {

class Scene;

// For tests: while this object exists, `build` creates the scene with this key, in place of its authored
// content.
class SceneOverride {
public:
    SceneOverride(std::string_view key, void (*build)(Scene&));
    SceneOverride(const SceneOverride&) = delete;
    ~SceneOverride();

private:
    const std::string key_;
    void (*const previousBuild_)(Scene&);
};

}
