#pragma once

namespace solvane {

// An entry of the debug menu's page "シーンジャンプ" for a scene that the scene manager doesn't know:
//
//     static const SceneJump training("トレーニング", "Assets/Scenes/Training");
class SceneJump {
public:
    // Creates an entry in the debug menu that opens the scene `key` in place of the current root scene
    // (title, home, field and so on).
    SceneJump(const char* name, const char* key);
    // Creates an entry in the debug menu that calls `go`, which opens the scene.
    SceneJump(const char* name, void (*go)());

    const char* const name;
    void Go() const;
    // Whether a scene that was opened by a jump currently replaces the root scene.
    static bool IsJumpedSceneOpen();

    // Sorted by name.
    static const std::vector<const SceneJump*>& All();
    // Throws if there is no entry with this name.
    static const SceneJump& Find(std::string_view name);

private:
    const char* key_ = nullptr;
    void (*go_)() = nullptr;
};

}
