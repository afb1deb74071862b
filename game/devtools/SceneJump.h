#pragma once

namespace solvane {

// An entry of the debug menu's page "シーンジャンプ", beside the root scenes that the scene manager knows:
//
//     static const SceneJump training("トレーニング", "Assets/Scenes/Training");
class SceneJump {
public:
    // That scene takes the root scene's place, until somebody asks for a root scene again.
    SceneJump(const char* name, const char* key);
    // Leads to a place in a way of its own.
    SceneJump(const char* name, void (*go)());

    const char* const name;
    void Go() const;
    // Whether a scene that somebody jumped to stands in the root scene's place.
    static bool IsThere();

    // In the order of their names.
    static const std::vector<const SceneJump*>& All();
    // By its name; throws when there is none.
    static const SceneJump& Find(std::string_view name);

private:
    const char* key_ = nullptr;
    void (*go_)() = nullptr;
};

}
