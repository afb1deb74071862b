#pragma once

#include "game/world/ParticleComponent.h"

namespace solvane::skill {

// An effect that a skill has made. It stays with the skill, to be shown again.
class SkillParticleData {
public:
    SkillParticleData() = default;
    explicit SkillParticleData(SceneObject& in_obj)
        : obj(&in_obj), particle_component(in_obj.Get<ParticleComponent>()) {}

    Ref<SceneObject> obj;
    // May be missing.
    Ref<ParticleComponent> particle_component;

    void SetActive(bool in_active) const {
        if (obj) obj->SetActive(in_active);
    }
    // From its beginning.
    void Restart() const {
        SetActive(false);
        SetActive(true);
    }
    // Whoever hid it shows it again.
    bool IsManualHiden() const { return particle_component && particle_component->manual_hidden; }
};

}
