#pragma once

#include "engine/assets/Assets.h"

namespace solvane {

// Opens a field's scene beside the main scene, and closes it when the main scene closes.
class FieldScene final : public Behaviour {
public:
    // Replaces the previous field. New objects without a parent are put into the new field's scene.
    Task<> LoadFieldScene(int in_field_id);
    // Loads a scene by its asset key, without changing ID().
    Task<> LoadFieldScene(std::string in_scene_key);
    Task<> UnloadFieldScene() { return field_scene_instance.Unload(); }
    // The id of the current field. Keeps its value after the field was closed.
    int ID() const { return field_id; }

protected:
    void OnRemove() override { UnloadFieldScene().Forget(); }

private:
    int field_id = 0;
    SceneHandle field_scene_instance;
};

}
