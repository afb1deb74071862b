#pragma once

#include "engine/assets/Assets.h"

namespace solvane {

// Opens the scene of a field beside the main scene, with which it also closes.
class FieldScene final : public Behaviour {
public:
    // In place of the last one. Objects without a parent go there from then on.
    Task<> LoadFieldScene(int in_field_id);
    // One that is no field of the table.
    Task<> LoadFieldScene(std::string in_scene_key);
    Task<> UnloadFieldScene() { return field_scene_instance.Unload(); }
    // Of the last field, also once it has closed.
    int ID() const { return field_id; }

protected:
    void OnRemove() override { UnloadFieldScene().Forget(); }

private:
    int field_id = 0;
    SceneHandle field_scene_instance;
};

}
