/*
 * Builds, places and removes the trigger volume of an attack. CreateAttackCollider stores the
 * shape data, moves the object to a bone or a fixed position and adds the collider.
 * TouchedFighters asks the physics system about the same shape, so both ways of finding a victim
 * rest on collision_data. this_collider is null while no volume exists, and the visualizer is told
 * of each change.
 */
#include "game/battle/pawn/AttackCollider.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/platform/GameDefine.h"
#include "game/world/ColliderVisualizer.h"

namespace solvane {

static constexpr Color debug_collider_color = {1, 0, 0, 0.2f};

void AttackCollider::OnCreate() {
    object().tag = GameDefine::ATTACK_TAG;
    base_parent = object().Parent();
}

void AttackCollider::CreateAttackCollider(const std::string& in_layer, ColliderData in_collider_data) {
    // The old collider goes first, because this_collider can refer to just one and a second would
    // stay on the object.
    DestoryCollider();
    collision_data = std::move(in_collider_data);
    if (collision_data.attach_trans) {
        object().SetParent(collision_data.attach_trans.Get());
        transform().SetLocalPosition({0, 0, 0});
    } else {
        // An earlier attack may have left the object under a bone, so it returns to its first
        // parent.
        if (base_parent && object().Parent() != base_parent.Get()) object().SetParent(base_parent.Get());
        transform().SetPosition(collision_data.collider_position);
    }
    transform().SetLocalRotation({1, 0, 0, 0});
    // Read after parenting and placing, since both change the world position.
    attached_pos = transform().Position();
    Collider& collider = AddCollider();
    collider.trigger = true;
    collider.center = collision_data.center;
    this_collider = &collider;
    SetLayer(in_layer);
    if (collider_visualizer) collider_visualizer->SetCollider(this_collider, debug_collider_color);
}

Collider& AttackCollider::AddCollider() {
    using Type = ColliderData::AttackColliderType;
    switch (collision_data.collider_type) {
    case Type::CAPSULE: {
        auto& capsule = object().Add<CapsuleCollider>();
        capsule.radius = collision_data.radius;
        capsule.height = collision_data.height;
        capsule.axis = int(collision_data.direction);
        return capsule;
    }
    case Type::SPHERE: {
        auto& sphere = object().Add<SphereCollider>();
        sphere.radius = collision_data.radius;
        return sphere;
    }
    default: {
        auto& box = object().Add<BoxCollider>();
        box.size = collision_data.size;
        return box;
    }
    }
}

std::vector<Ref<Collider>> AttackCollider::Overlap() const {
    using Type = ColliderData::AttackColliderType;
    const glm::vec3 middle = transform().ToWorld(collision_data.center);
    switch (collision_data.collider_type) {
    case Type::CAPSULE: {
        // The query wants the centres of the two end spheres. Height 2 and radius 0.5 put them 0.5
        // to each side of the middle. A height below twice the radius gives 0, which leaves a
        // sphere.
        glm::vec3 axis(0);
        axis[int(collision_data.direction)] =
            std::max(collision_data.height / 2 - collision_data.radius, 0.0f);
        const glm::vec3 half = transform().Rotation() * axis;
        return Physics::OverlapCapsule(middle - half, middle + half, collision_data.radius);
    }
    case Type::SPHERE:
        return Physics::OverlapSphere(middle, collision_data.radius);
    default:
        // OverlapBox expects half the size.
        return Physics::OverlapBox(middle, collision_data.size / 2.0f, transform().Rotation());
    }
}

std::vector<Ref<BattleController>> AttackCollider::TouchedFighters() const {
    std::vector<Ref<BattleController>> touched;
    if (!this_collider) return touched;
    // The query isn't limited to layers, so the layers are compared here. A fighter is added once
    // for each overlapping collider whose object holds its BattleComponent.
    for (const Ref<Collider>& body : Overlap()) {
        const auto fighter = body->object().Get<BattleComponent>();
        if (fighter && fighter->GetController() && Layers::CanCollide(object().layer, body->object().layer))
            touched.push_back(fighter->GetController());
    }
    return touched;
}

void AttackCollider::DestoryCollider() {
    // The visualizer lets go while the collider still exists.
    if (collider_visualizer) collider_visualizer->RemoveCollider(this_collider);
    if (this_collider) SceneObject::Remove(this_collider.Get());
    this_collider = nullptr;
}

void AttackCollider::SetColliderVisualizer(Ref<ColliderVisualizer> in_collider_visualizer) {
    if (collider_visualizer) collider_visualizer->RemoveCollider(this_collider);
    collider_visualizer = std::move(in_collider_visualizer);
    // A volume that already exists is handed to the new visualizer at once.
    if (collider_visualizer) collider_visualizer->SetCollider(this_collider, debug_collider_color);
}

void AttackCollider::SetLayer(const std::string& in_layer) {
    object().layer = in_layer.empty() ? 0 : Layers::Number(in_layer);
}

}
