#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Applies the switches that developers have set for stories.
class AdventureDebug final : public StoryPart {
public:
    // The canvases in `uiDebugAdvCanvas` contain the story's pictures and films. `uiDebugCanvas` contains the
    // overlays, and `uiCanvas` the interface.
    std::vector<Ref<CanvasGroup>> uiDebugAdvCanvas;
    Ref<CanvasGroup> uiDebugCanvas, uiCanvas;

    void PlayableUpdate(float in_delta_time) override;
    void End() override;

protected:
    void OnCreate() override;

private:
    void DebugBlockJumpCheck();
    Task<> StartNextScript();
    void BeforeCamera(Camera& camera);
    void AfterCamera(Camera& camera);

    Task<> debugJump;
    bool has_effects = false;
};

}
