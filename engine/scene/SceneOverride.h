#pragma once

namespace engine {

class Scene;

// For tests: while this object exists, `build` makes the authored scene of this key.
class SceneOverride {
public:
    SceneOverride(std::string_view key, void (*build)(Scene&));
    SceneOverride(const SceneOverride&) = delete;
    ~SceneOverride();

private:
    const std::string key_;
    void (*const before_)(Scene&);
};

}
