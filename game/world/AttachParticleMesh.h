#pragma once

#include "engine/render/Particles.h"

namespace solvane {

// Lets a particle system pour out of a part of a character's body, and lays a material over that part
// meanwhile.
class AttachParticleMesh final : public Behaviour {
public:
    enum class PartsType { None, HAIR, FACE, SHIRT, COAT, BODY, PANTS, SHOES };

    // Set by the template. A system that pours out of a point keeps to it.
    Ref<ParticleSystem> particle_system;
    // Known by its name, so that it lies on a part only once; may be none.
    std::shared_ptr<const Material> mesh_material;
    PartsType parts_type = PartsType::None;

    void AttachMesh(Ref<SkinnedMeshRenderer> in_skin);
    // Finds the system on its own object; for templates.
    void Reset() { particle_system = object().Get<ParticleSystem>(); }

protected:
    void OnCreate() override;
    void OnDisable() override { RemoveMaterial(); }

private:
    void AddToSharedMaterial();
    void RemoveMaterial();

    std::shared_ptr<Material> material_ins;
    Ref<SkinnedMeshRenderer> skin;
};

}
