#pragma once

namespace engine {

class Scene;

// As long as it lives, something else opens in the place of an authored scene: for tests.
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
