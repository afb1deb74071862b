#pragma once

#include "engine/animation/Animator.h"

namespace solvane {

// Turns a character's head towards a target that is near and in sight.
class IKLookAt {
public:
    struct Data {
        // The weights of body, head and eyes, and the clamp, as Animator::SetLookAt takes them.
        glm::vec4 look_at_weight = {0, 0.4f, 0.5f, 0.5f};
        // How fast the head turns towards the target and back. With 4, the whole turn takes a quarter of a
        // second.
        float look_at_speed = 4;
        float look_at_revert_speed = 3;
        float distance = 10;
        // Largest angle between the character's forward direction and the target, in degrees.
        float sight_angle = 110;
        // The square of the largest distance. Only this value is used, so changing `distance` later has no
        // effect.
        float sqmagnitude = distance * distance;
    };

    Ref<SceneObject> target;
    // Whether a story has set the target. The target may then be farther away than `data` allows.
    bool is_set_by_story = false;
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

// The component that runs an IKLookAt. Belongs on the animator's object.
class IKLookAtComponent final : public Behaviour, public IkHandler {
public:
    // Used in every frame, so it can be changed at any time. The `in_data` of Init has no effect, as this
    // member replaces it.
    IKLookAt::Data data;

    void Init(Ref<SceneObject> in_owner, const IKLookAt::Data& in_data, Ref<Animator> in_animator,
              HumanBone in_bone);
    // Uses the animator on `in_owner`.
    void Init(Ref<SceneObject> in_owner, const IKLookAt::Data& in_data, HumanBone in_bone);
    // Sets the object to look at. With null, the character looks ahead again. Stories set `is_set_by_story`,
    // so that the character also looks at an object that is farther away than `data` allows.
    void SetTarget(Ref<SceneObject> in_target, bool is_set_by_story = false) {
        ik_look_at.target = std::move(in_target);
        ik_look_at.is_set_by_story = is_set_by_story;
    }
    void OnAnimatorIK(int layer) override;

private:
    IKLookAt ik_look_at;
};

}
