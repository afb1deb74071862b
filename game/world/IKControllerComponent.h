#pragma once

#include "engine/animation/Animator.h"
#include "engine/core/Curve.h"

namespace solvane {

// Moves hands and feet to target objects by inverse kinematics, each for a limited time.
class IKControllerComponent final : public Behaviour, public IkHandler {
public:
    struct IKData {
        IkGoal ik{};
        Ref<SceneObject> goal_trans;
        // Offset from the target along its up, right and forward directions, in this order.
        glm::vec3 offset = {0, 0, 0};
        // Weight of the goal as a function of the remaining time, not of the elapsed time.
        Curve weight;
        float time = 0;
        // Whether RemoveIKData also removes the object `goal_trans`.
        bool is_remove_goal_trans = false;
    };
    using IKDataRef = std::shared_ptr<IKData>;

    void Initialized(Ref<Animator> in_anim) { anim = std::move(in_anim); }
    void AddIKData(IKDataRef in_data) { ik_dat_list.push_back(std::move(in_data)); }
    void RemoveIKData(IKDataRef in_data);
    void OnAnimatorIK(int layer) override;

private:
    Ref<Animator> anim;
    std::vector<IKDataRef> ik_dat_list;
};

}
