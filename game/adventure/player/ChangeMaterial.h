#pragma once

#include "engine/render/Renderer.h"

namespace solvane {

// Replaces a material on meshes of a background with the one for its time of day, once at the start.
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
