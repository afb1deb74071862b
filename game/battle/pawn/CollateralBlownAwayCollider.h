#pragma once

#include "engine/physics/Physics.h"
#include "game/battle/skill/DamageActionData.h"

namespace solvane {

// Surrounds a character that is blown away. Allies that touch this collider are blown away too, and get such
// a collider themselves.
class CollateralBlownAwayCollider final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<CapsuleCollider> hit_collider;

    // Makes `hit_collider` a little larger than the body of `in_owner`.
    void SetOwner(PawnObject& in_owner);
    void SetData(std::string in_hit_tag, const AttackColliderParameter& in_attack_parameter,
                 const skill::DamageActionData& in_damage_action_data);
    // Called with true when the owner is blown away, and with false when the owner's PawnBlownAwayActionState
    // ends.
    void SetColliderActive(bool is_active);

protected:
    void OnTriggerEnter(Collider& other) override;

private:
    AttackColliderParameter attack_parameter;
    skill::DamageActionData damage_action_data;
    std::vector<Ref<Collider>> hit_collider_list;
    Ref<PawnObject> owner;
};

// An area that takes 1 HP whenever the player walks in.
class DamageArea final : public Behaviour {
protected:
    void OnTriggerEnter(Collider& other) override;
};

}
