#pragma once

#include "engine/assets/AssetRef.h"
#include "game/world/AttachParticleMesh.h"
#include "game/world/ParticleColorOverLifeTime.h"

namespace solvane {

class PawnObject;

// An effect on a character: a hit, a charge, an aura. It can take the colours of the character's style and
// pour out of the character's body.
class ParticleComponent final : public Behaviour {
public:
    // Set by the template.
    std::vector<Ref<ParticleSystem>> particles;
    std::vector<Ref<ParticleSystem>> color_over_life_time_particles;
    AssetRef<ParticleColorOverLifeTime> color_over_life_time_data;
    std::vector<Ref<class AttachParticleMesh>> attach_particles;
    // For skills, which then don't show it by themselves.
    bool manual_hidden = false;

    // Those for a part that the character lacks are switched off.
    void AttachParticleMesh(const PawnObject* in_pawn);
    void ChangeColorOverLifeTime(int in_id, int in_style_type);
    // Back to the effect's own colours.
    void ResetColorOverLifeTime();
    void Play() { ForAll(&ParticleSystem::Play); }
    void Pause() { ForAll(&ParticleSystem::Pause); }
    void Stop() { ForAll(&ParticleSystem::Stop); }
    void Clear() { ForAll(&ParticleSystem::Clear); }
    // Finds all particles below; for templates.
    void Reset();

protected:
    void OnCreate() override;

private:
    void ForAll(void (ParticleSystem::*call)()) const;
    void SetColors(const std::vector<Gradient>& in_colors);

    std::vector<Gradient> default_color;
};

}
