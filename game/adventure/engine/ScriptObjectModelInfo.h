#pragma once

#include "game/adventure/engine/BlockInfo.h"

namespace solvane {

// Gives a thing of the preset to somebody, or moves it along a route.
struct ScriptObjectModelInfo : BlockInfo {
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
    struct RoutePoint {
        TransformParam point;
        // A position point of the preset, in place of the point.
        std::string presetPointID;
        // From the point before.
        float executeTime = 0;
        FIELDS(RoutePoint, point, presetPointID, executeTime)
    };

    // In the preset's list of things.
    int modelID = 0;
    // Without one it moves.
    AttachParam attachSetting;
    TransformParam startTransform, endTransform;
    std::vector<RoutePoint> routePoints;
    // A position point of the preset, in place of the end.
    std::string presetEndPointID;
    float executeTime = 0;

    DERIVED_FIELDS(ScriptObjectModelInfo, BlockInfo, modelID, attachSetting, startTransform, routePoints,
                   endTransform, presetEndPointID, executeTime)
};

}
