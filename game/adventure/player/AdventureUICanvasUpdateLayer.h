#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Puts whatever is hung under a canvas of the story on the layer of the interface.
class AdventureUICanvasUpdateLayer final : public SingletonBehaviour<AdventureUICanvasUpdateLayer> {
public:
    static constexpr const char* desiredLayerName = "UI";

protected:
    void OnFrame() override;
};

}
