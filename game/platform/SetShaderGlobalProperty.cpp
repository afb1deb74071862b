/*
 * Copies the listed values into the global shader properties once, on creation; integers are
 * converted because the values are set as floats.
 */
#include "game/platform/SetShaderGlobalProperty.h"

#include "engine/render/Material.h"

namespace solvane {

void SetShaderGlobalProperty::OnCreate() {
    for (const GlobalProperty& property : property_list)
        Properties::Global().SetFloat(property.property_name, property.type == ParamType::INT
                                                                  ? float(property.int_param)
                                                                  : property.float_param);
}

}
