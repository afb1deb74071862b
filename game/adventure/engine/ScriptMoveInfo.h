#pragma once

#include "game/adventure/engine/BlockInfo.h"

namespace solvane {

// Moves a character or an object along a route, and then to `endTransform`.
struct ScriptMoveInfo : BlockInfo {
    struct RoutePoint {
        TransformParam point;
        // An index in `AdventurePresetItemGroup::pointItemGroup`, as text. If set, that point replaces
        // `point`.
        std::string presetPointID;
        // Seconds from the previous point. Characters take twice this time
        // (see `AdventureManager::CalculationFrame`).
        float executeTime = 0;
        FIELDS(RoutePoint, point, presetPointID, executeTime)
    };

    // The index of the moved character in `AdventurePresetItemGroup::charaItemGroup`, or of the moved object
    // in `objectModelGroup`.
    int modelID = 0;
    TransformParam startTransform, endTransform;
    std::vector<RoutePoint> routePoints;
    // An index in `AdventurePresetItemGroup::pointItemGroup`, as text. If set, that point replaces the
    // position of `endTransform`.
    std::string presetEndPointID;
    float executeTime = 0;

    DERIVED_FIELDS(ScriptMoveInfo, BlockInfo, modelID, startTransform, endTransform, routePoints,
                   presetEndPointID, executeTime)
};

}
