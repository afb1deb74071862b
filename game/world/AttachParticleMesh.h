#pragma once

#include "engine/render/Particles.h"

namespace solvane {

// Lets a particle system pour out of a part of a character's body, and lays a material over that part
// meanwhile.
class AttachParticleMesh final : public Behaviour {
public:
    enum class PartsType { None, HAIR, FACE, SHIRT, COAT, BODY, PANTS, SHOES };

    Ref<ParticleSystem> particle_system;
    std::shared_ptr<const Material> mesh_material;
    PartsType parts_type = PartsType::None;

    void AttachMesh(Ref<SkinnedMeshRenderer> in_skin);

private:
    std::shared_ptr<Material> material_ins;
    Ref<SkinnedMeshRenderer> skin;
};

}
