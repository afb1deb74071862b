/*
 * Makes a particle system emit from a character's skinned mesh and adds a material to that mesh
 * until the particles stop. The material is a copy made in OnCreate, so RemoveMaterial takes away
 * only what this object added.
 */
#include "game/world/AttachParticleMesh.h"

namespace solvane {

void AttachParticleMesh::OnCreate() {
    if (!mesh_material) return;
    material_ins = std::make_shared<Material>(*mesh_material);
    if (particle_system) particle_system->stopped.Add(this, &AttachParticleMesh::RemoveMaterial);
}

void AttachParticleMesh::AttachMesh(Ref<SkinnedMeshRenderer> in_skin) {
    if (!particle_system || !in_skin || particle_system->shape == ParticleSystem::Shape::Point) return;
    particle_system->shape = ParticleSystem::Shape::SkinnedMesh;
    particle_system->skin = in_skin;
    // Do this before skin changes, or the previous renderer would keep the material.
    RemoveMaterial();
    skin = std::move(in_skin);
    AddToSharedMaterial();
}

void AttachParticleMesh::AddToSharedMaterial() {
    if (!material_ins) return;
    auto isSame = [&](const auto& material) {
        return material && material->name.find(material_ins->name) != std::string::npos;
    };
    if (std::ranges::none_of(skin->materials, isSame)) skin->materials.push_back(material_ins);
}

void AttachParticleMesh::RemoveMaterial() {
    if (skin && material_ins) std::erase(skin->materials, material_ins);
}

}
