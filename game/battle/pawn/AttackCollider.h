#pragma once

#include "engine/animation/Pose.h"
#include "engine/physics/Physics.h"

namespace solvane {

class BattleController;
class ColliderVisualizer;

// The volume in which a character's attack hits other characters. A skill creates the volume when the attack
// begins, and removes the volume when the attack ends.
class AttackCollider final : public Behaviour {
public:
    struct ColliderData {
        enum class AttackColliderType { NONE, BOX, SPHERE, CAPSULE };
        MEMBER_ENUM(CapsuleDirectionType, X, Y, Z)

        AttackColliderType collider_type{};
        // The bone at which the volume is created. With `is_attach` the volume then follows the bone.
        HumanBone bones = HumanBone::Spine;
        bool is_attach = false;
        glm::vec3 center = {0, 0, 0};
        // Size of a box.
        glm::vec3 size = {0, 0, 0};
        float radius = 0;
        float height = 0;
        CapsuleDirectionType direction{};
        // The object of the bone that the volume follows, or null if the volume doesn't follow a bone. Set
        // when the attack begins.
        Ref<SceneObject> attach_trans;
        glm::vec3 collider_position = {0, 0, 0};
    };

    // The position at which the attack's volume was created. If the volume follows a bone, the particle
    // effects of hits are turned as if the hits came from this position.
    glm::vec3 attached_pos = {0, 0, 0};
    Callback<Ref<BattleController>> hit_action;

    void CreateAttackCollider(const std::string& in_layer, ColliderData in_collider_data);
    void DestoryCollider();
    void SetHitCallback(Callback<Ref<BattleController>> in_hit_action) {
        hit_action = std::move(in_hit_action);
    }
    // Called by the BattleComponent of each character that the volume touches.
    void Hit(Ref<BattleController> in_hit_controller) { hit_action(std::move(in_hit_controller)); }
    // All fighters that the volume touches now.
    std::vector<Ref<BattleController>> TouchedFighters() const;
    void SetLayer(const std::string& in_layer);
    // Displays the volume for developers. Null hides it again.
    void SetColliderVisualizer(Ref<ColliderVisualizer> in_collider_visualizer);
    const Ref<SceneObject>& GetAttachTransform() const { return collision_data.attach_trans; }
    const Ref<Collider>& GetCollider() const { return this_collider; }

protected:
    void OnCreate() override;

private:
    Collider& AddCollider();
    std::vector<Ref<Collider>> Overlap() const;

    ColliderData collision_data;
    Ref<Collider> this_collider;
    Ref<SceneObject> base_parent;
    Ref<ColliderVisualizer> collider_visualizer;
};

}
