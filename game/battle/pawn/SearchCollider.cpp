#include "game/battle/pawn/SearchCollider.h"

#include "game/battle/rules/BattleUtility.h"
#include "game/platform/GameDefine.h"
#include "game/world/IKLookAtComponent.h"
#include "game/world/LookAtTarget.h"
#include "game/world/PawnObject.h"

namespace solvane {

void SearchCollider::OnCreate() {
    default_search_Angle = search_angle;
    SetSearchDistance(search_deistance);
    UpdateCollider();
}

void SearchCollider::SetSearchTag(std::string in_search_tag) {
    search_tag = std::move(in_search_tag);
    UpdateCollider();
}

// Clears the lists. They are filled again when the collider is enabled, because OnTriggerEnter is then called
// for everything that is near.
void SearchCollider::OnDisable() {
    trigger_object_list.clear();
    ik_look_at_list.clear();
}

void SearchCollider::SetSearchDistance(float in_distance) {
    search_deistance = in_distance;
    if (sphere_collider) sphere_collider->radius = in_distance;
}

void SearchCollider::SetColliderEnable(bool in_enable) {
    is_collider_enable = in_enable;
    UpdateCollider();
}

// Turns the collider off while there is no tag to search for. This saves time in fields with many characters.
void SearchCollider::UpdateCollider() {
    if (sphere_collider) sphere_collider->SetEnabled(is_collider_enable && !search_tag.empty());
}

bool SearchCollider::IsAngle(const Transform& target_trans) const {
    const glm::vec3 way = target_trans.Position() - transform().Position();
    return Battle::BattleUtility::Angle(transform().Forward(), way) <= search_angle;
}

bool SearchCollider::IsDistance(const Transform& target_trans) const {
    return glm::distance(target_trans.Position(), transform().Position()) <= search_deistance;
}

// Characters and objects nearby

void SearchCollider::OnTriggerEnter(Collider& other) {
    // Remember all field objects nearby, even if `ik_look_at_active` is false or their models haven't loaded
    // yet: OnTriggerEnter isn't called again later. LookAtNearest chooses among these objects.
    if (other.object().tag == GameDefine::FIELD_OBJECT_TAG) {
        ik_look_at_list.emplace_back(&other, nullptr);
        return;
    }
    // Remember both opponents and allies: the tag that tells them apart might not be set yet.
    const auto pawn = other.object().Get<PawnObject>();
    if (pawn && std::ranges::find(trigger_object_list, pawn) == trigger_object_list.end())
        trigger_object_list.push_back(pawn);
}

void SearchCollider::OnTriggerExit(Collider& other) {
    std::erase_if(ik_look_at_list, [&](const auto& thing) { return thing.first == &other; });
    if (const auto pawn = other.object().Get<PawnObject>()) std::erase(trigger_object_list, pawn);
}

void SearchCollider::SetIkLookAtActive(bool in_active) {
    ik_look_at_active = in_active;
    LookAtNearest();
}

void SearchCollider::LookAtNearest() {
    if (!ik_look_at) return;
    std::erase_if(ik_look_at_list, [](const auto& thing) { return !thing.first; });
    Ref<SceneObject> nearest;
    float nearest_distance = std::numeric_limits<float>::max();
    for (auto& [collider, point] : ik_look_at_list) {
        if (!ik_look_at_active || !collider->IsActive()) continue;
        if (!point)
            if (const auto target = collider->object().GetInChildren<LookAtTarget>())
                point = &target->object();
        if (!point) continue;
        const float distance = glm::distance(point->transform.Position(), transform().Position());
        if (distance >= nearest_distance) continue;
        nearest = point;
        nearest_distance = distance;
    }
    ik_look_at->SetTarget(nearest);
}

// Opponents in sight

void SearchCollider::PlayableUpdate(float) {
    LookAtNearest();
    if (search_tag.empty()) return;
    std::erase_if(trigger_object_list, [](auto& pawn) { return !pawn; });
    const auto isOpponent = [this](const auto& pawn) { return pawn->object().tag == search_tag; };
    if (std::ranges::none_of(trigger_object_list, isOpponent)) return;
    Ref<PawnObject> best;
    float bestDistance = search_deistance * search_deistance;
    for (const Ref<PawnObject>& pawn : trigger_object_list) {
        if (!isOpponent(pawn)) continue;
        if (ObjectController* controller = pawn->GetController(); controller && !controller->SearchEnable())
            continue;
        const glm::vec3 way = pawn->transform().Position() - transform().Position();
        const float distance = glm::dot(way, way);
        const bool isNearer = best ? distance < bestDistance : distance <= bestDistance;
        if (!isNearer || !IsAngle(pawn->transform()) || !IsInSight(*pawn)) continue;
        best = pawn;
        bestDistance = distance;
    }
    discover_action(best);
}

bool SearchCollider::IsInSight(const PawnObject& pawn) const {
    static const uint32_t hits = Layers::Mask({GameDefine::ENEMY_HIT_LAYER, GameDefine::PLAYER_HIT_LAYER});
    glm::vec3 way = pawn.transform().Position() - transform().Position();
    way.y = 0;
    if (glm::length(way) < 1e-5f) return false;
    // Cast the ray at the height of the body, as the ground would block a lower ray.
    const glm::vec3 eyes = transform().ToWorld(sphere_collider ? sphere_collider->center : glm::vec3(0));
    const auto seen =
        Physics::RayCast(eyes, glm::normalize(way), {.length = search_deistance, .layers = ~hits});
    return seen && seen->collider && &seen->collider->object() == &pawn.object();
}

}
