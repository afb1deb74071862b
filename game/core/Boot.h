#pragma once

#include "engine/assets/Assets.h"
#include "game/core/SceneRootBase.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Starts the game while the first scene is open: loads the asset catalogue, then the resident system scene.
class Boot final : public SingletonBehaviour<Boot> {
public:
    static Task<> Initialize();

protected:
    // Unloads the system scene.
    void OnRemove() override;
};

}
