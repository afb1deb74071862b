#pragma once

#include "engine/assets/AssetRef.h"
#include "game/world/AttachParticleMesh.h"
#include "game/world/ParticleColorOverLifeTime.h"

namespace solvane {

class PawnObject;

// An effect on a character, such as a hit, a charge or an aura. Its colours can depend on the character's
// style, and its particles can come from the character's meshes.
class ParticleComponent final : public Behaviour {
public:
    // Set by the object's template in content/.
    std::vector<Ref<ParticleSystem>> particles;
    std::vector<Ref<ParticleSystem>> color_over_life_time_particles;
    AssetRef<ParticleColorOverLifeTime> color_over_life_time_data;
    std::vector<Ref<class AttachParticleMesh>> attach_particles;
    // If true, the effect isn't hidden when its skill ends.
    bool manual_hidden = false;

    // Attaches particle systems to the character's meshes. Disables those whose mesh the character lacks.
    void AttachParticleMesh(const PawnObject* in_pawn);
    void ChangeColorOverLifeTime(int in_id, int in_style_type);
    // Restores the effect's own colours.
    void ResetColorOverLifeTime();
    void Play() { ForAll(&ParticleSystem::Play); }
    void Pause() { ForAll(&ParticleSystem::Pause); }
    void Stop() { ForAll(&ParticleSystem::Stop); }
    void Clear() { ForAll(&ParticleSystem::Clear); }
    // Fills `particles` and `attach_particles` with the effect's components of these types. The code in
    // content/ that builds the effect calls this after adding these components.
    void Reset();

protected:
    void OnCreate() override;

private:
    void ForAll(void (ParticleSystem::*call)()) const;
    void SetColors(const std::vector<Gradient>& in_colors);

    std::vector<Gradient> default_color;
};

}
