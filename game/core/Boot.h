#pragma once

#include "engine/assets/Assets.h"
#include "game/core/SceneRootBase.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Brings the game up beside the first scene: the asset catalogue, then the resident system scene.
class Boot final : public SingletonBehaviour<Boot> {
public:
    static Task<> Initialize();

protected:
    // Closes what it opened.
    void OnRemove() override;
};

}
