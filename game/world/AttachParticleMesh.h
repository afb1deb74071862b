#pragma once

#include "engine/render/Particles.h"

namespace solvane {

// Emits particles from one of a character's meshes, such as the hair or the shirt, and adds a material to
// this mesh meanwhile.
class AttachParticleMesh final : public Behaviour {
public:
    enum class PartsType { None, HAIR, FACE, SHIRT, COAT, BODY, PANTS, SHOES };

    // Set by the object's template in content/. If the particle system emits from a point, AttachMesh does
    // nothing.
    Ref<ParticleSystem> particle_system;
    // The material that AttachMesh adds to a mesh, unless the mesh already has a material of the same name.
    // May be null.
    std::shared_ptr<const Material> mesh_material;
    PartsType parts_type = PartsType::None;

    void AttachMesh(Ref<SkinnedMeshRenderer> in_skin);
    // Called when a template in content/ is built: finds the particle system on the same object.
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
