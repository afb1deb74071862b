#pragma once

#include "game/adventure/engine/ScriptMoveInfo.h"

namespace solvane {

// Attaches an object of the preset to a character or a point, or moves it along a route.
struct ScriptObjectModelInfo : ScriptMoveInfo {
    struct AttachParam {
        enum class Type { NONE, PRESETPoint, PLAYERModel, TARKERModel, PRESETModel };
        enum class Point { NONE, HEAD, HAND_R, HAND_L };
        Type attachTaype{};
        Point attachiPoint{};
        // The number in the preset's list of attach points.
        int id = 0;
        TransformParam localTransform;
        FIELDS(AttachParam, attachTaype, attachiPoint, id, localTransform)
    };

    // With the type `NONE` the object moves along its route.
    AttachParam attachSetting;

    DERIVED_FIELDS(ScriptObjectModelInfo, ScriptMoveInfo, attachSetting)
};

}
