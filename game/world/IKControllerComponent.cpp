#include "game/world/IKControllerComponent.h"

namespace solvane {

void IKControllerComponent::RemoveIKData(IKDataRef in_data) {
    if (in_data->is_remove_goal_trans) SceneObject::Remove(in_data->goal_trans.Get());
    std::erase(ik_dat_list, in_data);
}

void IKControllerComponent::OnAnimatorIK(int layer) {
    if (!anim) return;
    // Apply the goals from the newest to the oldest, so that the oldest goal of a limb wins.
    for (size_t i = ik_dat_list.size(); i-- > 0;) {
        const IKDataRef& data = ik_dat_list[i];
        if (data->time <= 0 || !data->goal_trans) {
            RemoveIKData(data);
            continue;
        }
        const Transform& goal = data->goal_trans->transform;
        const glm::vec3 offset(data->offset.y, data->offset.x, data->offset.z);
        anim->SetIkPosition(data->ik, goal.Position() + goal.Rotation() * offset,
                            data->weight.At(data->time));
        data->time -= Time::Delta();
    }
}

}
