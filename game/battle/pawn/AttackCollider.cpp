#include "game/battle/pawn/AttackCollider.h"

#include "game/battle/pawn/ColliderVisualizer.h"
#include "game/platform/GameDefine.h"

namespace solvane {

static constexpr Color debug_collider_color = {1, 0, 0, 0.2f};

void AttackCollider::OnCreate() {
    object().tag = GameDefine::ATTACK_TAG;
    base_parent = object().Parent();
}

void AttackCollider::CreateAttackCollider(const std::string& in_layer, ColliderData in_collider_data) {
    DestoryCollider();
    collision_data = std::move(in_collider_data);
    if (collision_data.attach_trans) {
        object().SetParent(collision_data.attach_trans.Get());
        transform().SetLocalPosition({0, 0, 0});
    } else {
        if (base_parent && object().Parent() != base_parent.Get()) object().SetParent(base_parent.Get());
        transform().SetPosition(collision_data.collider_position);
    }
    transform().SetLocalRotation({1, 0, 0, 0});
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

void AttackCollider::DestoryCollider() {
    if (collider_visualizer) collider_visualizer->RemoveCollider(this_collider);
    if (this_collider) SceneObject::Remove(this_collider.Get());
    this_collider = nullptr;
}

void AttackCollider::SetColliderVisualizer(Ref<ColliderVisualizer> in_collider_visualizer) {
    if (collider_visualizer) collider_visualizer->RemoveCollider(this_collider);
    collider_visualizer = std::move(in_collider_visualizer);
    if (collider_visualizer) collider_visualizer->SetCollider(this_collider, debug_collider_color);
}

void AttackCollider::SetLayer(const std::string& in_layer) {
    object().layer = in_layer.empty() ? 0 : Layers::Number(in_layer);
}

}
