#pragma once

#include "game/battle/pawn/AttackCollider.h"

namespace solvane {

// Checks whether an opponent lies on the ground within reach of the trample attack.
class TrampleSearchCollider final : public Object {
public:
    // Called every few frames with the result of Check.
    Callback<bool> search_hit_action;

    // Sets the area that Check searches: in front of the character, in the shape of the attack's volume.
    void SetRay(SceneObject& in_trans, const std::string& in_layer,
                const AttackCollider::ColliderData& in_collider_data);
    void PlayableUpdate(float in_delta_time);
    // Searches now, without waiting for the next regular search.
    bool Check();

private:
    std::vector<Ref<Collider>> Cast() const;

    static constexpr int check_frame = 3;

    int current_frame = 0;
    Ref<SceneObject> trans;
    uint32_t layer = 0;
    AttackCollider::ColliderData shape;
};

}
