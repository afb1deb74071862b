#pragma once

#include "game/adventure/engine/ScriptMoveInfo.h"

namespace solvane {

// Gives a thing of the preset to somebody, or moves it along a route.
struct ScriptObjectModelInfo : ScriptMoveInfo {
    struct AttachParam {
        enum class Type { NONE, PRESETPoint, PLAYERModel, TARKERModel, PRESETModel };
        enum class Point { NONE, HEAD, HAND_R, HAND_L };
        Type attachTaype{};
        Point attachiPoint{};
        // Of the preset's attach point.
        int id = 0;
        TransformParam localTransform;
        FIELDS(AttachParam, attachTaype, attachiPoint, id, localTransform)
    };

    // Without one it moves.
    AttachParam attachSetting;

    DERIVED_FIELDS(ScriptObjectModelInfo, ScriptMoveInfo, attachSetting)
};

}
