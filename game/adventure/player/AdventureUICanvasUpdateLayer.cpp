/*
 * Compares the layer of the canvas's first child with the wanted one in each frame, and on a
 * difference moves all children with their descendants.
 */
#include "game/adventure/player/AdventureUICanvasUpdateLayer.h"

#include "engine/physics/Physics.h"
#include "game/battle/rules/BattleUtility.h"

namespace solvane {

void AdventureUICanvasUpdateLayer::OnFrame() {
    const int layer = Layers::Number(desiredLayerName);
    const auto& children = object().Children();
    if (children.empty() || children.front()->layer == layer) return;
    for (const auto& child : children)
        Battle::BattleUtility::SetLayerRecursively(*child, layer);
}

}
