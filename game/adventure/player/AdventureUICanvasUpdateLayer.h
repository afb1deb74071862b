#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Moves all children of the canvas that has this component to the UI layer.
class AdventureUICanvasUpdateLayer final : public SingletonBehaviour<AdventureUICanvasUpdateLayer> {
public:
    static constexpr const char* desiredLayerName = "UI";

protected:
    void OnFrame() override;
};

}
