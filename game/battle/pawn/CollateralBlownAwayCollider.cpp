/*
 * Spreads a blow from one thrown character to others that it touches, and takes HP from the player
 * in damage areas. SetOwner fits the trigger to the body, SetData sets whom it can hit and the
 * attack to pass on, and SetColliderActive switches it. While it is active, OnTriggerEnter filters
 * each touched collider, blows its pawn away and hands that pawn the same data, so the blow can
 * travel on.
 */
#include "game/battle/pawn/CollateralBlownAwayCollider.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/states/DamageStates.h"
#include "game/platform/GameDefine.h"

namespace solvane {

void CollateralBlownAwayCollider::SetOwner(PawnObject& in_owner) {
    constexpr float margin = 1.2f;
    owner = &in_owner;
    const CharacterController& body = *in_owner.GetCharacterController();
    // A body of radius 0.5 and height 2 gets a capsule of 0.6 and 2.4. The centre stays the same,
    // so the capsule sticks out evenly on all sides.
    hit_collider->radius = body.radius * margin;
    hit_collider->height = body.height * margin;
    hit_collider->center = body.center;
}

void CollateralBlownAwayCollider::SetData(std::string in_hit_tag,
                                          const AttackColliderParameter& in_attack_parameter,
                                          const skill::DamageActionData& in_damage_action_data) {
    object().tag = std::move(in_hit_tag);
    attack_parameter = in_attack_parameter;
    damage_action_data = in_damage_action_data;
}

void CollateralBlownAwayCollider::SetColliderActive(bool is_active) {
    // The list covers one activation: a collider that was hit in this one can be hit again in the
    // next.
    if (!is_active) hit_collider_list.clear();
    object().SetActive(is_active);
}

void CollateralBlownAwayCollider::OnTriggerEnter(Collider& other) {
    const Ref<PawnObject> pawn = other.object().Get<PawnObject>();
    // SetData gave this object the tag of its targets, so the tags must be equal. The owner is
    // skipped because its own body lies inside the capsule.
    if (!pawn || pawn == owner || other.object().tag != object().tag ||
        std::ranges::find(hit_collider_list, Ref<Collider>(&other)) != hit_collider_list.end())
        return;
    const auto controller = pawn->GetController<BattleController>();
    const auto machine = controller ? controller->GetStateMachine() : nullptr;
    // A pawn that is already flying is left alone, so two thrown characters that touch don't start
    // each other's flight again.
    if (!machine || !machine->IsRunning() || machine->IsCurrentState<PawnBlownAwayActionState>()) return;
    // In co-op, a player's character is blown away only by the client that controls it.
    if (object().tag == GameDefine::PLAYER_TAG && !controller->HasAuthority()) return;
    const Ref<BattleComponent> victim = controller->battle_component;
    if (!victim || !victim->IsDamage() || victim->GetBattleParameter()->IsDead()) return;
    // If the controller refuses, nothing is recorded, and the same collider can be tried again
    // when it next enters.
    if (!controller->BlownAway(damage_action_data, false)) return;
    victim->hit_pos = other.ClosestPointOnBounds(transform().Position());
    controller->AddCollateralBlownAway(attack_parameter, damage_action_data);
    hit_collider_list.push_back(&other);
}

void DamageArea::OnTriggerEnter(Collider& other) {
    if (other.object().tag != GameDefine::PLAYER_TAG) return;
    // Outside battles a fallen character couldn't be revived, so `min_hp` leaves the character 1 HP there.
    if (auto victim = other.object().Get<BattleComponent>(); victim && victim->GetBattleParameter())
        victim->Damage(
            BattleComponent::Change{.damage = 1,
                                    .attack_type = 1,
                                    .hit_position = other.ClosestPointOnBounds(transform().Position()),
                                    .min_hp = victim->IsBattle() ? 0 : 1});
}

}
