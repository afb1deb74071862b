#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Sets values that count for all materials without one of their own.
class SetShaderGlobalProperty final : public Behaviour {
public:
    enum class ParamType { FLOAT, INT };
    struct GlobalProperty {
        std::string property_name;
        ParamType type{};
        float float_param = 0;
        int int_param = 0;
    };
    std::vector<GlobalProperty> property_list;

protected:
    void OnCreate() override;
};

}
