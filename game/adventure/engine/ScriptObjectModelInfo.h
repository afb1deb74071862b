#pragma once

#include "game/adventure/engine/ScriptMoveInfo.h"

namespace solvane {

// Attaches an object of the story's preset (see AdventurePresetItemGroup) to a character or a point, or moves
// the object along a route.
struct ScriptObjectModelInfo : ScriptMoveInfo {
    struct AttachParam {
        enum class Type { NONE, PRESETPoint, PLAYERModel, TARKERModel, PRESETModel };
        enum class Point { NONE, HEAD, HAND_R, HAND_L };
        Type attachTaype{};
        Point attachiPoint{};
        // For `PRESETPoint`: the index of the point in the preset's `attachPointGroup`.
        int id = 0;
        TransformParam localTransform;
        FIELDS(AttachParam, attachTaype, attachiPoint, id, localTransform)
    };

    // What the object is attached to. With the type `NONE`, the object moves along its route instead.
    AttachParam attachSetting;

    DERIVED_FIELDS(ScriptObjectModelInfo, ScriptMoveInfo, attachSetting)
};

}
