#pragma once

#include "engine/physics/Physics.h"
#include "game/battle/skill/DamageActionData.h"

namespace solvane {

// Whoever is blown away strikes down those of his own side that he flies into, and they the next.
class CollateralBlownAwayCollider final : public Behaviour {
public:
    // Set by the template.
    Ref<CapsuleCollider> hit_collider;

    // Sized after the character that carries it.
    void SetOwner(PawnObject& in_owner);
    void SetData(std::string in_hit_tag, const AttackColliderParameter& in_attack_parameter,
                 const skill::DamageActionData& in_damage_action_data);
    // It is on for one flight at a time.
    void SetColliderActive(bool is_active);

protected:
    void OnTriggerEnter(Collider& other) override;

private:
    AttackColliderParameter attack_parameter;
    skill::DamageActionData damage_action_data;
    std::vector<Ref<Collider>> hit_collider_list;
    Ref<PawnObject> owner;
};

// Costs the player a little every time that he walks in.
class DamageArea final : public Behaviour {
protected:
    void OnTriggerEnter(Collider& other) override;
};

}
