#pragma once

#include "engine/animation/SpringBones.h"

namespace solvane {

// Lets a character's hair and clothes swing. With `spring_bones_param_rest`, they start without motion each
// time the component is enabled.
class SolvaneSpringManager final : public SpringBones {
public:
    bool spring_bones_param_rest = true;

protected:
    void OnEnable() override {
        if (spring_bones_param_rest) Initialize();
    }
};

}
