#pragma once

#include "engine/render/Renderer.h"

namespace solvane {

// Gives things of a background the material that belongs to its time of day, once, when it starts.
class ChangeMaterial final : public Behaviour {
public:
    // By time of day.
    std::array<std::shared_ptr<Material>, 3> materialArray;
    std::vector<Ref<MeshRenderer>> meshs;
    // Of the material that goes.
    std::string change_material_name;

protected:
    void OnStart() override;
};

}
