#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Sets shader properties for all materials that don't set the property themselves.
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
