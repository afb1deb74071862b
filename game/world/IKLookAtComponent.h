#pragma once

#include "engine/animation/Animator.h"

namespace solvane {

// Turns a character's head after a target that is near and in sight.
class IKLookAt {
public:
    struct Data {
        // Of body, head and eyes, and how far they are kept from turning.
        glm::vec4 look_at_weight = {0, 0.4f, 0.5f, 0.5f};
        // Parts of the way in a second, towards the target and back.
        float look_at_speed = 4;
        float look_at_revert_speed = 3;
        float distance = 10;
        // In degrees to either side.
        float sight_angle = 110;
        // What counts; a distance that is set later doesn't change it.
        float sqmagnitude = distance * distance;
    };

    Ref<SceneObject> target;
    // A story says so: the head turns straight to it, wherever in sight it is, and not first to where it
    // looked last.
    bool is_told = false;
    Data data;

    // Does nothing without an owner.
    void Init(Ref<SceneObject> in_owner, const Data& in_data, Ref<Animator> in_animator, HumanBone in_bone);
    void Update(float in_delta_time);
    void SetLookAtWeight();

private:
    bool IsTargetDistance() const;
    bool InTargetForward() const;

    Ref<Animator> animator;
    Ref<SceneObject> owner, look_at_bone_trans;
    glm::vec3 current_target_pos = {0, 0, 0};
    float weight = 0;
};

// Belongs beside the animator.
class IKLookAtComponent final : public Behaviour, public IkHandler {
public:
    // Goes before whatever the look-at was begun with.
    IKLookAt::Data data;

    void Init(Ref<SceneObject> in_owner, const IKLookAt::Data& in_data, Ref<Animator> in_animator,
              HumanBone in_bone);
    // With the owner's own animator.
    void Init(Ref<SceneObject> in_owner, const IKLookAt::Data& in_data, HumanBone in_bone);
    // None to look ahead again.
    void SetTarget(Ref<SceneObject> in_target, bool is_told = false) {
        ik_look_at.target = std::move(in_target);
        ik_look_at.is_told = is_told;
    }
    void OnAnimatorIK(int layer) override;

private:
    IKLookAt ik_look_at;
};

}
