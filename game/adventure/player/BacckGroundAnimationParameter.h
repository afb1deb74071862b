#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// What the author of a background chose for it.
class BacckGroundAnimationParameter final : public SingletonBehaviour<BacckGroundAnimationParameter> {
public:
    enum class TimeParameterType { Noon, Evening, Night };
    TimeParameterType timeParameter{};
};

}
