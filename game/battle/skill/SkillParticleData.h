#pragma once

#include "game/world/ParticleComponent.h"

namespace solvane::skill {

// A particle effect that a skill has created. The skill keeps the object and shows it again later.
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
    void Restart() const {
        SetActive(false);
        SetActive(true);
    }
    // Whether the effect stays visible after the skill, until something else hides it.
    bool IsManualHiden() const { return particle_component && particle_component->manual_hidden; }
};

}
