/*
 * Passes playback calls on to an effect's particle systems and swaps their colour gradients.
 * OnCreate saves the original gradients, and both changing and resetting colours go through
 * SetColors, which matches gradients to systems by index. The order of
 * color_over_life_time_particles therefore has to stay the same after OnCreate.
 */
#include "game/world/ParticleComponent.h"

#include "game/world/PawnObject.h"

namespace solvane {

void ParticleComponent::Reset() {
    particles = object().GetAllInChildren<ParticleSystem>(true);
    attach_particles = object().GetAllInChildren<class AttachParticleMesh>(true);
}

void ParticleComponent::OnCreate() {
    // A missing system still adds an empty gradient, which keeps the indices of both lists
    // aligned.
    for (const auto& system : color_over_life_time_particles)
        default_color.push_back(system ? system->colorOverLifetime : Gradient());
}

void ParticleComponent::AttachParticleMesh(const PawnObject* in_pawn) {
    if (!in_pawn) return;
    for (const auto& attached : attach_particles) {
        auto part = in_pawn->GetPartsMesh(attached->parts_type);
        if (part)
            attached->AttachMesh(part);
        else
            attached->object().SetActive(false);
    }
}

void ParticleComponent::ChangeColorOverLifeTime(int in_id, int in_style_type) {
    if (!color_over_life_time_data) return;
    if (auto colors = color_over_life_time_data->GetData(in_id, in_style_type)) SetColors(colors->gradient);
}

void ParticleComponent::ResetColorOverLifeTime() { SetColors(default_color); }

void ParticleComponent::SetColors(const std::vector<Gradient>& in_colors) {
    // Three gradients for five systems recolour the first three and leave the other two unchanged.
    const size_t count = std::min(in_colors.size(), color_over_life_time_particles.size());
    for (size_t i = 0; i < count; ++i)
        if (auto& system = color_over_life_time_particles[i]) system->colorOverLifetime = in_colors[i];
}

void ParticleComponent::ForAll(void (ParticleSystem::*call)()) const {
    for (const auto& system : particles)
        if (system) (*system.*call)();
}

}
