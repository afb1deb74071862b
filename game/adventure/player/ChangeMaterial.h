#pragma once

#include "engine/render/Renderer.h"

namespace solvane {

// Replaces one material of a background's meshes at the start, depending on the time of day.
class ChangeMaterial final : public Behaviour {
public:
    // The new materials for noon, evening and night.
    std::array<std::shared_ptr<Material>, 3> materialArray;
    std::vector<Ref<MeshRenderer>> meshs;
    // Name of the material that is replaced.
    std::string change_material_name;

protected:
    void OnStart() override;
};

}
