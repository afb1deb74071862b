#pragma once

#include "engine/animation/SpringBones.h"

namespace solvane {

// A character's hair and clothes. They hang still whenever it is switched on, unless they are to swing on.
class SolvaneSpringManager final : public SpringBones {
public:
    bool spring_bones_param_rest = true;

protected:
    void OnEnable() override {
        if (spring_bones_param_rest) Initialize();
    }
};

}
