#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// The bound of a battle, which keeps the fighters inside.
class BattleArea final : public Behaviour {
public:
    // What shows it; the template sets it.
    Ref<SceneObject> area_effect_obj;

    float range() const { return range_; }
    // Around where it stands; its effect lies on the floor there.
    void SetAreaRange(float in_range);

private:
    float range_ = 0;
};

}
