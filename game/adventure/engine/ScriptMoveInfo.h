#pragma once

#include "game/adventure/engine/BlockInfo.h"

namespace solvane {

// Takes something along a route, and then to its end.
struct ScriptMoveInfo : BlockInfo {
    struct RoutePoint {
        TransformParam point;
        // A position point of the preset, in place of the point.
        std::string presetPointID;
        // From the point before.
        float executeTime = 0;
        FIELDS(RoutePoint, point, presetPointID, executeTime)
    };

    // In the preset's list of its kind.
    int modelID = 0;
    TransformParam startTransform, endTransform;
    std::vector<RoutePoint> routePoints;
    // A position point of the preset, in place of the end's position.
    std::string presetEndPointID;
    float executeTime = 0;

    DERIVED_FIELDS(ScriptMoveInfo, BlockInfo, modelID, startTransform, endTransform, routePoints,
                   presetEndPointID, executeTime)
};

}
