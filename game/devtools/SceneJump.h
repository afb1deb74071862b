#pragma once

namespace solvane {

// An entry of the debug menu's page "シーンジャンプ", beside the root scenes that the scene manager knows:
//
//     static const SceneJump training("トレーニング", "Assets/Scenes/Training");
class SceneJump {
public:
    // Opens that scene in place of the root scene, until a root scene is requested again.
    SceneJump(const char* name, const char* key);
    // Calls a function that opens the scene in its own way.
    SceneJump(const char* name, void (*go)());

    const char* const name;
    void Go() const;
    // Whether a scene that was opened by a jump stands in the root scene's place.
    static bool IsThere();

    // Sorted by name.
    static const std::vector<const SceneJump*>& All();
    // Throws when no jump has this name.
    static const SceneJump& Find(std::string_view name);

private:
    const char* key_ = nullptr;
    void (*go_)() = nullptr;
};

}
