#pragma once

namespace engine {

class Scene;

// For tests: while this object exists, `build` makes the authored scene of this key.
class SceneInPlace {
public:
    SceneInPlace(std::string_view key, void (*build)(Scene&));
    SceneInPlace(const SceneInPlace&) = delete;
    ~SceneInPlace();

private:
    const std::string key_;
    void (*const before_)(Scene&);
};

}
