#pragma once

#include "game/adventure/engine/BlockInfo.h"

namespace solvane {

// Moves a character or an object along a route, and then to `endTransform`.
struct ScriptMoveInfo : BlockInfo {
    struct RoutePoint {
        TransformParam point;
        // The number of a position point in the preset, which replaces `point`.
        std::string presetPointID;
        // Seconds from the previous point.
        float executeTime = 0;
        FIELDS(RoutePoint, point, presetPointID, executeTime)
    };

    // The number in the preset's list of characters or objects.
    int modelID = 0;
    TransformParam startTransform, endTransform;
    std::vector<RoutePoint> routePoints;
    // The number of a position point in the preset, which replaces the position of `endTransform`.
    std::string presetEndPointID;
    float executeTime = 0;

    DERIVED_FIELDS(ScriptMoveInfo, BlockInfo, modelID, startTransform, endTransform, routePoints,
                   presetEndPointID, executeTime)
};

}
